using System.Numerics;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;
using Engine.Tests;

namespace ContentBuilder.Tests;

public class GarmentTests
{
    /// <summary>So few points, of seven in each triangle, lie in a deep fold and are hardly seen.</summary>
    private const int TRACE = 5;

    [Fact]
    public void A_raised_arm_leaves_the_waist_of_a_shirt_where_it_is()
    {
        var shirt = Build("shirt_jumper");

        var waist = Enumerable.Range(0, shirt.Positions.Length)
            .Where(i => shirt.Positions[i].Y < 0.9f && MathF.Abs(shirt.Positions[i].X) < 0.18f);

        Assert.All(waist, i => Assert.InRange(ShareOf(shirt, i, bone => bone.Contains("Arm")), 0, 0.05f));
    }

    [Fact]
    public void Each_trouser_leg_follows_its_own_leg()
    {
        var trousers = Build("pants_joggers");

        var left = Enumerable.Range(0, trousers.Positions.Length).Where(i => trousers.Positions[i].Y < 0.5f && trousers.Positions[i].X < 0);

        Assert.All(left, i => Assert.Equal(0, ShareOf(trousers, i, bone => bone.StartsWith("Right", StringComparison.Ordinal))));
    }

    [Fact]
    public void The_tip_of_a_plait_swings_with_the_plait()
    {
        var hair = Build("hair_braids");

        int[] tips = [.. Enumerable.Range(0, hair.Positions.Length).Where(i => hair.Positions[i].Y < 0.97f)];

        Assert.NotEmpty(tips);
        Assert.All(tips, i => Assert.InRange(ShareOf(hair, i, bone => bone == "Head"), 0, 0.05f));
    }

    [Fact]
    public void A_hem_is_one_level_line()
    {
        var shirt = Build("shirt_tee");

        var lowest = shirt.Positions.Min(place => place.Y);

        Assert.InRange(lowest, 0.695f, 0.701f);
        Assert.True(shirt.Positions.Count(place => place.Y < lowest + 0.003f) > 30);
    }

    [Fact]
    public void A_lined_shirt_has_an_inside_all_around()
    {
        var shirt = Build("shirt_tee");
        var middle = new Vector3(0, 0.85f, 0);
        Vector3[][] triangles = [.. shirt.Parts.SelectMany(part => part.Chunk(3)).Select(corners => Array.ConvertAll(corners, i => shirt.Positions[i]))];

        Assert.All(Enumerable.Range(0, 36), step => Assert.Contains(triangles, triangle =>
            IsSeenFrom(middle, new Vector3(MathF.Sin(step * MathF.Tau / 36), 0, MathF.Cos(step * MathF.Tau / 36)), triangle)));
    }

    [Fact]
    public void Heels_reach_below_the_sole_of_a_bare_foot() =>
        Assert.InRange(Build("shoes_heels").Positions.Min(place => place.Y), -0.07f, -0.04f);

