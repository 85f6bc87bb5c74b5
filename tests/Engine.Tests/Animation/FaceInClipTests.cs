using Engine.Rendering;

namespace Engine.Tests.Animation;

public class FaceInClipTests
{
    private const string SMILE = "blendShape1.mouthSmileLeft", FROWN = "blendShape1.mouthFrownLeft";

    [Fact]
    public void A_movement_brings_its_expression_unless_the_face_was_recorded_and_leaves_it_behind()
    {
        using var test = new TestWorld(0.1);
        var figure = new SceneObject("Figure");
        var face = new SceneObject("Face", figure.Transform).AddComponent<SkinnedMeshRenderer>();
        face.Mesh = new Mesh { BlendShapes = [new MeshBlendShape(SMILE, [], [], [], []), new MeshBlendShape(FROWN, [], [], [], [])] };
        var life = face.SceneObject.AddComponent<LivelyFace>();
        life.Expression = "mouthSmileLeft 50";
        var animator = figure.AddComponent<Animator>();

        animator.Clip = new AnimationClip { Name = "Cry", FrameCount = 1, Values = [new ValueTrack(FROWN, [80])] };
        test.Step();
        Assert.Equal(80, Weight(FROWN));

        life.Hold(this);
        face.SetBlendShapeWeight(1, 10);
        test.Step();
        Assert.Equal(10, Weight(FROWN));

        life.LetGo(this);
        animator.Clip = new AnimationClip { Name = "Idle", FrameCount = 1 };
        test.Step(10);
        Assert.Equal((50, 0), (Weight(SMILE), Weight(FROWN)));

        float Weight(string shape) => MathF.Round(face.GetBlendShapeWeight(face.Mesh!.FindBlendShape(shape)));
    }
}
