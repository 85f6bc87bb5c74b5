using System.ComponentModel;
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    // The event takes a choice before it has loaded. These are what the scene still shows, and come back when the load fails.
    private VfxController? _shownVfx;
    private CameraFilterController? _shownFilter;

    public void Change<T>(
        T? next, Action<IAsset?>? onCompleted = null, Action? onCancelled = null, bool unloadPrevious = true, long subAssetId = -1)
        where T : class, IEntity
    {
        switch (next.GetModelType())
        {
            case DbModelType.CameraAnimation:
                cameraAnimationChanger.Unload(Target.GetCameraAnimation());
                cameraAnimationChanger.Run(As<CameraAnimationFullInfo>(next), onCompleted);
                break;
            case DbModelType.CameraAnimationTemplate:
                cameraTemplateChanger.Run(As<CameraAnimationTemplate>(next), onCompleted);
                break;
            case DbModelType.Song or DbModelType.UserSound or DbModelType.ExternalTrack:
                ChangeAudio(next as IPlayableMusic, onCompleted);
                break;
            case DbModelType.Vfx:
                ChangeVfx(As<VfxInfo>(next), onCompleted);
                break;
            case DbModelType.VoiceFilter:
                ChangeVoiceFilter(As<VoiceFilterFullInfo>(next), onCompleted);
                break;
            case var type:
                throw Refuse(type);
        }
    }

    public void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationText)
    {
        cameraAnimationChanger.Unload(Target.GetCameraAnimation());
        cameraAnimationChanger.Run(next, animationText);
    }

    public void ChangeCameraFilter(CameraFilterInfo? cameraFilter, long variantId, Action<IAsset?>? onCompleted = null)
    {
        var ev = Target;
        if (!cameraFilterChanger.IsLoading) _shownFilter = ev.GetCameraFilterController()?.Clone();
        if (cameraFilter is null) ev.RemoveCameraFilter();
        else ev.SetCameraFilter(cameraFilter, variantId);
        cameraFilterChanger.Run(cameraFilter, variantId, onCompleted, onFailed: () => ev.SetCameraFilterController(_shownFilter));
    }

    public void RemoveCameraFilter(Action? onRemoved = null) => ChangeCameraFilter(null, -1, _ => onRemoved?.Invoke());

    public void SetFilterValue(float value)
    {
        if (Target.GetCameraFilterController() is not { } controller) return;

        controller.CameraFilterValue = value.ToHecto();
        assetManager.GetActiveAssets<ICameraFilterVariantAsset>().FirstOrDefault()?.SetIntensity(value);
    }

    private static TRecord As<TRecord>(IEntity? next) where TRecord : class =>
        next as TRecord ?? throw new ArgumentNullException(nameof(next));

    private static Exception Refuse(DbModelType type) => type switch
    {
        DbModelType.BodyAnimation => new InvalidOperationException(UseInstead("body animation", nameof(ChangeBodyAnimation))),
        DbModelType.CharacterSpawnPosition =>
            new InvalidOperationException(UseInstead("spawn position", nameof(ChangeCharacterSpawnPosition))),
        DbModelType.SetLocation => new InvalidOperationException(UseInstead("set location", nameof(ChangeSetLocation))),
        DbModelType.SpawnFormation => new InvalidOperationException(UseInstead("spawn formation", nameof(ApplyCharacterSpawnFormation))),
        DbModelType.Outfit => new InvalidEnumArgumentException(UseInstead("outfit", nameof(ChangeOutfit))),
        DbModelType.CameraFilter or DbModelType.CameraFilterVariant =>
            new InvalidOperationException(UseInstead("camera filter", nameof(ChangeCameraFilter))),
        _ => new ArgumentOutOfRangeException(nameof(type)),
    };

    private static string UseInstead(string kind, string method) =>
        $"Generic method is obsolete and does not support changing {kind}. Please use {method} instead";

    private void ChangeVfx(VfxInfo nextVfx, Action<IAsset?>? onCompleted)
    {
        var (ev, controller) = (Target, new VfxController());
        if (!vfxChanger.IsLoading || !ev.HasVfx()) _shownVfx = ev.GetVfxController();
        controller.SetVfx(nextVfx);
        ev.SetVfxController(controller);
        var character = GetCharacterAsset(LastNonGroupTargetCharacterSequenceNumber);
        vfxChanger.Run(nextVfx, ev.CurrentCharacterSpawnPosition(), character, onCompleted, onFailed: () =>
        {
            if (ev.GetVfxController() == controller) ev.SetVfxController(_shownVfx);
        });
    }

    /// <summary>The caller keeps the event's music controller.</summary>
    private void ChangeAudio(IPlayableMusic? nextSong, Action<IAsset?>? onCompleted)
    {
        var previous = assetManager.GetActiveAssets<IAudioAsset>().FirstOrDefault();
        if (ReferenceEquals(nextSong, previous?.Entity))
        {
            onCompleted?.Invoke(previous);
            return;
        }

        var volume = Target.GetMusicController()?.LevelSoundVolume.ToHecto() ?? 1;
        audioChanger.Run(As<IPlayableMusic>(nextSong), previous, volume, onCompleted);
    }

    private void ChangeVoiceFilter(VoiceFilterFullInfo voiceFilter, Action<IAsset?>? onCompleted)
    {
        voiceFilterController.Change(voiceFilter, () => onCompleted?.Invoke(null), Log.Error);
        foreach (var controller in Target.CharacterController) controller.SetVoiceFilter(voiceFilter);
    }
}
