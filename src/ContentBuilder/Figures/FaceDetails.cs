/*
 * Builds the small separate surfaces of a face and hands each to a shared MeshParts, together with
 * a function that tells where a vertex goes for a named shape and its amount. Add goes through
 * both eyes and then the mouth. Whites, discs, lids and lashes are laid out in the eye's own plane
 * and brought to the head by OnLens and ToWorld, while brows are sought on the head's surface.
 * Lashes and brows end in AddRibbon, which FaceStroke calls too. Strips and Fan supply triangles
 * and rely on the order in which vertices were added.
 */
using System.Numerics;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Figures;

/// <summary>Adds what is no skin: eyes, lashes, brows, teeth and tongue.</summary>
public sealed class FaceDetails(Face face, Form head, MeshParts parts)
{
    private const float IRIS = 0.0302f;

    private const float LID_THICKNESS = 0.0038f;

    private const int SECTIONS = 14;

    private static readonly Color32 WHITE = new(255, 255, 255);
    /// <summary>
    /// FigureModel.ColorOf keeps the openness to light in the fourth value of a skin colour. The
    /// lids join the same "Skin" material, so theirs is a fixed number: 0.9 on the lid and 0.6
    /// along its edges.
    /// </summary>
    private static readonly Color LID = new(1, 0.95f, 0.94f, 0.9f);
    private static readonly Color LID_EDGE = new(0.85f, 0.66f, 0.62f, 0.6f);

    public void Add()
    {
        foreach (var eye in (ReadOnlySpan<Eye>)[face.LeftEye, face.RightEye])
        {
            AddWhite(eye);
            AddDisc(eye, "Iris", default, IRIS, 0.0012f, isLooking: true);
            // Both eyes shine on the same side, where the light comes from.
            var side = eye.IsLeft ? 1 : -1;
            // It lies 0.0018 above the lens against 0.0012 for the iris, so it stays in front
            // while the iris slides below it.
            AddDisc(eye, "Shine", new Vector2(0.0085f * side, 0.0105f), 0.0062f, 0.0018f, isLooking: false);
            AddDisc(eye, "Shine", new Vector2(-0.009f * side, -0.010f), 0.0030f, 0.0018f, isLooking: false);
            AddLid(eye, isUpper: true);
            AddLid(eye, isUpper: false);
            AddLashes(eye);
            AddBrow(eye);
        }

        AddTeeth();
    }

    /// <summary>
    /// A middle vertex and 5 rings of 18 make 91 vertices, each with its colour, in the order Fan
    /// expects. The last ring reaches 1.03 times the opening, so that no gap shows at the rim.
    /// </summary>
    private void AddWhite(Eye eye)
    {
        const int RINGS = 5;
        const int SEGMENTS = 18;
        var positions = new List<Vector3> { eye.ToWorld(eye.OnLens(0, 0)) };
        var colors = new List<Color32> { WHITE };
        for (var ring = 1; ring <= RINGS; ring++)
        {
            for (var segment = 0; segment < SEGMENTS; segment++)
            {
                var (sine, cosine) = MathF.SinCos(segment * MathF.Tau / SEGMENTS);
                var reach = ring / (float)RINGS * 1.03f;
                var (x, y) = (cosine * eye.Opening.X * reach, sine * eye.Opening.Y * reach);
                positions.Add(eye.ToWorld(eye.OnLens(x, y)));
                // The upper lid shades the eye.
                var shade = Math.Clamp((y / eye.Opening.Y - 0.35f) / 0.75f, 0, 1);
                // Darkening starts at three quarters of the way out: ring 4 has reach 0.824 and
                // gets 0.185, the last ring gets 0.7.
                var edge = Math.Clamp((reach - 0.75f) / 0.4f, 0, 1);
                colors.Add(new Color(0.93f - shade * 0.24f - edge * 0.16f, 0.91f - shade * 0.26f - edge * 0.22f,
                    0.95f - shade * 0.16f - edge * 0.18f, 1 - 0.55f * shade - 0.4f * edge));
            }
        }

        parts.Add("Eye", positions, Fan(RINGS, SEGMENTS, eye.IsLeft), colors, move: (i, _, _) => positions[i], isEye: true);
    }

