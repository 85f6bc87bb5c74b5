/*
 * Tests a character together with its view, outfit, lights, hair and recorded face. Each test gets
 * a fresh world and a character dressed in a copy of the body from one sample bundle; NewView
 * makes further bodies to change to. Steps of the world move the animators, while the face tests
 * set the time of the recording through _clock and then step once to see it on the mesh.
 */
using Common.TimeManaging;
using Engine.Files;
using Engine.Rendering;
using Extensions;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.LoadingProfiles;
using Modules.FaceAndVoice.Face.Core;
using Modules.FaceAndVoice.Face.Playing;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Kavomi.Tests.Assets;

public sealed class CharacterAssetTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the world stands before the character and, in
    /// the constructor, its view are made.
    /// </summary>
    private readonly AppWorld _world = new();
    private readonly CharacterAsset _character = new();
    private readonly TimeSourceControl _clock = new();

    public CharacterAssetTests() => _character.Init(new CharacterFullInfo { Id = 3 }, NewView(), new FaceBlendShapeMap());

    private FaceAnimPlayer Face => _character.FaceAnimPlayer;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_dance_goes_on_in_another_outfit()
    {
        var dance = Open("BodyAnimation/201").LoadAll<AnimationClip>()[0];
        // The dance replaces the Idle clip in the animator of the present body. A new body brings
        // its own animator, so both the override and the time must be carried over. Fifteen steps
        // make about 0.5 seconds, a thirtieth of a second each.
        _character.Animator!.Overrides = new AnimatorOverrideController(_character.Animator.Controller!) { ["Idle"] = dance };
        _world.Step(15);

        _character.ChangeView(NewView());

        Assert.Same(dance, _character.Animator.Overrides?["Idle"]);
        Assert.Equal(0.5f, _character.PlaybackTime, 0.05);
    }

    [Fact]
    public void An_outfit_that_arrives_after_its_character_has_gone_is_put_away()
    {
        _world.Step();
        // Holds the answer back, so that the character can be destroyed while its outfit is on the
        // way.
        var arrival = new TaskCompletionSource<GetAssetResult>();
        var storage = StandIn<IStorageRavura>.Create().On(nameof(IStorageRavura.GetCharacterBakedView), _ => arrival.Task);
        using var views = new CharacterViewContainer(null!, storage.Object, null!);
        // The outfit id 5 equals the one in the load arguments, so the loader has a baked view to
        // ask the storage for.
        var baked = new BakedView { OutfitId = 5, Files = [new FileInfo("", FileType.MainFile, Platform.Android)] };
        var args = new CharacterLoadArgs { Outfit = new OutfitFullInfo { Id = 5 } };
        string? end = null;

        new CharacterDependenciesLoader(views).Load(
            new CharacterFullInfo { Id = 3, BakedViews = [baked] }, args, _character,
            () => end = "dressed", message => end = message, () => end = "cancelled");
        // The character goes before the answer arrives. The loader then has nobody to dress: it
        // must report a cancellation, and the view it received stays in the container, switched
        // off.
        _character.SceneObject.Destroy();
        _world.Step();
        arrival.SetResult(new GetAssetResult(Open("UmaBundle/1"), null, null, null));
        _world.StepUntil(() => end is not null);

        Assert.Equal("cancelled", end);
        Assert.False(Assert.Single(views.GetLoadedViewsList()).SceneObject.IsActive);
    }

    [Fact]
    public void Its_lights_go_over_to_another_body()
    {
        var lights = new SceneObject("Lights").AddComponent<LightGuidOwnersParent>();
        new SceneObject("Light", lights.Transform).AddComponent<Light>();
        lights.SetActive(false);
        var former = _character.View!;

        _character.ChangeLightSource(lights, []);
        _character.ChangeView(NewView());
        // Destroying the former body is the proof: a light still hanging on it would go with it,
        // and none would be found below the hip of the new one.
        former.Destroy();
        _world.Step();

        Assert.NotNull(_character.HipTransform!.SceneObject.GetComponentInChildren<Light>());
    }

    [Fact]
    public void Hair_is_held_for_three_steps_after_its_own_animator_begins_a_state()
    {
        var (own, other) = (NewView().SceneObject, NewView().SceneObject);
        var hair = new SceneObject("Hair", own.Transform).AddComponent<SpringBones>();
        var control = new HairControl();
        control.SetupHairPhysics(own.GetComponent<Animator>());
        control.SetupHairPhysicsBones(hair.SceneObject, null);

        // The other animator begins a state first. The hair must ignore it, as the control was set
        // up with the animator of its own body.
        other.GetComponent<Animator>()!.Play("Idle");
        Assert.True(hair.Enabled);

        own.GetComponent<Animator>()!.Play("Idle");
        // After two steps the hair is still held, and the third lets it go.
        _world.Step(2);
        Assert.False(hair.Enabled);
        _world.Step();
        Assert.True(hair.Enabled);
    }

    [Fact]
    public void A_recorded_face_follows_its_clock_and_stays_when_the_sound_has_ended()
    {
        // The jaw goes from 10 at time 0 to 30 at time 1, so at 0.5 it stands at 10 + 0.5 × 20 =
        // 20. The smile of the character's own expression must not mix in while the recording
        // plays.
        PlayOpeningJaw(at: 0.5f);
        Assert.Equal((20, 0), (Weight("jawOpen"), Weight("mouthSmileLeft")));

        // A face that followed the clock back to 0 would show 10. It must keep 20.
        _clock.SetElapsed(0);
        _world.Step();
        Assert.Equal(20, Weight("jawOpen"));
    }

    [Fact]
    public void A_paused_face_does_not_blink_and_a_stopped_one_shows_its_own_expression_at_once()
    {
        PlayOpeningJaw(at: 1);

        Face.Pause();
        // The weights are checked after each step because a blink is short. At about a thirtieth
        // of a second a step, 200 steps cover more than six seconds.
        for (var frame = 0; frame < 200; frame++)
        {
            _world.Step();
            Assert.Equal((30, 0), (Weight("jawOpen"), Weight("eyeBlinkLeft")));
        }

        // No step follows, so Stop itself has to write the weights of the character's own
        // expression to the mesh.
        Face.Stop();
        Assert.Equal(0, Weight("jawOpen"));
        Assert.True(Weight("mouthSmileLeft") > 0);
    }

    /// <summary>
    /// A name counts with or without the prefix, and its first letter may be a capital, but wrong
    /// case further on is refused. So are a prefix with nothing after it and a bare number, which
    /// .NET would accept when parsing an enum.
    /// </summary>
    [Theory]
    [InlineData("blendShape1.mouthSmileLeft", true)]
    [InlineData("MouthSmileLeft", true)]
    [InlineData("blendShape1.mouthsmileleft", false)]
    [InlineData("blendShape1.", false)]
    [InlineData("24", false)]
    public void Face_shapes_are_known_by_their_names(string name, bool isFace) =>
        Assert.Equal(isFace, new FaceBlendShapeMap().IsFaceBlendShape(name));

    private static AssetBundle Open(string record) => AssetBundle.Open(ContentFolder.PathOf($"files/{record}/MainFile.bundle"));

    /// <summary>
    /// Copies the loaded body, so each view can be changed or destroyed without touching another.
    /// Advance(0) evaluates the new controller without moving time on.
    /// </summary>
    private static CharacterView NewView()
    {
        var body = Open("UmaBundle/1").LoadAll<SceneObject>()[0].Copy();
        body.GetComponent<Animator>()!.Controller = Resources.Load<AnimatorController>("Animator/CharacterController");
        body.GetComponent<Animator>()!.Advance(0);
        return new CharacterView(3, null, new SpawnedViewData(null, body, 0, 1.6f, 0.5f, ViewType.GeneratedRuntime));
    }

    private void PlayOpeningJaw(float at)
    {
        Face.SetClip(new FaceAnimationClip(new FaceAnimationData(
            [new(0, new() { [BlendShape.JawOpen] = 10 }), new(1, new() { [BlendShape.JawOpen] = 30 })])));
        // The time is set before Play, so the step that follows shows the face at that time and
        // not at the start of the clip.
        _clock.SetElapsed(at);
        Face.Play(_clock);
        _world.Step();
    }

    /// <summary>
    /// Looks the shape up under its full name in the mesh, prefix included, and rounds the weight
    /// so that tests can compare whole numbers.
    /// </summary>
    private int Weight(string shape)
    {
        var face = _character.SkinnedMeshRenderer!;
        return (int)MathF.Round(face.GetBlendShapeWeight(face.Mesh!.FindBlendShape("blendShape1." + shape)));
    }
}
