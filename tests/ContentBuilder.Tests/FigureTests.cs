/*
 * Checks the figure that the content builder makes: its meshes, face shapes and sizes, the
 * repeatability of its bundles, and how garments sit on it. The geometry tests read the shared
 * Sample.Figure directly. The dressing tests pack figure and garment into bundles, load them into
 * a TestWorld and work on a copy, so they cover packing and loading too. PackGarment supplies the
 * garments from the wardrobe folder.
 */
using System.Numerics;
using ContentBuilder.Bundles;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;
using Engine.Tests;

namespace ContentBuilder.Tests;

public class FigureTests
{
    [Fact]
    public void A_body_is_open_only_inside_the_neck_of_the_face()
    {
        var (body, face) = (Sample.Figure.BodyMesh, Sample.Figure.FaceMesh);
        // Each triangle gives three edges, with the smaller index first, so that (5, 2) and (2, 5)
        // from neighbouring triangles count as the same edge.
        var edges = body.Parts[0].Chunk(3).SelectMany(corners => new[] { (0, 1), (1, 2), (2, 0) }
            .Select(edge => (A: Math.Min(corners[edge.Item1], corners[edge.Item2]), B: Math.Max(corners[edge.Item1], corners[edge.Item2]))));

        // An edge used by just one triangle lies on the rim of a hole.
        var open = edges.GroupBy(edge => edge).Where(edge => edge.Count() == 1)
            .SelectMany(edge => new[] { body.Positions[edge.Key.A].Y, body.Positions[edge.Key.B].Y }).ToArray();

        Assert.NotEmpty(open);
        // Both ends of each open edge must lie above the lowest corner of the face's first part,
        // so that the face covers the gap.
        Assert.All(open, height => Assert.True(height > face.Parts[0].Min(corner => face.Positions[corner].Y), $"{height}"));
    }

    [Fact]
    public void Each_of_the_56_face_shapes_moves_the_face()
    {
        var shapes = Sample.Figure.FaceMesh.BlendShapes.Where(shape => shape.Name.StartsWith("blendShape1.", StringComparison.Ordinal))
            .ToArray();

        Assert.Equal(56, shapes.Select(shape => shape.Name).Distinct().Count());
        // A shape that exists by name but hardly moves anything fails here: at least one move must
        // be longer than 0.0005.
        Assert.All(shapes, shape => Assert.Contains(shape.Moves, move => move.Length() > 0.0005f));
        Assert.True(Sample.Figure.FaceMesh.FindBlendShape("blendShape1.jawOpen") >= 0);
    }

    [Fact]
    public void Each_of_the_77_sizes_changes_the_body()
    {
        // Sizes are gathered from face and body together; one that changes both meshes is counted
        // once, through the distinct names below.
        var changed = Sample.Figure.FaceMesh.BlendShapes.Concat(Sample.Figure.BodyMesh.BlendShapes)
            .Where(shape => shape.Name.StartsWith(Figure.SIZE, StringComparison.Ordinal) && shape.Moves.Max(move => move.Length()) > 0.002f);

        Assert.Equal(77, changed.Select(shape => shape.Name).Distinct().Count());
    }

    [Fact]
    public void An_open_mouth_is_round()
    {
        var face = Sample.Figure.Face;

        // If the middle opens by 0.04, the gap 0.027 to the side may be 0.03 at most. The lower
        // bound of 0 keeps the lips from crossing.
        Assert.InRange(HeightAt(0.027f), 0, 0.75f * HeightAt(0));

        // The gap between two points that start 0.005 above and below the line of the mouth, once
        // the jaw is fully open.
        float HeightAt(float x) => LipAt(x, 0.005f).Y - LipAt(x, -0.005f).Y;

        Vector3 LipAt(float x, float above) => face.Place(face.Mouth + new Vector3(x, above, 0), "jawOpen", 1);
    }

    [Fact]
    public void Closed_lids_meet_before_the_eyes()
    {
        var eye = Sample.Figure.Face.LeftEye;
        var upper = eye.ToWorld(eye.OnLens(0, eye.RimHeight(0), 0.003f));
        var lower = eye.ToWorld(eye.OnLens(0, -eye.RimHeight(0), 0.003f));

        var (above, below) = (Sample.Figure.Face.Place(upper, "eyeBlinkLeft", 1), Sample.Figure.Face.Place(lower, "eyeBlinkLeft", 1));

        // The lids count as met while the upper one ends less than 0.002 above the lower.
        Assert.True(above.Y < below.Y + 0.002f);
        // Compares depth in the eye's own space, at the height where the upper lid has come to
        // rest; a lid that cuts into the lens fails.
        Assert.True(eye.ToLocal(above).Z > eye.OnLens(0, eye.ToLocal(above).Y).Z);
    }

