/*
 * Routes each change of the target event's surroundings to the changer for its kind, then
 * refreshes the scene and tells the caller. Change takes several kinds of record by their model
 * type and refuses those that have a method of their own. Changers that report failure or a
 * dropped change end the call silently, without callback or event. Captions and the filter
 * strength have no changer: they are written to the event's model here and then shown through the
 * loaded assets.
 */
using System.ComponentModel;
using Extensions;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Changes what the target event shows around its cast: place, background, effect, filters, camera move and captions.</summary>
internal sealed class EventSurroundings(
    TargetEventScene scene, IAssetManager assetManager, SetLocationChangingAlgorithm setLocationChanger,
    SetLocationBackgroundChanger backgroundChanger, VfxChanger vfxChanger, CameraFilterVariantChanger cameraFilterChanger,
    CameraAnimationChanger cameraAnimationChanger, CameraAnimationTemplateChanger cameraTemplateChanger, AudioChanger audioChanger,
    IVoiceFilterController voiceFilterController)
{
    public event Action<ISetLocationAsset>? SetLocationChanged;

    public event Action? PhotoChanged;

    /// <summary>Changes the camera animation or its template, the music, the effect or the voice filter.</summary>
    /// <param name="next">The record that was chosen.</param>
    /// <param name="onCompleted">Not called when the change has failed, or was dropped for a newer one.</param>
    public void Change<T>(T? next, Action<IAsset?>? onCompleted) where T : class, IEntity
    {
        // The model type picks the changer, and As then casts the record to the type that this
        // changer takes.
        switch (next.GetModelType())
        {
            case DbModelType.CameraAnimation:
                cameraAnimationChanger.Run(As<CameraAnimationFullInfo>(next), OnChanged);
                break;
            case DbModelType.CameraAnimationTemplate:
                cameraTemplateChanger.Run(As<CameraAnimationTemplate>(next), OnChanged);
                break;
            case DbModelType.Song or DbModelType.UserSound or DbModelType.ExternalTrack:
                ChangeMusic(As<IPlayableMusic>(next), OnChanged);
                break;
            case DbModelType.Vfx:
                ChangeVfx(As<VfxInfo>(next), OnChanged);
                break;
            case DbModelType.VoiceFilter:
                ChangeVoiceFilter(As<VoiceFilterFullInfo>(next), OnChanged);
                break;
            case var type:
                throw Refuse(type);
        }

        void OnChanged(IAsset? asset)
        {
            // The scene is refreshed first, so that the caller's callback finds it up to date.
            scene.Refresh(next.GetModelType());
            onCompleted?.Invoke(asset);
        }
    }

    public async void ChangeSetLocation(
        SetLocationFullInfo setLocation, long? spawnPositionId, bool allowChangingAnimations,
        Action<ISetLocationAsset, DbModelType[]>? onCompleted)
    {
        var (asset, alsoChanged) = await setLocationChanger.Run(setLocation, spawnPositionId, allowChangingAnimations);
        // No asset means that the place was not changed, so neither the callback nor the event
        // follows.
        if (asset is null) return;

        // Unlike in Change, the caller is told before the refresh; SetLocationChanged comes last,
        // when both are done. The refresh also covers the kinds that had to change along with the
        // place.
        onCompleted?.Invoke(asset, alsoChanged);
        scene.Refresh([DbModelType.SetLocation, .. alsoChanged]);
        SetLocationChanged?.Invoke(asset);
    }

    public async void ShowBackground(PhotoFullInfo photo)
    {
        if (!await backgroundChanger.Show(photo)) return;

        // Of the three kinds of background, only a photo also raises PhotoChanged.
        scene.Refresh(DbModelType.UserPhoto);
        PhotoChanged?.Invoke();
    }

    public async void ShowBackground(SetLocationBackground background)
    {
        if (await backgroundChanger.Show(background)) scene.Refresh(DbModelType.SetLocationBackground);
    }

    /// <summary>
    /// For a video clip no refresh follows here; the call only passes it on.
    /// </summary>
    public void ShowBackground(VideoClipFullInfo videoClip) => backgroundChanger.Show(videoClip);

    public void ResetBackground() => backgroundChanger.Reset();

    public void RemoveVfx() => vfxChanger.Remove();

    public void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationText) =>
        cameraAnimationChanger.Run(next, animationText);

    public async void ChangeCameraFilter(CameraFilterInfo filter, long variantId, Action<IAsset?>? onCompleted)
    {
        // The filter asset is looked up after the change has gone through, so the callback gets
        // the active one, or null if there is none.
        if (await cameraFilterChanger.Run(filter, variantId)) onCompleted?.Invoke(FindCameraFilter());
    }

    public async void RemoveCameraFilter(Action? onRemoved)
    {
        if (await cameraFilterChanger.Remove()) onRemoved?.Invoke();
    }

    public void SetCameraFilterStrength(float value)
    {
        // Without a filter on the event there is no strength to store, and the call does nothing.
        if (scene.Event.GetCameraFilterController() is not { } controller) return;

        // The event stores the converted value while the loaded asset takes the value as given.
        // Both have to be set, or the picture and the model would differ.
        controller.CameraFilterValue = value.ToHecto();
        FindCameraFilter()?.SetIntensity(value);
    }

    public void AddCaption(CaptionFullInfo caption)
    {
        var owner = scene.Event;
        // The caption belongs to the event at once, before its asset has loaded, so it can be
        // removed or edited meanwhile.
        owner.Caption.Add(caption);
        assetManager.Load(caption, asset =>
        {
            // While the asset was loading, the user may have moved to another event or removed the
            // caption. Attaching it then would show a caption that the target event doesn't have.
            if (owner != scene.Event || !owner.Caption.Contains(caption)) return;

            scene.SetLocation?.Attach(owner.CharacterSpawnPositionId, (ICaptionAsset)asset);
            scene.Refresh(DbModelType.Caption);
        });
    }

    public void RemoveCaption(long captionId)
    {
        // A missing caption list and an unknown id both end here without a refresh.
        if (scene.Event.Caption?.FirstOrDefault(caption => caption.Id == captionId) is not { } removed) return;

        scene.Event.Caption.Remove(removed);
        scene.Refresh(DbModelType.Caption);
    }

    public void RefreshCaption(CaptionFullInfo caption) => scene.FindLoaded<ICaptionAsset>(caption.Id)?.ForceRefresh();

    /// <summary>
    /// Throws for null as well as for a record of another type, so a changer never gets null from
    /// Change.
    /// </summary>
    private static TRecord As<TRecord>(IEntity? next) where TRecord : class =>
        next as TRecord ?? throw new ArgumentNullException(nameof(next));

    /// <summary>
    /// Returns the exception and leaves the throwing to the caller. Outfit gives an argument
    /// exception while the other redirected kinds give InvalidOperationException, so one catch for
    /// the latter misses it.
    /// </summary>
    private static Exception Refuse(DbModelType type) => type switch
    {
        DbModelType.BodyAnimation => new InvalidOperationException(UseInstead("body animation", nameof(ILevelEditor.ChangeBodyAnimation))),
        DbModelType.CharacterSpawnPosition =>
            new InvalidOperationException(UseInstead("spawn position", nameof(ILevelEditor.ChangeCharacterSpawnPosition))),
        DbModelType.SetLocation => new InvalidOperationException(UseInstead("set location", nameof(ILevelEditor.ChangeSetLocation))),
        DbModelType.SpawnFormation =>
            new InvalidOperationException(UseInstead("spawn formation", nameof(IEventEditor.ApplyCharacterSpawnFormation))),
        DbModelType.Outfit => new InvalidEnumArgumentException(UseInstead("outfit", nameof(ILevelCharactersManager.ChangeOutfit))),
        DbModelType.CameraFilter or DbModelType.CameraFilterVariant =>
            new InvalidOperationException(UseInstead("camera filter", nameof(ILevelEditor.ChangeCameraFilter))),
        _ => new ArgumentOutOfRangeException(nameof(type)),
    };

    private static string UseInstead(string kind, string method) =>
        $"Generic method is obsolete and does not support changing {kind}. Please use {method} instead";

    private async void ChangeMusic(IPlayableMusic music, Action<IAsset?> onChanged)
    {
        // The pattern tests only the success flag; the asset is passed on even when it is null.
        // The second argument of the changer is an empty callback, because the awaited result is
        // used instead.
        if (await audioChanger.Run(music, _ => { }) is (true, var asset)) onChanged(asset);
    }

    private async void ChangeVfx(VfxInfo vfx, Action<IAsset?> onChanged)
    {
        // The changer returns only whether it succeeded, so the effect is taken from the active
        // assets afterwards.
        if (await vfxChanger.Run(vfx)) onChanged(assetManager.GetActiveAssets<IVfxAsset>().FirstOrDefault());
    }

    private void ChangeVoiceFilter(VoiceFilterFullInfo voiceFilter, Action<IAsset?> onChanged)
    {
        // There is no asset to hand over for a voice filter, so the caller's callback gets null.
        // An error goes to the log and doesn't reach the caller.
        voiceFilterController.Change(voiceFilter, () => onChanged(null), Log.Error);
        foreach (var controller in scene.Event.CharacterController) controller.SetVoiceFilter(voiceFilter);
    }

    private ICameraFilterVariantAsset? FindCameraFilter() => assetManager.GetActiveAssets<ICameraFilterVariantAsset>().FirstOrDefault();
}
