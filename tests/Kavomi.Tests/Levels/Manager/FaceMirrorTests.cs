using Engine;
using Models;
using Modules.AssetsManaging;
using Modules.FaceAndVoice.Face.Core;
using Modules.FaceAndVoice.Face.Facade;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Kavomi.Tests.Levels;

/// <summary>Two characters of an event before a scripted user.</summary>
public sealed class FaceMirrorTests : IDisposable
{
    private readonly AppWorld _world = new();
    private readonly StandIn<ICharacterAsset>[] _cast = [CreateCharacter(), CreateCharacter()];
    private readonly FaceMirror _mirror;

    /// <summary>
    /// Read at each query, so a test moves the focus by assigning it and then calls Refresh to have
    /// the mirror look again.
    /// </summary>
    private ICharacterAsset _inFocus;

    public FaceMirrorTests()
    {
        World.Current.Set(new MediaDevices([]));
        var device = new SceneObject("AR camera");
        // The object stays inactive until the component has been added and disabled, so that
        // activating it does not start face tracking; that is left to the session.
        device.SetActive(false);
        var faces = device.AddComponent<ARFaceManager>();
        faces.Enabled = false;
        device.SetActive(true);
        faces.Source = new ScriptedFace();

        _inFocus = _cast[0].Object;
        var events = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => new Event())
            .OnGet(nameof(IEventEditor.TargetCharacterAsset), () => _inFocus).OnGet(nameof(IEventEditor.UseSameFaceFx), () => false);
        // Stands for the AR session: the flag it is given goes straight to the face manager, so
        // faces are tracked only while the mirror asks for it.
        var session = StandIn<IArSessionManager>.Create().On(nameof(IArSessionManager.SetARActive), args =>
        {
            faces.Enabled = (bool)args[0]!;
            return null;
        });
        var assets = StandIn<IAssetManager>.Create();
        _mirror = new FaceMirror(
            new TargetEventScene(events.Object, assets.Object, null!, null!, null!), events.Object, assets.Object, faces, session.Object,
            null!, null!);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void The_face_goes_with_the_focus_and_leaves_when_it_is_switched_off()
    {
        _mirror.SetRecording(true);
        _world.Step(3);
        Assert.Equal([true, false], Mirroring());

        _inFocus = _cast[1].Object;
        _mirror.Refresh();
        _world.Step(3);
        Assert.Equal([false, true], Mirroring());

        _mirror.SetRecording(false);
        // Checked without stepping the world, so switching off has to stop the mirroring within
        // the call itself.
        Assert.Equal([false, false], Mirroring());
    }

    private static StandIn<ICharacterAsset> CreateCharacter()
    {
        var character = StandIn<ICharacterAsset>.Create().OnGet(nameof(ICharacterAsset.SkinnedMeshRenderer), () => null)
            .On(nameof(ICharacterAsset.StartMirroringTrackedUserFace), _ => null)
            .On(nameof(ICharacterAsset.StopMirroringTrackedUserFace), _ => null);
        // Subscribing to and leaving the events of the character is accepted and ignored, whatever
        // their names, so the mirror may listen to them although none is raised.
        foreach (var advice in typeof(ICharacterAsset).GetEvents()) character.OnAdd(advice.Name, _ => null).OnRemove(advice.Name, _ => null);
        return character;
    }

    /// <summary>
    /// The suffix fits both the start and the stop call, so the latest of the two decides. A
    /// character that has had neither gives null, which counts as not mirroring.
    /// </summary>
    private IEnumerable<bool> Mirroring() => _cast.Select(character =>
        character.Calls.FindLast(call => call.EndsWith("MirroringTrackedUserFace", StringComparison.Ordinal))
            == nameof(ICharacterAsset.StartMirroringTrackedUserFace));
}
