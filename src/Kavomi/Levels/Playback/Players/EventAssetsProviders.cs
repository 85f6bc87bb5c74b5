/*
 * Answers, for one kind of asset at a time, which of the loaded assets an event uses. The base
 * class goes through the loaded assets of its type and keeps those whose id passes the test handed
 * over by the subclass. Nothing is loaded here, so an asset that the event needs but that is not
 * in memory is simply missing from the result.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>
/// The test receives the event and the id of one loaded asset. It need not check the type, because
/// only assets of the target type reach it.
/// </summary>
internal abstract class EventAssetsProviderBase(IAssetManager assetManager, DbModelType targetType, Func<Event, long, bool> uses)
    : IEventAssetsProvider
{
    public DbModelType TargetType => targetType;

    /// <summary>
    /// Builds a new array on each call, empty when nothing matches. The test runs once for each
    /// loaded asset of the type, so whatever it looks up in the event is looked up again each time.
    /// </summary>
    public IAsset[] GetLoadedAssets(Event ev) => [.. assetManager.GetAllLoadedAssets(targetType).Where(asset => uses(ev, asset.Id))];
}

/// <summary>A character counts only once its body in the event's outfit is ready.</summary>
internal sealed class CharacterAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(
    assets, DbModelType.Character,
    (ev, id) => ev.CharacterController.Any(each => each.CharacterId == id && assets.IsCharacterMeshReady(id, each.OutfitId)));

internal sealed class BodyAnimationAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.BodyAnimation, (ev, id) => ev.GetUniqueBodyAnimationIds().Contains(id));

internal sealed class CameraAnimationAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.CameraAnimation, (ev, id) => ev.GetCameraAnimationId() == id);

/// <summary>
/// Without a filter controller the left side is null, which equals no id, so the result is empty.
/// The other tests written with a question mark rely on the same rule.
/// </summary>
internal sealed class CameraFilterVariantAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(
    assets, DbModelType.CameraFilterVariant,
    (ev, id) => ev.GetCameraFilterController()?.CameraFilterVariantId == id);

/// <summary>
/// Asks the event for this very id instead of comparing with a single one, so several captions of
/// one event can all pass.
/// </summary>
internal sealed class CaptionAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.Caption, (ev, id) => ev.GetCaption(id) is not null);

internal sealed class ExternalTrackAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.ExternalTrack, (ev, id) => ev.GetExternalTrack()?.Id == id);

internal sealed class FaceAnimationAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.FaceAnimation, (ev, id) => ev.GetFaceAnimations().Any(face => face.Id == id));

internal sealed class PhotoAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.UserPhoto, (ev, id) => ev.GetPhoto()?.Id == id);

internal sealed class SetLocationAssetProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.SetLocation, (ev, id) => ev.GetSetLocationController()?.SetLocationId == id);

internal sealed class SetLocationBackgroundsAssetProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.SetLocationBackground, (ev, id) => ev.GetKavomiBackground()?.Id == id);

internal sealed class SongAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.Song, (ev, id) => ev.GetSong()?.Id == id);

internal sealed class UserSoundAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.UserSound, (ev, id) => ev.GetUserSound()?.Id == id);

internal sealed class VfxAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.Vfx, (ev, id) => ev.GetVfx()?.Id == id);

internal sealed class VideoAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.VideoClip, (ev, id) => ev.GetVideo()?.Id == id);

/// <summary>
/// Goes through all face and voice controllers, since any of them may carry the track; one without
/// a voice gives null and does not match.
/// </summary>
internal sealed class VoiceTrackAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(
    assets, DbModelType.VoiceTrack,
    (ev, id) => ev.GetCharacterFaceVoiceControllers().Any(each => each.VoiceTrack?.Id == id));