    /// <summary>A shell over the eye, of which more comes out of the head the more the eye closes.</summary>
    private void AddLid(Eye eye, bool isUpper)
    {
        const int COLUMNS = 14;
        var rows = isUpper ? 7 : 4;
        // The rest positions come from PlaceAt without a shape, so rest and motion follow one
        // rule. Indexes run through a column first, as Strips needs: 15 columns of 7 rows above
        // make 105 vertices, 15 of 4 below make 60.
        Vector3[] rest = [.. Enumerable.Range(0, (COLUMNS + 1) * rows).Select(i => PlaceAt(i, "", 0))];
        // The edge lies in the shade of its own lashes, the upper end in the fold.
        Color32[] colors = [.. rest.Select((_, i) => (Color32)(i % rows == 0 || i % rows == rows - 1 ? LID_EDGE : LID))];
        // Rows run down from the upper rim but up from the lower one, which turns the triangles
        // round; changing to the other eye does so as well. Both together cancel out, hence the
        // comparison.
        parts.Add("Skin", rest, Strips(COLUMNS, rows, eye.IsLeft == isUpper), colors, move: PlaceAt);

        Vector3 PlaceAt(int i, string shape, float amount)
        {
            var (column, row) = (i / rows, i % rows);
            // The sine sets the columns closer together towards the corners of the eye, and 1.09
            // takes the lid past them: column 0 lies at -1.09 times the half width, column 7 in
            // the middle.
            var x = eye.Opening.X * 1.09f * MathF.Sin((column / (float)COLUMNS - 0.5f) * MathF.PI);
            var (upper, lower) = face.LidsOf(eye, shape, amount);
            var edge = eye.LidEdge(x, isUpper, isUpper ? upper : lower);
            var rim = eye.RimHeight(x) * (isUpper ? 1 : -1);
            var outwards = isUpper ? 1 : -1;
            // The first row lies in the head. The last one goes back to the eye and gives the lid its thickness.
            if (row == 0) return eye.ToWorld(eye.OnLens(x, rim + outwards * 0.007f, -0.005f));
            if (row == rows - 1) return eye.ToWorld(eye.OnLens(x, edge, 0));

            // The rows between share the way from fold to edge: 0, 0.25, 0.5, 0.75 and 1 above,
            // just 0 and 1 below. The fold depends on the rim alone, so a closing eye stretches
            // the lid instead of shifting it.
            var along = (row - 1) / (rows - 3f);
            var (fold, above) = isUpper ? (0.003f, LID_THICKNESS) : (0.002f, LID_THICKNESS * 0.4f);
            return eye.ToWorld(eye.OnLens(x, float.Lerp(rim + outwards * fold, edge, along), above));
        }
    }

    /// <summary>A round picture that lies on the lens and slides over it.</summary>
    private void AddDisc(Eye eye, string material, Vector2 center, float radius, float above, bool isLooking)
    {
        var rings = isLooking ? 3 : 1;
        var segments = isLooking ? 22 : 12;
        var flat = new List<Vector2> { Vector2.Zero };
        for (var ring = 1; ring <= rings; ring++)
        {
            for (var segment = 0; segment < segments; segment++)
            {
                var (sine, cosine) = MathF.SinCos(segment * MathF.Tau / segments);
                flat.Add(new Vector2(cosine, sine) * ring / rings);
            }
        }

        // The picture is mirrored on the left eye. Scaling by 0.495 around the middle keeps
        // coordinates between 0.005 and 0.995, just inside the picture's border.
        var side = eye.IsLeft ? -1 : 1;
        Vector2[] coordinates = [.. flat.Select(point => new Vector2(point.X * side, point.Y) * 0.495f + new Vector2(0.5f))];
        parts.Add(material, [.. flat.Select((_, i) => PlaceAt(i, default))], Fan(rings, segments, eye.IsLeft), [WHITE],
            coordinates: coordinates, move: (i, shape, amount) => PlaceAt(i, isLooking ? LookOf(eye, shape) * amount : default),
            isEye: true);

        // The look is added before OnLens, so a disc that has moved still follows the curve of the
        // lens. A full "eyeLookUpLeft" lifts the left iris by 0.011; LookOf gives zero for the
        // right one.
        Vector3 PlaceAt(int i, Vector2 look)
        {
            var point = center + flat[i] * radius + look;
            return eye.ToWorld(eye.OnLens(point.X, point.Y, above));
        }
    }