    [Fact]
    public void Building_twice_gives_the_same_bytes()
    {
        // Built anew from the same folder, so anything that varies between builds, such as a
        // random number, shows up as differing bytes.
        var again = new FigureModel(Sample.PathOf("avatars"));

        Assert.Equal(PackAll(Sample.Figure), PackAll(again));
    }

    [Fact]
    public void A_dressed_figure_hides_the_skin_below_its_clothes()
    {
        using var test = new TestWorld();
        var figure = AssetBundle.Load(FigureBundle.Pack(Sample.Figure, Sample.PathOf("avatars"))).LoadAll<SceneObject>()[0].Copy()
            .GetComponent<Figure>()!;
        var body = figure.Skins[1];
        var bare = body.Mesh!.Parts[0].Length;

        figure.Wear(AssetBundle.Load(PackGarment(Sample.Figure)).LoadAll<SceneObject>()[0]);
        // Of 3000 indices, between 300 and 2700 must remain: some skin has to go, but not nearly
        // all of it.
        Assert.InRange(body.Mesh!.Parts[0].Length, bare / 10, bare * 9 / 10);

        figure.SetColor("Cloth", new Color(1, 0, 0));
        Assert.Equal(new Color32(255, 0, 0), (Color32)figure.Worn["Shirts"].GetComponent<SkinnedMeshRenderer>()!.SharedMaterials[0].Color);

        figure.TakeOff("Shirts");
        // Taking the garment off must bring back the full index count, so wearing may not lose
        // triangles for good.
        Assert.Equal(bare, body.Mesh!.Parts[0].Length);
        Assert.Empty(test.Errors);
    }

    [Fact]
    public void Other_brows_take_the_place_of_the_figure_s_own_and_move_with_its_face()
    {
        using var test = new TestWorld();
        var figure = AssetBundle.Load(FigureBundle.Pack(Sample.Figure, Sample.PathOf("avatars"))).LoadAll<SceneObject>()[0].Copy()
            .GetComponent<Figure>()!;
        var face = figure.Skins[0];
        // Parts and materials share their order, so the index of the material also finds the part
        // that holds the figure's own brows.
        var own = face.SharedMaterials.ToList().FindIndex(material => material.Name == "Brow");
        Assert.NotEmpty(face.Mesh!.Parts[own]);

        var brows = figure.Wear(AssetBundle.Load(PackGarment(Sample.Figure, "eyebrows_arched")).LoadAll<SceneObject>()[0])
            .GetComponent<SkinnedMeshRenderer>()!;

        Assert.Empty(face.Mesh!.Parts[own]);
        // The worn brows need the face's shape under the same name to be able to follow it.
        Assert.True(brows.Mesh!.FindBlendShape("blendShape1.browInnerUp") >= 0);

        figure.TakeOff("Eyebrows");
        Assert.NotEmpty(face.Mesh!.Parts[own]);
    }

    [Theory]
    [InlineData("shoes_wellies")]
    [InlineData("pants_wide")]
    public void Wide_boots_and_trouser_legs_do_not_follow_the_other_foot(string name)
    {
        var garment = new GarmentModel(Table.Read(Path.Combine(Sample.PathOf("wardrobe"), name + ".txt")), Sample.Figure).Build();

        // Picks the low vertices on the side of negative X, where wide shapes come close to the
        // other leg. Max below throws on an empty sequence, so a garment without such vertices
        // fails as well.
        var onTheLeft = garment.Positions.Zip(garment.Weights).Where(vertex => vertex.First is { X: < 0, Y: < 0.3f });
        Assert.Equal(0, onTheLeft.Max(vertex => ShareOfOther(vertex.Second)));

        // Sums the four bone slots of a vertex, counting only shares that belong to bones whose
        // names begin with Right.
        int ShareOfOther(BoneWeights weights) => ShareIfOther(weights.Bone0, weights.Share0) + ShareIfOther(weights.Bone1, weights.Share1)
            + ShareIfOther(weights.Bone2, weights.Share2) + ShareIfOther(weights.Bone3, weights.Share3);

        int ShareIfOther(byte bone, byte share) => garment.BoneNames[bone].StartsWith("Right", StringComparison.Ordinal) ? share : 0;
    }

    /// <summary>
    /// Joins figure and garment bytes, so one comparison covers both kinds of bundle.
    /// </summary>
    private byte[] PackAll(FigureModel figure) => [.. FigureBundle.Pack(figure, Sample.PathOf("avatars")), .. PackGarment(figure)];

    private byte[] PackGarment(FigureModel figure, string name = "shirt_tee")
    {
        var folder = Sample.PathOf("wardrobe");
        return FigureBundle.Pack(new GarmentModel(Table.Read(Path.Combine(folder, name + ".txt")), figure), figure, folder);
    }
}
