using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal abstract class EventAssetsProviderBase(IAssetManager assetManager, DbModelType targetType) : IEventAssetsProvider
{
    public DbModelType TargetType => targetType;

    protected IAssetManager AssetManager => assetManager;

    public IAsset[] GetLoadedAssets(Event ev) => [.. assetManager.GetAllLoadedAssets(targetType).Where(asset => Uses(ev, asset.Id))];

    protected abstract bool Uses(Event ev, long id);
}

/// <summary>A character counts only once its body in the event's outfit is ready.</summary>
internal sealed class CharacterAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.Character)
{
    protected override bool Uses(Event ev, long id) =>
        ev.CharacterController.Any(each => each.CharacterId == id && AssetManager.IsCharacterMeshReady(id, each.OutfitId));
}

internal sealed class BodyAnimationAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.BodyAnimation)
{
    protected override bool Uses(Event ev, long id) => ev.GetUniqueBodyAnimationIds().Contains(id);
}

internal sealed class CameraAnimationAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.CameraAnimation)
{
    protected override bool Uses(Event ev, long id) => ev.GetCameraAnimationId() == id;
}

internal sealed class CameraFilterVariantAssetsProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.CameraFilterVariant)
{
    protected override bool Uses(Event ev, long id) => ev.GetCameraFilterController()?.CameraFilterVariantId == id;
}

internal sealed class CaptionAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.Caption)
{
    protected override bool Uses(Event ev, long id) => ev.GetCaption(id) is not null;
}

internal sealed class ExternalTrackAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.ExternalTrack)
{
    protected override bool Uses(Event ev, long id) => ev.GetExternalTrack()?.Id == id;
}

internal sealed class FaceAnimationAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.FaceAnimation)
{
    protected override bool Uses(Event ev, long id) => ev.GetFaceAnimations().Any(face => face.Id == id);
}

internal sealed class PhotoAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.UserPhoto)
{
    protected override bool Uses(Event ev, long id) => ev.GetPhoto()?.Id == id;
}

internal sealed class SetLocationAssetProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.SetLocation)
{
    protected override bool Uses(Event ev, long id) => ev.GetSetLocationController()?.SetLocationId == id;
}

internal sealed class SetLocationBackgroundsAssetProvider(IAssetManager assets)
    : EventAssetsProviderBase(assets, DbModelType.SetLocationBackground)
{
    protected override bool Uses(Event ev, long id) => ev.GetKavomiBackground()?.Id == id;
}

internal sealed class SongAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.Song)
{
    protected override bool Uses(Event ev, long id) => ev.GetSong()?.Id == id;
}

internal sealed class UserSoundAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.UserSound)
{
    protected override bool Uses(Event ev, long id) => ev.GetUserSound()?.Id == id;
}

internal sealed class VfxAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.Vfx)
{
    protected override bool Uses(Event ev, long id) => ev.GetVfx()?.Id == id;
}

internal sealed class VideoAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.VideoClip)
{
    protected override bool Uses(Event ev, long id) => ev.GetVideo()?.Id == id;
}

internal sealed class VoiceTrackAssetsProvider(IAssetManager assets) : EventAssetsProviderBase(assets, DbModelType.VoiceTrack)
{
    protected override bool Uses(Event ev, long id) => ev.GetCharacterFaceVoiceControllers().Any(each => each.VoiceTrack?.Id == id);
}