    /// <summary>How far the iris goes for a look; outwards is positive.</summary>
    private static Vector2 LookOf(Eye eye, string shape) => shape.EndsWith(eye.IsLeft ? "Left" : "Right", StringComparison.Ordinal)
        ? shape switch
        {
            _ when shape.StartsWith("eyeLookUp", StringComparison.Ordinal) => new Vector2(0, 0.011f),
            _ when shape.StartsWith("eyeLookDown", StringComparison.Ordinal) => new Vector2(0, -0.011f),
            _ when shape.StartsWith("eyeLookIn", StringComparison.Ordinal) => new Vector2(-0.011f, 0),
            _ when shape.StartsWith("eyeLookOut", StringComparison.Ordinal) => new Vector2(0.011f, 0),
            _ => default
        }
        : default;

    /// <summary>A dark line on the upper lid, thicker outwards, that gives the eye its shape.</summary>
    private void AddLashes(Eye eye)
    {
        var line = new List<Vector3>();
        var heights = new List<float>();
        for (var i = 0; i <= SECTIONS; i++)
        {
            var along = i / (float)SECTIONS * 2 - 1;
            // Zero up to 0.82, then rising to 1 at the outer end, where it pulls the line outwards
            // and up and makes it thinner.
            var wing = MathF.Max(along - 0.82f, 0) / 0.18f;
            var x = eye.Opening.X * MathF.Sin(along * MathF.PI / 2 * 0.985f) + wing * 0.0055f;
            // The wing carries x past the opening, so the rim is asked for no farther out than
            // 0.9995 of the half width. At the inner end the factor 0.985 keeps x within the
            // opening.
            var y = eye.RimHeight(MathF.Min(x, eye.Opening.X * 0.9995f)) + 0.0008f + wing * 0.0050f;
            line.Add(eye.ToWorld(eye.OnLens(x, y, 0.0030f)));
            // Half the line's height: 0.0010 at the inner end, about 0.0054 where the wing begins,
            // 0.0017 at its tip.
            heights.Add(0.0010f + 0.0046f * MathF.Sqrt((along + 1) / 2) * (1 - wing * 0.85f));
        }

        AddRibbon("Lashes", line, heights, 0.0038f, eye.IsLeft, hasLids: true);
    }

    /// <summary>
    /// Works in the head's coordinates: x goes from 0.036 to 0.112 on the eye's side, while y
    /// climbs from 1.4425 to about 1.4513 a little past the middle and ends near 1.4437.
    /// </summary>
    private void AddBrow(Eye eye)
    {
        var line = new List<Vector3>();
        var heights = new List<float>();
        for (var i = 0; i <= SECTIONS; i++)
        {
            var along = i / (float)SECTIONS;
            var x = (eye.IsLeft ? -1 : 1) * (0.036f + 0.076f * along);
            var y = 1.4425f + 0.015f * MathF.Sin(along * 2.3f) - 0.010f * along;
            line.Add(Surface.Find(head, x, y) + head.Normal(Surface.Find(head, x, y)) * 0.0005f);
            // The sine's angle stays between 0.03 and 0.97 of pi, so the root never meets a
            // negative number and the ends keep some height: about 0.0028 inside, 0.0062 in the
            // middle, 0.0019 outside.
            heights.Add(0.0070f * MathF.Pow(MathF.Sin((along * 0.94f + 0.03f) * MathF.PI), 0.5f) * (1 - 0.40f * along) + 0.0006f);
        }

        AddRibbon("Brow", line, heights, 0.0045f, eye.IsLeft, hasLids: false);
    }

