using System.Numerics;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Figures;

/// <summary>
/// Lays cloth out flat, in metres, so that prints run around the body and along the sleeves instead of through them. Sleeves
/// are cloth of their own, sewn on at the shoulder.
/// </summary>
public sealed class ClothPattern(Skeleton skeleton)
{
    /// <summary>A print that repeats meets itself at the back when a whole number of it fits into this width.</summary>
    private const float AROUND = 0.9f;

    /// <summary>A print on the chest must not appear on a sleeve.</summary>
    private const float SLEEVES_BELOW = 10 * AROUND;

    /// <summary>Prints keep their shape where cloth is wide; here they have their own size.</summary>
    private const float CHEST = 1;
    private const float STEP = 0.01f;
    private const int HEIGHTS = 150;
    private const float LEAST_RADIUS = 0.07f;
    private const float ARMHOLE = 0.088f;
    private const float ARMHOLE_FROM_JOINT = 0.09f;

    /// <summary>Over so many metres below the armhole, what runs around the body turns until it runs around the sleeve.</summary>
    private const float TURN = 0.06f;

    private readonly Form _left = SleeveOf(skeleton, "Left");
    private readonly Form _right = SleeveOf(skeleton, "Right");

    public (Skin Skin, Vector2[] Coordinates) Lay(Skin skin)
    {
        skin = Seam.Cut(Seam.Cut(skin, _left), _right);
        var heights = MeasureHeights(skin);
        var (positions, normals, coordinates, corners) = (new List<Vector3>(), new List<Vector3>(), new List<Vector2>(), new List<int>());
        var numbers = new Dictionary<(int Corner, Vector2 At), int>();
        foreach (var triangle in skin.Corners.Chunk(3))
        {
            var middle = skin.MiddleOf(triangle);
            var arm = _left.Distance(middle) < 0 ? "Left" : _right.Distance(middle) < 0 ? "Right" : "";
            var first = PlaceOf(skin.Positions[triangle[0]], arm, heights);
            foreach (var corner in triangle)
            {
                var place = PlaceOf(skin.Positions[corner], arm, heights);
                // Triangles across the seam go on beyond the edge of the cloth.
                var width = arm.Length > 0 ? AROUND / 2 : AROUND;
                place.X -= MathF.Round((place.X - first.X) / width) * width;
                if (!numbers.TryGetValue((corner, place), out var number))
                {
                    numbers[(corner, place)] = number = positions.Count;
                    positions.Add(skin.Positions[corner]);
                    normals.Add(skin.Normals[corner]);
                    coordinates.Add(place);
                }

                corners.Add(number);
            }
        }

        return (new Skin([.. positions], [.. normals], [.. corners]), [.. coordinates]);
    }

    /// <summary>How far up the cloth each height lies, one a step. Where it is wide, a print is large, and needs fewer rows too.</summary>
    private float[] MeasureHeights(Skin skin)
    {
        var (sums, counts) = (new float[HEIGHTS], new int[HEIGHTS]);
        foreach (var place in skin.Positions.Where(place => _left.Distance(place) > 0 && _right.Distance(place) > 0))
        {
            // Each corner speaks for what lies around it, since there are few.
            for (var i = Math.Max((int)(place.Y / STEP) - 4, 0); i <= Math.Min((int)(place.Y / STEP) + 4, HEIGHTS - 1); i++)
            {
                sums[i] += new Vector2(place.X, place.Z).Length();
                counts[i]++;
            }
        }

        var heights = new float[HEIGHTS];
        var radius = AROUND / MathF.Tau;
        for (var i = 1; i < HEIGHTS; i++)
        {
            var next = counts[i] > 0 ? MathF.Max(sums[i] / counts[i], LEAST_RADIUS) : radius;
            heights[i] = heights[i - 1] + new Vector2(STEP, MathF.Min(MathF.Abs(next - radius), STEP)).Length() * AROUND / MathF.Tau / next;
            radius = next;
        }

        var chest = heights[(int)(CHEST / STEP)];
        return Array.ConvertAll(heights, height => height - chest + CHEST);
    }

    private Vector2 PlaceOf(Vector3 point, string arm, float[] heights)
    {
        if (arm.Length == 0) return new Vector2(MathF.Atan2(point.X, point.Z) / MathF.Tau * AROUND, HeightAt(point.Y, heights));

        var shoulder = skeleton[arm + "Arm"].Place;
        var along = Vector3.Normalize(skeleton[arm + "Hand"].Place - shoulder);
        var across = Vector3.Normalize(Vector3.Cross(along, Vector3.UnitZ)) * (arm == "Left" ? 1 : -1);
        var way = point - shoulder;
        var angle = MathF.Atan2(Vector3.Dot(way, Vector3.UnitZ), Vector3.Dot(way, across));
        var turned = Smoothing.SmoothStep(-(arm == "Left" ? _left : _right).Distance(point) / TURN);
        var height = HeightAt(float.Lerp(point.Y, shoulder.Y - Vector3.Dot(way, along), turned), heights);
        return new Vector2(angle / MathF.Tau * AROUND / 2, height - SLEEVES_BELOW);
    }

    private static float HeightAt(float y, float[] heights)
    {
        var step = Math.Clamp(y / STEP, 0, heights.Length - 2);
        return float.Lerp(heights[(int)step], heights[(int)step + 1], step % 1);
    }

    private static Form SleeveOf(Skeleton skeleton, string side)
    {
        var (shoulder, hand) = (skeleton[side + "Arm"].Place, skeleton[side + "Hand"].Place);
        var sleeve = new Form();
        sleeve.Apply(Change.Add,
            new Cone(shoulder + Vector3.Normalize(hand - shoulder) * ARMHOLE_FROM_JOINT, hand, ARMHOLE, ARMHOLE));
        return sleeve;
    }
}
