/*
 * Holds the loaded scene of a set location and keeps the book on which assets stand at which of
 * its spawn positions. Init must run before the other instance members are used. Attach finds the
 * position, detaches the asset from its former place and has the control for its kind move it; the
 * entry in _attachedAssetsData lives together with two event subscriptions, through which an asset
 * that is destroyed or moved elsewhere drops out. Changes of the time of day go to the position
 * lights and the attached characters. PrepareForUnloading has to send the attached assets away
 * before CleanUp unloads the scene.
 */
using System.Diagnostics;
using Common;
using Engine.CameraRig;
using Engine.Rendering;
using Engine.Windowing;
using Extensions;
using Modules.LevelManaging.Assets.AssetDependencies.AssetSceneMovers;
using Ravura.Models.ClientServer.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Assets;

/// <param name="sceneAssets">The meshes, materials and textures of the scene, which go with it.</param>
public sealed class SetLocationAsset(AssetAttachingControlProvider attachingControls, EngineObject[] sceneAssets)
    : RepresentationAsset<SetLocationFullInfo>, ISetLocationAsset
{
    private const float LIGHT_INTENSITY_CONVERSION_FACTOR = 2;
    private const float SMALLEST_SCALE_CHANGE = 0.001f;

    /// <summary>
    /// Compares by reference because RepresentationAsset calls two assets equal when id and type
    /// match, so two instances showing the same record would otherwise share one entry.
    /// </summary>
    private readonly Dictionary<IAttachableAsset, Attachment> _attachedAssetsData = new(ReferenceEqualityComparer.Instance);
    private SetLocationRoot _setLocationRoot = null!;
    private int _pictureInPictureLayer;
    private float _pictureInPictureRenderScale;

    public override DbModelType AssetType => DbModelType.SetLocation;

    public Scene Scene { get; private set; } = null!;

    public string SceneName => Scene.Name;

    public Camera Camera { get; private set; } = null!;

    public RigBrain RigBrain { get; private set; } = null!;

    public CharacterSpawnPositionBehaviour[] CharacterSpawnPositions { get; private set; } = [];

    public DayNightController2? DayNightController { get; private set; }

    public bool IsDayTimeControlSupported => DayNightController is not null;

    public UserPhotoVideoPlayer? MediaPlayer => _setLocationRoot.PhotoVideoPlayer;

    public PictureInPictureController? PictureInPictureController => _setLocationRoot.PictureInPictureController;

    public Stopwatch StopWatch { get; } = new();

    public int PlaybackTimeMs => (int)StopWatch.ElapsedMilliseconds;

    public float VideoPlaybackTime => (float)(MediaPlayer?.VideoPlayer.Position ?? 0);

    public bool IsVideoSeeking => MediaPlayer is { VideoPlayer.IsSeeking: true };

    /// <summary>Roots with "Inactive" in their name keep their own state.</summary>
    internal static void SetRootsActive(Scene scene, bool value)
    {
        // The roots are copied to an array first, so that a change among them during the switching
        // cannot disturb the loop.
        foreach (var root in scene.Roots.Where(root => !root.Name.Contains("Inactive")).ToArray()) root.SetActive(value);
    }

    /// <exception cref="InvalidDataException">The scene lacks its root or its camera.</exception>
    public void Init(SetLocationFullInfo represent, Scene scene, int pictureInPictureLayerMask, float pictureInPictureRenderScale)
    {
        BasicInit(represent);
        Scene = scene;
        _setLocationRoot = Find<SetLocationRoot>() ?? throw new InvalidDataException("The scene has no SetLocationRoot");
        // Looks only at the roots themselves, not at their children: the camera must sit directly
        // on a root object.
        Camera = scene.Roots.Select(root => root.GetComponent<Camera>()).FirstOrDefault(camera => camera is not null)
            ?? throw new InvalidDataException("The scene has no camera");
        RigBrain = Camera.SceneObject.GetOrAddComponent<RigBrain>();
        StopWatch.Start();

        // The light groups are only patterns, of which each character gets a copy.
        CharacterSpawnPositions = _setLocationRoot.CharacterGuidOwnersParent.GetGuidOwners();
        foreach (var position in CharacterSpawnPositions) position.LightGuidOwnersParent?.SetActive(false);

        DayNightController = Find<DayNightController2>();
        DayNightController?.TimeUpdated += OnTimeOfDayChanged;
        DayNightController?.Speed = 0;
        MediaPlayer?.Init(Camera);
        // Must be stored before the next call, which passes the layer on to the picture-in-picture
        // controller.
        _pictureInPictureLayer = pictureInPictureLayerMask;
        SetPictureInPictureRenderScale(pictureInPictureRenderScale);
    }

    /// <summary>
    /// Turns the id into the model's record; the other overload then looks for the scene's object
    /// with the same Guid. Either of the two can be missing.
    /// </summary>
    public void Attach(long spawnPositionId, params IAttachableAsset[] assets) => Attach(
        RepresentedModel.GetSpawnPosition(spawnPositionId)
        ?? throw new InvalidOperationException($"Spawn point {spawnPositionId} does not exist on set location: {RepresentedModel.Name}"),
        assets);

    public void Attach(CharacterSpawnPositionInfo spawnPosition, params IAttachableAsset[] assets)
    {
        // Checked before the loop, so an unknown position leaves the assets where they are.
        var position = FindPosition(spawnPosition.EngineGuid) ?? throw new InvalidOperationException(
            "You are trying to attach objects to spawn position which does not exist on this setlocation.");
        foreach (var asset in assets)
        {
            // Checked one by one: when a later asset is null, those before it are already
            // attached.
            RefuseNull(asset);
            // An asset that already stands here is skipped entirely: its position is not reset and
            // its lights are not applied again.
            if (_attachedAssetsData.GetValueOrDefault(asset)?.SpawnPosition.EngineGuid == spawnPosition.EngineGuid) continue;

            // Does nothing for an asset without a place. For one that has a place the old entry
            // must go first, since AttachOne adds to the dictionary and a second entry for the
            // same key would throw.
            Detach(asset);
            AttachOne(asset, spawnPosition, position);
        }
    }

    public void Detach(IAttachableAsset asset)
    {
        RefuseNull(asset);
        // Forget unsubscribes before the control moves the asset away, so that move does not come
        // back through OnAssetMovedToScene. An asset not attached here is left untouched.
        if (Forget(asset)) attachingControls.GetControl(asset.AssetType).Detach(asset);
    }

    public void ResetPosition(IAttachableAsset[] attachedAsset) => Array.ForEach(attachedAsset, ResetPosition);

    /// <summary>
    /// Puts the asset back on the place it was attached to; one that is not attached is ignored.
    /// </summary>
    public void ResetPosition(IAttachableAsset attachedAsset)
    {
        if (_attachedAssetsData.TryGetValue(attachedAsset, out var attachment))
            attachingControls.GetControl(attachedAsset.AssetType).ResetPosition(attachedAsset, attachment.SpawnPosition);
    }

    public bool IsAttached(IAttachableAsset asset) => _attachedAssetsData.ContainsKey(asset);

    /// <summary>
    /// Throws InvalidOperationException when no position has this Guid.
    /// </summary>
    public Transform GetCharacterSpawnPositionTransform(Guid guid) =>
        CharacterSpawnPositions.First(position => position.Guid == guid).Transform;

    public void SetPictureInPictureRenderScale(float renderScale)
    {
        // Without a graphics card, nine times the pixels would make a video message take minutes to publish.
        if (GameWindow.Current is { HasSoftwareRenderer: true }) renderScale = MathF.Min(renderScale, 1);
        // The stored scale starts at 0, so the first call gets through for any scale of at least
        // 0.001. After that only a real change initialises the controller again.
        if (MathF.Abs(renderScale - _pictureInPictureRenderScale) < SMALLEST_SCALE_CHANGE) return;

        _pictureInPictureRenderScale = renderScale;
        var full = Constants.VideoRenderingResolution.PORTRAIT_1080;
        // The casts cut off fractions: a side of 1080 at a scale of 0.333 gives 359.64 and becomes
        // 359.
        PictureInPictureController?.Init(new Vector2Int((int)(full.X * renderScale), (int)(full.Y * renderScale)), _pictureInPictureLayer);
    }

    public override void PrepareForUnloading()
    {
        // Whatever still stands in the scene would be unloaded with it, so it is moved out first.
        // The keys are copied because Detach removes entries on the way.
        foreach (var asset in _attachedAssetsData.Keys.ToArray()) Detach(asset);
        Camera.Target = null;
        base.PrepareForUnloading();
    }

    public override void CleanUp()
    {
        World.Current.Scenes.Unload(Scene);
        // The loader lets go of the bundle without its objects, so they stay loaded until they are
        // destroyed here, after the scene that uses them has been told to unload.
        foreach (var sceneAsset in sceneAssets) sceneAsset.Destroy();
    }

    /// <summary>The scene never becomes the active one: whatever the app made meanwhile would be hidden and unloaded with it.</summary>
    protected override void SetModelActive(bool value)
    {
        SetRootsActive(Scene, value);
        if (value) DayNightController?.Run();
    }

    private static void RefuseNull(IAttachableAsset? asset)
    {
        if (asset is null)
            throw new ArgumentNullException(nameof(asset), "Asset attaching/detaching from/to is being failed. Asset must not be null");
    }

    /// <summary>
    /// Inactive objects must be included, because the loader switches the roots off before Init
    /// searches them.
    /// </summary>
    private T? Find<T>() where T : class =>
        Scene.Roots.Select(root => root.GetComponentInChildren<T>(includeInactive: true)).FirstOrDefault(found => found is not null);

    private CharacterSpawnPositionBehaviour? FindPosition(Guid guid) =>
        Array.Find(CharacterSpawnPositions, position => position.Guid == guid);

    private void AttachOne(IAttachableAsset asset, CharacterSpawnPositionInfo spawnPosition, CharacterSpawnPositionBehaviour position)
    {
        // Comes first, so that a kind without a control throws before anything is recorded or
        // subscribed.
        attachingControls.GetControl(asset.AssetType).Attach(asset, spawnPosition, position.Transform);
        // The handler is kept in the entry because Forget needs the same delegate to unsubscribe;
        // a new lambda would not match.
        var attachment = new Attachment(spawnPosition, _ => Forget(asset));
        _attachedAssetsData.Add(asset, attachment);
        asset.Destroyed += attachment.OnDestroyed;
        asset.MovedToScene += OnAssetMovedToScene;

        if (asset is ICaptionAsset caption) caption.SetCamera(Camera);
        // The rest concerns only characters, and only positions that have a light group.
        if (asset is not ICharacterAsset character || position.LightGuidOwnersParent is not { } lights) return;

        LightSettingsInfo[] settings = [.. spawnPosition.LightSettings ?? []];
        // The settings go onto the position's lights before the character is given them as its
        // light source. Missing settings count as an empty list.
        lights.Apply(settings);
        character.ChangeLightSource(lights, settings);
        // OnTimeOfDayChanged reaches only characters attached at that moment, so a newcomer is
        // brought up to the present time here.
        if (DayNightController is { } day) character.UpdateSpawnPositionLightsIntensity(day.Time);
    }

    /// <summary>
    /// Drops the entry and both subscriptions without moving the asset, which suits the event
    /// handlers, where it is already leaving. Returns false when the asset was not attached, so
    /// repeated calls do no harm.
    /// </summary>
    private bool Forget(IAttachableAsset asset)
    {
        if (!_attachedAssetsData.Remove(asset, out var attachment)) return false;

        asset.Destroyed -= attachment.OnDestroyed;
        asset.MovedToScene -= OnAssetMovedToScene;
        return true;
    }

    private void OnAssetMovedToScene(ISceneObject sceneObject, Scene scene)
    {
        // Attaching also moves an asset, but into this scene, and that must not end the
        // attachment. The cast holds because AttachOne subscribes only attachable assets.
        if (scene != Scene) Forget((IAttachableAsset)sceneObject);
    }

    private void OnTimeOfDayChanged(float newTime)
    {
        var midDay = DayNightController!.GetMidDayTime();
        // Smallest at midday and growing with the distance from it on both sides: with a midday of
        // 12 it is (0 + 12) * 2 = 24 at 12, and (6 + 12) * 2 = 36 at both 6 and 18.
        var multiplier = (MathF.Abs(midDay - newTime) + midDay) * LIGHT_INTENSITY_CONVERSION_FACTOR;
        // Goes through the positions of the model, occupied or not, and passes over those that the
        // scene lacks or that have no light group.
        foreach (var record in RepresentedModel.CharacterSpawnPosition)
            FindPosition(record.EngineGuid)?.LightGuidOwnersParent?.SetIntensities(record.LightSettings ?? [], multiplier);
        foreach (var character in _attachedAssetsData.Keys.OfType<ICharacterAsset>()) character.UpdateSpawnPositionLightsIntensity(newTime);
    }

    /// <param name="OnDestroyed">Tied to the asset itself, since ids repeat from kind to kind.</param>
    private sealed record Attachment(CharacterSpawnPositionInfo SpawnPosition, Action<long> OnDestroyed);
}
