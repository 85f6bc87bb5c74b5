/*
 * Turns an event into a visible scene: SetupEvent announces the start and has the assets loaded,
 * and when they arrive TryBuildScene puts the scene together. The build first checks that the
 * characters and a set location are there, then sets up voice, characters, effects, captions,
 * camera, daylight and camera filter. Success runs the caller's callback, failure raises
 * EventLoadingFailed instead, and both end in EventLoadingComplete. Between calls it keeps the
 * pending callback and the event built last.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Has the assets of an event loaded, and builds its scene from them.</summary>
internal sealed class EventSetupAlgorithm(
    IAssetManager assetManager, ILevelEditorEventAssetsLoader assetsLoader, EventCameraSetup cameraSetup,
    CharacterSpawnFormationChanger formationChanger, ISpawnFormationProvider formationProvider,
    IVoiceFilterController voiceFilterController, VfxPlacing vfxPlacing, EventChanges changes)
{
    private Action? _onCompleted;

    /// <summary>The event whose scene was built last. What the user has set there since stays, though no record holds it.</summary>
    private Event? _shown;

    public event Action? EventLoadingStarted;

    /// <summary>The scene cannot be built for want of an asset of this kind. <see cref="EventLoadingComplete"/> follows.</summary>
    public event Action<DbModelType>? EventLoadingFailed;

    public event Action? EventLoadingComplete;

    public void SetupEvent(Event eventData, Action? onCompleted, bool refocusCamera)
    {
        EventLoadingStarted?.Invoke();
        _onCompleted = onCompleted;
        assetsLoader.LoadAssets(eventData, unloadAllNotUsedAssets: false, assets =>
        {
            var failure = TryBuildScene(eventData, assets, refocusCamera);
            changes.OnSceneBuilt();
            if (failure is { } failedType) EventLoadingFailed?.Invoke(failedType);
            else Guarded.Run(() => _onCompleted?.Invoke());
            changes.ReportLost();
            EventLoadingComplete?.Invoke();
        });
    }

    /// <summary>
    /// The callback is read only once the scene has been built, so a reset during the load keeps it
    /// from running, while the build and the loading events go on.
    /// </summary>
    public void ResetOnCompletedCallback() => _onCompleted = null;

    private static void ApplyDayAndNight(Event ev, ISetLocationAsset setLocation)
    {
        if (!setLocation.IsDayTimeControlSupported) return;

        var controller = ev.GetSetLocationController()!;
        // A null time or speed is skipped, which leaves the set location with the value it has.
        if (controller.TimeOfDay is { } time) setLocation.DayNightController!.SetTime(time.ToKilo());
        if (controller.TimelapseSpeed is { } speed) setLocation.DayNightController!.SetSpeed(speed.ToKilo());
    }

    private static void ApplyCameraFilter(Event ev, List<IAsset> assets)
    {
        if (ev.GetCameraFilterController() is not { } controller) return;

        var filter = assets.OfType<ICameraFilterVariantAsset>().FirstOrDefault(asset => asset.Id == controller.CameraFilterVariantId);
        // A filter that is not among the loaded assets is passed over without failing the build; a
        // controller without a value gives intensity 1.
        filter?.SetIntensity(controller.CameraFilterValue?.ToHecto() ?? 1);
    }

    /// <returns>The kind of asset that stood in the way, or null when the scene stands.</returns>
    private DbModelType? TryBuildScene(Event ev, List<IAsset> assets, bool refocusCamera)
    {
        var characters = assets.OfType<ICharacterAsset>().ToArray();
        // Both checks come before the scene is touched. With ids 3 and 5 in the event and only 3
        // loaded, 5 is left over and the build ends here.
        if (ev.GetUniqueCharacterIds().Except(characters.Select(character => character.Id)).Any()) return DbModelType.Character;
        if (assets.OfType<ISetLocationAsset>().FirstOrDefault() is not { } setLocation) return DbModelType.SetLocation;

        try
        {
            ApplyVoiceFilter(ev);
            PlaceCharacters(ev, setLocation, characters);
            vfxPlacing.Place(ev);
            Attach(ev, setLocation, [.. assetManager.GetActiveAssets<ICaptionAsset>()]);
            cameraSetup.Setup(ev, setLocation, refocusCamera);
            // Only a change of event resets the day; building the same event again keeps the time
            // the user has set. The reset must precede ApplyDayAndNight, or it would wipe the
            // recorded values.
            if (ev != _shown) setLocation.ResetDay();
            ApplyDayAndNight(ev, setLocation);
            ApplyCameraFilter(ev, assets);
            _shown = ev;
            return null;
        }
        catch (Exception exception)
        {
            // Whatever another user's level holds, those who wait for its scene must hear of the end.
            Log.Exception(exception);
            // Stands for an exception in any of the steps, not just those of the set location.
            // Steps already done are not undone, and _shown still holds the event built before.
            return DbModelType.SetLocation;
        }
    }

    private void ApplyVoiceFilter(Event ev)
    {
        // Falling back to NoVoiceFilter keeps the filter of the event shown before from lasting
        // into one that has none.
        var filter = ev.GetTargetCharacterController()?.GetVoiceFilter() ?? voiceFilterController.NoVoiceFilter;
        if (filter is not null) voiceFilterController.ChangeSilently(filter, null, Log.Error);
    }

    private void PlaceCharacters(Event ev, ISetLocationAsset setLocation, ICharacterAsset[] characters)
    {
        // The default is written into the event itself, so later builds find it there; a formation
        // already chosen is kept.
        ev.CharacterSpawnPositionFormationId ??= formationProvider.GetDefaultSpawnFormationId(ev);
        assetManager.DetachFromOtherSetLocations(setLocation, characters);
        if (ev.AreCharactersOnTheSameSpawnPosition()) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
        else setLocation.PlaceEach(ev, characters);

        foreach (var character in characters) character.ResetHairPosition();
    }

    private void Attach(Event ev, ISetLocationAsset setLocation, IAttachableAsset[] assets)
    {
        if (assets.Length == 0) return;

        assetManager.DetachFromOtherSetLocations(setLocation, assets);
        setLocation.Attach(ev.CurrentCharacterSpawnPosition(), assets);
    }
}
