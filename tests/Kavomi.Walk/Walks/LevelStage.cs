/*
 * Plays level events through the editing services while the user's current page is switched off,
 * and checks the scene that results. The constructor prepares the camera services from the start
 * metadata. After that, Open fetches a level, Play loads an event and returns once it has loaded,
 * and the Expect and Has methods examine the assets active at that moment, so they have to follow
 * the Play of the same event. The services are looked up through User at each use, and each
 * completed load points the set location's camera at Screen.
 */
using System.Numerics;
using Common.ModelsMapping;
using Engine.Rendering;
using Extensions;
using Kavomi.Stage;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.Assets;
using static Kavomi.Walk.Walk;

namespace Kavomi.Walk;

/// <summary>The level scene without an editor page around it, and what must hold for an event that it shows.</summary>
internal sealed class LevelStage
{
    /// <summary>
    /// Size in pixels of the saved pictures. Screen takes a quarter of each side, 90 by 160, so it
    /// has a sixteenth of their pixels.
    /// </summary>
    private const int WIDTH = 360, HEIGHT = 640;

    private readonly string _pictures;

    /// <summary>
    /// Needs a user whose start metadata has arrived and who has a current page. The pack must hold
    /// at least one camera template, because the first one's id is handed over with the list.
    /// </summary>
    public LevelStage(User user, string walkName)
    {
        (User, _pictures) = (user, PicturesOf(walkName));
        var pack = user.Get<IMetadataProvider>().MetadataStartPack!;
        var templates = pack.CameraCategories.SelectMany(category => category.CameraAnimationTemplates).ToArray();
        user.Get<CameraSettingProvider>().Initialize(pack.SpawnPositionSpaceSizes);
        user.Get<ICameraTemplatesManager>().SetupCameraAnimationTemplates(templates, templates[0].Id);
        user.Get<ICameraSystem>().Initialize();
        user.Get<ICameraSystem>().SetFocusPointAdjustmentCurve(
            user.Get<ICameraFocusAnimationCurveProvider>().GetAnimationCurve(StageSet.RACE_ID));
        user.Pages!.CurrentPage!.SceneObject.SetActive(false);

        // Without a page the camera would draw the whole window.
        Editor.EventLoadingComplete += () => SetLocation?.Camera.Target = Screen;
    }

    public User User { get; }

    public RenderTexture Screen { get; } = new(WIDTH / 4, HEIGHT / 4);

    public IEventEditor Editor => User.Get<IEventEditor>();

    public IPreviewManager Previews => User.Get<IPreviewManager>();

    public IAssetManager Assets => User.Get<IAssetManager>();

    public IRavura Server => User.Get<IRavura>();

    public ISetLocationAsset? SetLocation => Assets.GetActiveAssets<ISetLocationAsset>().FirstOrDefault();

    public static void StepBy(double seconds) => World.Current.Clock.Source = new FixedTimeSource(seconds);

    /// <summary>
    /// Set location and bundle get the same new id, and the bundle lists no files, so there is
    /// nothing to fetch for it.
    /// </summary>
    public static SetLocationFullInfo WithoutFile(SetLocationFullInfo original, long id)
    {
        var setLocation = original.Clone();
        (setLocation.Id, setLocation.SetLocationBundle.Id, setLocation.SetLocationBundle.Files) = (id, id, []);
        return setLocation;
    }

    /// <summary>
    /// A refused request ends at the Expect with the server's message, before its model would reach
    /// the mapper.
    /// </summary>
    public Level Open(long levelId)
    {
        var result = User.Await(Server.GetLevel(levelId));
        Expect(result.IsSuccess, $"level {levelId}: {result.ErrorMessage}");
        return User.Get<IMapper>().Map(result.Model);
    }

    /// <summary>
    /// Returns when the event has loaded, not when it has finished playing. A caller who needs the
    /// end must pass onPlayed and wait for it himself.
    /// </summary>
    public void Play(Event ev, PlayMode mode, Action? onPlayed = null)
    {
        var isLoaded = false;
        Previews.PlayEvent(mode, ev, PreviewCleanMode.KeepAll, () => isLoaded = true, onPlayed);
        User.WaitUntil(() => isLoaded, $"event {ev.Id} in {mode}");
    }

    public ICharacterAsset Character(CharacterController controller) =>
        Assets.GetActiveAssetOfType<ICharacterAsset>(controller.CharacterId)!;

