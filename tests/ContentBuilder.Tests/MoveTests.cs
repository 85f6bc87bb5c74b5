using System.Numerics;
using ContentBuilder.Bundles;
using ContentBuilder.Moves;
using ContentBuilder.Shapes;
using Engine;
using Engine.Tests;

namespace ContentBuilder.Tests;

public class MoveTests
{
    private const float MOST_SLIDE = 0.02f;

    /// <summary>Heads, by how much larger they are than modelled. Small people have large ones, and round bellies.</summary>
    private const float USUAL = 1, SMALL = 1.5f;

    /// <summary>Their middles, from the bones that carry them.</summary>
    private static readonly Vector3 SKULL = new(0, 0.2f, -0.012f), BELLY = new(0, 0.035f, 0.01f);

    private static readonly Vector3 CHEEKS = new(0, 0.115f, 0.03f), CHEEK_SIZE = new(0.165f, 0.115f, 0.155f);

    /// <summary>One slides on purpose, the others sit on the edge of a seat with hanging legs.</summary>
    private static readonly string[] NOT_PINNED = ["moon_slide", "sit", "sit_swing", "thinker"];

    public static TheoryData<string> Moves => [.. AllMoves];

    public static TheoryData<string> PinnedMoves => [.. AllMoves.Except(NOT_PINNED)];

    private static IEnumerable<string> AllMoves =>
        Directory.EnumerateFiles(Sample.PathOf("moves"), "*.txt").Select(file => Path.GetFileNameWithoutExtension(file))
            .Order(StringComparer.Ordinal).Concat(MixedMoves);

    /// <summary>Such as "cheer steps two_step tempo 120".</summary>
    private static IEnumerable<string> MixedMoves =>
        Table.Read(Sample.PathOf("variations.txt")).Rows.Where(row => row.Takes("BodyAnimation")).Select(row => row.Again(3).Rest());

    [Theory]
    [MemberData(nameof(PinnedMoves))]
    public void Feet_that_carry_the_figure_stay_in_their_place(string name)
    {
        using var test = new TestWorld();
        var clip = Build(name);
        var (animator, root) = Stand(clip);

        foreach (var foot in new[] { "LeftToeBase", "RightToeBase" })
        {
            var ball = root.FindDeep(foot)!;
            var floor = Sample.Figure.Skeleton[foot].Place.Y;
            Vector3? stoodAt = null;
            for (var frame = 0; frame < clip.FrameCount; frame++)
            {
                animator.Play(clip.Name, 0, frame / (float)clip.FrameCount);
                animator.Advance(0);
                var place = ball.Position + (clip.RootPlaces.Length > 0 ? clip.RootPlaces[frame] : default);
                Assert.True(place.Y > floor - 0.01f, $"{foot} sinks into the floor at frame {frame}");
                if (place.Y > floor + 0.008f) stoodAt = null;
                else stoodAt ??= place;

                if (stoodAt is { } before) Assert.True(Vector3.Distance(before with { Y = 0 }, place with { Y = 0 }) < MOST_SLIDE, $"{foot} slides at frame {frame}");
            }
        }
    }

    [Theory]
    [MemberData(nameof(Moves))]
    public void A_loop_ends_where_it_began(string name)
    {
        var clip = Build(name);

        foreach (var (bone, turns, _) in clip.Bones.Where(track => track.Rotations.Length > 1))
        {
            var end = Degrees(turns[^1], turns[0]);
            var around = MathF.Max(Degrees(turns[^2], turns[^1]), Degrees(turns[0], turns[1]));
            Assert.True(end < around * 1.5f + 3, $"{bone} jumps by {end:0} degrees, after steps of {around:0}");
        }
    }

    [Theory]
    [InlineData(SMALL, "cry")]
    [InlineData(SMALL, "facepalm")]
    [InlineData(SMALL, "laugh")]
    [InlineData(SMALL, "body_wave steps shoulder_roll tempo 110")]
    [InlineData(SMALL, "body_wave steps disco_point tempo 120")]
    [InlineData(SMALL, "disco_point steps body_wave tempo 100")]
    [InlineData(USUAL, "body_wave steps disco_point tempo 120")]
    [InlineData(USUAL, "robot_groove steps body_wave tempo 160")]
    public void Arms_stay_out_of_head_and_belly(float headScale, string name)
    {
        using var test = new TestWorld();
        var clip = Build(name);
        var (_, root) = Stand(clip);
        var held = new SceneObject("Held").AddComponent<HeldThing>();
        held.Hand = root.FindDeep("RightHand")!;
        root.SceneObject.AddComponent<Figure>();
        var (head, spine) = (root.FindDeep("Head")!, root.FindDeep("Spine")!);
        head.LocalScale = new Vector3(headScale);

        for (var frame = 0; frame < clip.FrameCount; frame++)
        {
            test.Step();
            Assert.Equal(held.Hand.Position, held.Transform.Position);
            foreach (var side in new[] { "Left", "Right" })
            {
                var (elbow, wrist) = (root.FindDeep($"{side}ForeArm")!.Position, root.FindDeep($"{side}Hand")!.Position);
                var fromCheeks = (head.InverseTransformPoint(Vector3.Lerp(elbow, wrist, 0.75f)) - CHEEKS) / CHEEK_SIZE;
                Assert.True(fromCheeks.Length() > 0.95f, $"The {side} forearm is in the head at frame {frame}");
            }

            foreach (var part in new[] { "LeftHand", "LeftHandMiddle2", "RightHand", "RightHandMiddle2" })
            {
                var place = root.FindDeep(part)!.Position;
                var (fromSkull, fromBelly) = (head.InverseTransformPoint(place) - SKULL, spine.InverseTransformPoint(place) - BELLY);
                Assert.True(fromSkull.Length() > 0.17f, $"{part} is in the head at frame {frame}");
                Assert.True(headScale == USUAL || fromBelly.Length() > 0.17f, $"{part} is in the belly at frame {frame}");
            }
        }
    }

    private static float Degrees(Quaternion from, Quaternion to) =>
        2 * float.RadiansToDegrees(MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(from, to)), 1)));

    private static AnimationClip Build(string move)
    {
        var options = Table.Parse("moves", [move]).Rows[0];
        var table = Variations.Move(Sample.PathOf($"moves/{options.Word()}.txt"), options);
        return new ClipModel(Sample.Figure.Skeleton, new MoveTable(table)).Build();
    }

    private (Animator Animator, Transform Root) Stand(AnimationClip clip)
    {
        var root = new SceneObject("Figure").Transform;
        foreach (var joint in Sample.Figure.Skeleton.Joints)
        {
            var parent = joint.Parent.Length == 0 ? root : root.FindDeep(joint.Parent)!;
            new SceneObject(joint.Name, parent).Transform.LocalPosition = Sample.Figure.Skeleton.LocalPlace(joint);
        }

        var animator = root.SceneObject.AddComponent<Animator>();
        animator.Clip = clip;
        return (animator, root);
    }

    private sealed class HeldThing : Component
    {
        public Transform Hand { get; set; } = null!;

        protected override void OnLateUpdate() => Transform.Position = Hand.Position;
    }
}
