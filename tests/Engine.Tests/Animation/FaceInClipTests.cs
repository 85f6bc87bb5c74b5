/*
 * Checks how expressions recorded in animation clips share a face with the resting expression of
 * its LivelyFace. MakeFigure builds an Animator with a face below it, a test gives the animator a
 * clip and lets time pass, and Read returns smile and frown as a pair. Weights are compared only
 * after a step or an Advance, which is when clip and resting face have been weighed against each
 * other.
 */
using Engine.Rendering;

namespace Engine.Tests.Animation;

public class FaceInClipTests
{
    private const string SMILE = "blendShape1.mouthSmileLeft", FROWN = "blendShape1.mouthFrownLeft";

    private static readonly AnimationClip CRY = new() { Name = "Cry", FrameCount = 1, Values = [new ValueTrack(FROWN, [80])] };

    [Fact]
    public void A_movement_brings_its_expression_unless_the_face_was_recorded_and_leaves_it_behind()
    {
        using var test = new TestWorld(0.1);
        var (animator, face) = MakeFigure();
        var life = face.GetComponent<LivelyFace>()!;

        animator.Clip = CRY;
        test.Step();
        Assert.Equal((0, 80), Read(face));

        // While the face is held, weights written to the renderer stay: 30 and 10 survive a step
        // in which CRY would give 0 and 80.
        life.Hold(this);
        face.SetBlendShapeWeight(SMILE, 30);
        face.SetBlendShapeWeight(FROWN, 10);
        test.Step();
        Assert.Equal((30, 10), Read(face));

        life.LetGo(this);
        test.Step();
        Assert.Equal((0, 80), Read(face));

        // Idle carries no weights, so within ten steps of 0.1 s the face returns to its resting
        // smile of 50.
        animator.Clip = new AnimationClip { Name = "Idle", FrameCount = 1 };
        test.Step(10);
        Assert.Equal((50, 0), Read(face));
    }

    [Fact]
    public void A_movement_keeps_nothing_of_the_expression_before_it()
    {
        using var test = new TestWorld(0.1);
        var (animator, face) = MakeFigure();
        animator.Clip = CRY;
        test.Step();

        animator.Clip = new AnimationClip { Name = "Cheer", FrameCount = 1, Values = [new ValueTrack(SMILE, [100])] };
        test.Step();
        Assert.Equal((100, 0), Read(face));
    }

    [Fact]
    public void A_pose_without_an_expression_shows_nothing_of_the_one_before_it()
    {
        using var test = new TestWorld(0.1);
        var (animator, face) = MakeFigure();
        animator.Clip = CRY;
        test.Step();

        animator.Overrides = new AnimatorOverrideController(animator.Controller!) { [CRY.Name] = new AnimationClip { Name = "Idle", FrameCount = 1 } };
        animator.Play(CRY.Name);
        // Advancing by zero applies the new pose without any time in which the old frown could
        // fade.
        animator.Advance(0);

        Assert.Equal((50, 0), Read(face));
    }

    private static (Animator Animator, SkinnedMeshRenderer Face) MakeFigure()
    {
        var figure = new SceneObject("Figure");
        var face = new SceneObject("Face", figure.Transform).AddComponent<SkinnedMeshRenderer>();
        face.Mesh = new Mesh { BlendShapes = [new MeshBlendShape(SMILE, [], [], [], []), new MeshBlendShape(FROWN, [], [], [], [])] };
        face.SceneObject.AddComponent<LivelyFace>().Expression = "mouthSmileLeft 50";
        return (figure.AddComponent<Animator>(), face);
    }

    /// <summary>
    /// Indexes 0 and 1 follow the order of BlendShapes in MakeFigure.
    /// </summary>
    private static (float Smile, float Frown) Read(SkinnedMeshRenderer face) =>
        (MathF.Round(face.GetBlendShapeWeight(0)), MathF.Round(face.GetBlendShapeWeight(1)));
}