    /// <summary>The scene is that of the event and of no other, and nobody stands in somebody else.</summary>
    public void ExpectSceneOf(Event ev)
    {
        // Ids sorts but keeps repeats, so a second active set location fails here just as a wrong
        // one does.
        Expect(Ids<ISetLocationAsset>().SequenceEqual([ev.GetSetLocationId()]), $"only the set location of event {ev.Id}");
        var (cast, seen) = (string.Join(' ', ev.GetUniqueCharacterIds().Order()), string.Join(' ', Ids<ICharacterAsset>()));
        Expect(seen == cast, $"the characters {cast} of event {ev.Id}, not {seen}");
        // Controllers whose effect has no files are left out, so an event with nothing but those
        // must show no active effect.
        var effects = ev.VfxController.Where(controller => controller.Vfx.Files.Count > 0).Select(controller => controller.VfxId);
        Expect(Ids<IVfxAsset>().SequenceEqual(effects), $"the effect of event {ev.Id}");
        foreach (var controller in ev.CharacterController)
        {
            var character = Character(controller);
            Expect(character.OutfitId == controller.OutfitId, $"character {character.Id} in its outfit");
            Expect(SetLocation!.IsAttached(character), $"character {character.Id} in the set location");
        }

        // Positions are compared exactly: two characters at the same point fail, two that are
        // slightly apart pass.
        var positions = ev.CharacterController.Select(controller => Character(controller).SceneObject.Transform.Position).ToArray();
        Expect(positions.Distinct().Count() == positions.Length, $"that the characters of event {ev.Id} stand apart");
    }

    /// <summary>
    /// One point of one character is enough. Its viewport X and Y must lie between 0 and 1 and its
    /// Z above 0, so (0.5, 0.5, 2) counts while (0.5, 0.5, -2) and (1.2, 0.5, 2) don't.
    /// </summary>
    public void ExpectSomebodyInPicture(Event ev)
    {
        var isSeen = ev.CharacterController.Select(Character)
            .SelectMany(character => new[] { character.HeadBoneSceneObject!, character.SceneObject })
            .Select(part => SetLocation!.Camera.WorldToViewport(part.Transform.Position))
            .Any(point => point is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 });
        Expect(isSeen, $"a head or feet in the picture of event {ev.Id}");
    }

    /// <summary>
    /// Goes by the blink weight of the left eye, which counts as closed above 30. Characters
    /// without a lively face or its renderer drop out at OfType, so they never make the result
    /// true.
    /// </summary>
    public bool HasClosedEyes(Event ev) => ev.CharacterController
        .Select(controller => Character(controller).SceneObject.GetComponentInChildren<LivelyFace>()?.GetComponent<SkinnedMeshRenderer>())
        .OfType<SkinnedMeshRenderer>()
        .Any(face => face.GetBlendShapeWeight(face.Mesh!.FindBlendShape("blendShape1.eyeBlinkLeft")) > 30);

    /// <summary>Plaits that swing over mouth or chin look like a beard in a still.</summary>
    public bool HasHairOnFace(Event ev) => ev.CharacterController
        .Select(controller => Character(controller).SceneObject.GetComponentInChildren<Figure>()!)
        .Any(figure => figure.Worn.Values.Select(garment => garment.Swing).OfType<SceneObject>()
            .SelectMany(hair => hair.GetComponentsInChildren<Transform>())
            .SelectMany(bone => new[] { bone.Position, bone.TransformPoint(new Vector3(0, -0.12f, 0)) })
            .Select(figure.Transform.FindDeep("Head")!.InverseTransformPoint)
            .Any(place => place is { X: > -0.11f and < 0.11f, Y: > -0.06f and < 0.18f, Z: > 0.06f }));

    /// <summary>
    /// Draws with the set location's camera at full size instead of copying the small Screen. An
    /// event must be loaded, and a picture of the same name is overwritten.
    /// </summary>
    public void TakePicture(string name) =>
        File.WriteAllBytes(Path.Combine(_pictures, name + ".png"), SetLocation!.Camera.TakePicture(WIDTH, HEIGHT).EncodePng());

    /// <summary>
    /// Sorted, so that comparisons don't depend on the order in which assets became active.
    /// </summary>
    private IEnumerable<long> Ids<T>() where T : IAsset => Assets.GetActiveAssets<T>().Select(asset => asset.Id).Order();
}