    /// <summary>A soft bar along a line on the face.</summary>
    /// <param name="isMirrored">Whether the line goes towards the face's left.</param>
    public void AddRibbon(string material, List<Vector3> line, List<float> heights, float thickness, bool isMirrored, bool hasLids)
    {
        // Each section is half a ring from top over front to bottom, open towards the skin. The
        // line needs a height for each point and at least two points, with neighbours apart, or no
        // direction can be normalized.
        const int SIDES = 5;
        var positions = new List<Vector3>();
        for (var i = 0; i < line.Count; i++)
        {
            var along = Vector3.Normalize(line[Math.Min(i + 1, line.Count - 1)] - line[Math.Max(i - 1, 0)]);
            var outwards = head.Normal(line[i]);
            var up = Vector3.Normalize(Vector3.Cross(outwards, along));
            // The cross product points down when the line runs the other way. Turning it up keeps
            // a section's first vertex on top, so that isMirrored alone decides which way the
            // triangles face.
            if (up.Y < 0) up = -up;
            for (var side = 0; side < SIDES; side++)
            {
                var (sine, cosine) = MathF.SinCos(side / (float)(SIDES - 1) * MathF.PI);
                // Heights count from the line to either side. The limit flattens thin ends: at a
                // height of 0.001 a thickness of 0.0038 becomes 0.0015.
                positions.Add(line[i] + up * (heights[i] * cosine) + outwards * (MathF.Min(thickness, heights[i] * 1.5f) * sine));
            }
        }

        // A section's five vertices take the shift of their one point on the line, so the bar
        // keeps its cross-section while the face moves: vertex 12 follows line[2].
        parts.Add(material, positions, Strips(line.Count - 1, SIDES, isMirrored), [WHITE],
            move: (i, shape, amount) => positions[i] + face.Place(line[i / SIDES], shape, amount, hasLids) - line[i / SIDES]);
    }

    private void AddTeeth()
    {
        var mouth = face.Mouth;
        var teeth = new Form();
        teeth.Apply(
            Change.Add, new Ball(mouth + new Vector3(0, 0.0020f, -0.0400f), new Vector3(0.036f, 0.0085f, 0.0245f), Quaternion.Identity));
        AddSolid("Teeth", teeth, new Color32(255, 252, 246), false);
        var tongue = new Form();
        tongue.Apply(
            Change.Add, new Ball(mouth + new Vector3(0, -0.0235f, -0.038f), new Vector3(0.023f, 0.0062f, 0.022f), Quaternion.Identity));
        AddSolid("Teeth", tongue, new Color32(206, 84, 98), true);
    }

    private void AddSolid(string material, Form form, Color32 color, bool isTongue)
    {
        var skin = Simplifier.Reduce(Mesher.Mesh(form, 0.004f), 90, _ => 1);
        parts.Add(material, skin.Positions, skin.Corners, [color], normals: skin.Normals, move: (i, shape, amount) =>
        {
            if (!isTongue) return skin.Positions[i];

            var stretched = shape == "tongueOut" ? amount : 0;
            // The tongue follows the face for the open jaw only; for other shapes Place gets an
            // empty name. X is put back, so it never shifts sideways, and a full "tongueOut"
            // brings it 0.036 forwards.
            return face.Place(skin.Positions[i], shape == "jawOpen" ? shape : "", amount) with { X = skin.Positions[i].X }
                + new Vector3(0, 0.004f, 0.036f) * stretched;
        });
    }

    /// <summary>The triangles between columns of vertices that stand side by side.</summary>
    private static List<int> Strips(int gaps, int rows, bool isMirrored)
    {
        // Vertices must be stored column by column, with one column more than there are gaps. With
        // 5 rows the first square joins 0 and 1 to 5 and 6; mirroring swaps two corners of each
        // triangle to turn it round.
        var corners = new List<int>();
        for (var column = 0; column < gaps; column++)
        {
            for (var row = 0; row < rows - 1; row++)
            {
                var (a, b) = (column * rows + row, (column + 1) * rows + row);
                corners.AddRange(isMirrored ? [a, b, a + 1, a + 1, b, b + 1] : [a, a + 1, b, a + 1, b + 1, b]);
            }
        }

        return corners;
    }

    private static int[] Fan(int rings, int segments, bool isMirrored)
    {
        var corners = new List<int>();
        for (var segment = 0; segment < segments; segment++)
        {
            var next = (segment + 1) % segments;
            Add(0, 1 + segment, 1 + next);
            for (var ring = 0; ring < rings - 1; ring++)
            {
                // Vertex 0 is the middle and each ring follows as one block: with 18 segments the
                // rings start at 1, 19, 37 and so on. A single ring never gets here and consists
                // of the inner triangles only.
                var (inner, outer) = (1 + ring * segments, 1 + (ring + 1) * segments);
                Add(inner + segment, outer + segment, outer + next);
                Add(inner + segment, outer + next, inner + next);
            }
        }

        return [.. corners];

        void Add(int a, int b, int c) => corners.AddRange(isMirrored ? [a, c, b] : [a, b, c]);
    }
}
