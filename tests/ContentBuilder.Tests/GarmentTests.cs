using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine.Rendering;

namespace ContentBuilder.Tests;

public class GarmentTests
{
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
    public void A_hem_is_one_level_line()
    {
        var shirt = Build("shirt_tee");

        var lowest = shirt.Positions.Min(place => place.Y);

        Assert.InRange(lowest, 0.695f, 0.701f);
        Assert.True(shirt.Positions.Count(place => place.Y < lowest + 0.003f) > 30);
    }

    [Fact]
    public void Heels_reach_below_the_sole_of_a_bare_foot() =>
        Assert.InRange(Build("shoes_heels").Positions.Min(place => place.Y), -0.07f, -0.04f);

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