    [Fact]
    public void A_skirt_lies_on_the_thighs_of_somebody_who_sits()
    {
        using var test = new TestWorld();
        var figure = Load(1).Copy().GetComponent<Figure>()!;
        figure.SetBuild("female");
        var skirt = figure.Wear(Load(12205)).GetComponent<SkinnedMeshRenderer>()!;
        var mesh = skirt.Mesh!;
        string[] laps = ["LeftUpLegLap", "RightUpLegLap"];
        int[] hem = [.. Enumerable.Range(0, mesh.Positions.Length).Where(i => mesh.Positions[i].Y < 0.52f && mesh.Positions[i].Z > 0.08f)];

        test.Step();
        Assert.Equal([0, 0], laps.Select(lap => skirt.GetBlendShapeWeight(mesh.FindBlendShape(lap + "female"))));

        foreach (var leg in (string[])["LeftUpLeg", "RightUpLeg"])
            figure.Transform.FindDeep(leg)!.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2);
        test.Step();
        Assert.Equal([100, 100], laps.Select(lap => skirt.GetBlendShapeWeight(mesh.FindBlendShape(lap + "female"))));
        Assert.All(laps, lap => Assert.Equal(-1, Vector3.Transform(Vector3.UnitY, figure.Transform.FindDeep(lap)!.LocalRotation).Z, 3));
        Assert.All(hem, i => Assert.InRange(laps.Aggregate(mesh.Positions[i], (place, lap) => place + MoveOf(mesh, lap + "female", i)).Z, 0.04f, 0.13f));
    }

    [Theory]
    [InlineData(11101, 12201)]
    [InlineData(11101, 12104)]
    [InlineData(11141, 12102)]
    public void In_no_move_does_a_narrow_or_wide_body_come_out_of_its_trousers(int top, int bottom)
    {
        using var test = new TestWorld();
        var (figure, animator) = Dress(top, bottom);
        var fitting = new Fitting(figure, below: 0.8f);
        var faults = new List<string>();

        foreach (var file in Directory.GetFiles(Path.Combine(WorldSettings.FindContent(), "files/BodyAnimation"), "*.bundle", SearchOption.AllDirectories))
        {
            var clip = animator.Clip = AssetBundle.Open(file).LoadAll<AnimationClip>()[0];
            foreach (var (build, weight, moment) in new[] { ("male", 0, 0.1f), ("male", 1, 0.35f), ("female", 0, 0.6f), ("female", 1, 0.85f) })
            {
                figure.SetBuild(build);
                foreach (var size in (string[])["weight", "thighThickness", "gluteSize"]) figure.SetSize(size, weight);
                animator.Play(clip.Name, 0, moment);
                test.Step();
                faults.AddRange(fitting.FindBare().Where(bare => bare.Depth > 0.002f)
                    .Select(bare => $"{clip.Name} at {moment}, {build} {weight}: {bare.Place} by {bare.Depth} m"));
            }
        }

        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("male female slender", 3, 4)]
    [InlineData("male female slender", 11101, 12101, 14101)]
    [InlineData("male female slender", 11141, 12102, 14102)]
    [InlineData("male female slender", 11142, 12103, 14103)]
    [InlineData("male female slender", 11143, 12104, 14104)]
    [InlineData("male female slender", 11144, 12201)]
    [InlineData("female slender", 11251, 12205, 14204)]
    [InlineData("female slender", 11101, 12206)]
    [InlineData("female slender", 13201)]
    [InlineData("female slender", 13202)]
    [InlineData("female slender", 13203)]
    [InlineData("male female slender", 10101)]
    [InlineData("male female slender", 10102)]
    [InlineData("male female slender", 10103)]
    [InlineData("pebble", 11402, 12104, 14401)]
    [InlineData("pebble", 11101)]
    [InlineData("pebble", 13401)]
    [InlineData("pebble", 10401)]
    public void Whoever_stands_cheers_sits_or_squats_shows_no_skin_through_the_clothes(string builds, params int[] clothes)
    {
        using var test = new TestWorld();
        var (figure, animator) = Dress(clothes);
        var fitting = new Fitting(figure);
        var faults = new List<string>();

        foreach (var (move, moment) in new[] { (171, 0), (302, 0.0625f), (177, 0), (176, 0.1f) })
        {
            var file = $"files/BodyAnimation/{move}/MainFile.bundle";
            var clip = animator.Clip = AssetBundle.Open(Path.Combine(WorldSettings.FindContent(), file)).LoadAll<AnimationClip>()[0];
            foreach (var build in builds.Split(' '))
            {
                figure.SetBuild(build);
                animator.Play(clip.Name, 0, moment);
                test.Step();
                var bare = fitting.FindBare().Where(bare => bare.Depth > 0.002f).ToArray();
                if (bare.Length > TRACE) faults.Add($"{clip.Name}, {build}: {bare.Length} points, {string.Join(' ', bare.Take(8))}");
            }
        }

        Assert.Empty(faults);
    }

    [Fact]
    public void All_stored_clothes_were_made_for_the_stored_body()
    {
        using var test = new TestWorld();
        var skins = Load(1).GetComponent<Figure>()!.Skins.Select(skin => (skin.Mesh!.Positions.Length + 7) / 8).ToArray();

        var clothes = Table.Read(Sample.PathOf("bundles.txt")).Rows.Select(row => (Kind: row.Word(), Id: row.Word(), Type: row.Word()))
            .Where(row => row.Type == "garment").Select(row => (row.Id, Load(long.Parse(row.Id)).GetComponent<Garment>()!.Covers));

        Assert.All(clothes, item => Assert.Equal(skins, item.Covers.Select(cover => Convert.FromBase64String(cover).Length)));
    }

    /// <summary>Whether one who looks this way has the outside of a triangle before him.</summary>
    private static bool IsSeenFrom(Vector3 eye, Vector3 way, Vector3[] triangle)
    {
        var (a, b, c) = (triangle[0] - eye, triangle[1] - eye, triangle[2] - eye);
        return Vector3.Dot(Vector3.Cross(a, b), way) < 0 && Vector3.Dot(Vector3.Cross(b, c), way) < 0
            && Vector3.Dot(Vector3.Cross(c, a), way) < 0;
    }

    private static (Figure Figure, Animator Animator) Dress(params int[] clothes)
    {
        var figure = Load(1).Copy().GetComponent<Figure>()!;
        foreach (var id in clothes) figure.Wear(Load(id));
        var animator = figure.GetComponent<Animator>()!;
        (animator.ApplyRootMotion, animator.Speed) = (false, 0);
        return (figure, animator);
    }

    private static SceneObject Load(long id) =>
        AssetBundle.Open(Path.Combine(WorldSettings.FindContent(), $"files/UmaBundle/{id}/MainFile.bundle")).LoadAll<SceneObject>()[0];

    private static Vector3 MoveOf(Mesh mesh, string shape, int vertex) => mesh.BlendShapes[mesh.FindBlendShape(shape)] is var found
        && Array.IndexOf(found.Vertices, vertex) is >= 0 and var at ? found.Moves[at] : default;

    private static Mesh Build(string name) =>
        new GarmentModel(Table.Read(Path.Combine(Sample.PathOf("wardrobe"), name + ".txt")), Sample.Figure).Build();

    private static float ShareOf(Mesh mesh, int vertex, Func<string, bool> isWanted)
    {
        var weights = mesh.Weights[vertex];
        (byte Bone, byte Share)[] held =
        [
            (weights.Bone0, weights.Share0), (weights.Bone1, weights.Share1), (weights.Bone2, weights.Share2), (weights.Bone3, weights.Share3)
        ];
        return held.Where(one => isWanted(mesh.BoneNames[one.Bone])).Sum(one => one.Share / 255f);
    }
}
