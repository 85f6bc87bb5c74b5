/*
 * Picks out of an event the models that each loader has to load. The classes here answer just that
 * question; DefaultLoader asks it for each event of a load, drops nulls, repeats, and models that
 * are loaded or given up, and starts the rest at once. The type arguments decide the remainder:
 * the model type gives the loader its Type, and the args are created with new() and get nothing
 * but DeactivateOnLoad and the cancellation token. A kind that needs more args or another order
 * must override RunAsync, as EventSetLocationLoader does.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace Modules.LevelManaging.Editing;

internal sealed class EventBodyAnimationLoader(IAssetManager assetManager)
    : DefaultLoader<BodyAnimationInfo, BodyAnimationLoadArgs>(assetManager)
{
    /// <summary>
    /// Gives one entry per character controller, so two characters with the same animation yield it
    /// twice. CollectAssetsToLoad removes the repeat, and a null as well.
    /// </summary>
    protected override IEnumerable<BodyAnimationInfo?> ExtractAssetModels(Event ev) =>
        ev.CharacterController.Select(each => each.GetBodyAnimation());
}

internal sealed class EventCameraAnimationLoader(IAssetManager assetManager)
    : DefaultLoader<CameraAnimationFullInfo, CameraAnimLoadArgs>(assetManager)
{
    /// <summary>
    /// Without a camera animation this is a list of one null, not an empty list. OfType in
    /// CollectAssetsToLoad drops the null before IsAssetLoaded could see it, so no check is needed
    /// here.
    /// </summary>
    protected override IEnumerable<CameraAnimationFullInfo?> ExtractAssetModels(Event ev) => [ev.GetCameraAnimation()];
}

internal sealed class EventFaceAnimationLoader(IAssetManager assetManager)
    : DefaultLoader<FaceAnimationFullInfo, FaceAnimationLoadArgs>(assetManager)
{
    protected override IEnumerable<FaceAnimationFullInfo?> ExtractAssetModels(Event ev) => ev.GetFaceAnimations();
}

internal sealed class EventSongLoader(IAssetManager assetManager) : DefaultLoader<SongInfo, SongLoadArgs>(assetManager)
{
    /// <summary>
    /// Songs, user sounds and external tracks are all music of an event, but differ in model and
    /// args type, so each has its own loader.
    /// </summary>
    protected override IEnumerable<SongInfo?> ExtractAssetModels(Event ev) => [ev.GetSong()];
}

internal sealed class EventVfxLoader(IAssetManager assetManager) : DefaultLoader<VfxInfo, VfxLoadArgs>(assetManager)
{
    protected override IEnumerable<VfxInfo?> ExtractAssetModels(Event ev) => [ev.GetVfx()];
}

internal sealed class EventVoiceTrackLoader(IAssetManager assetManager)
    : DefaultLoader<VoiceTrackFullInfo, VoiceTrackLoadArgs>(assetManager)
{
    /// <summary>
    /// ReusedAssetsAlgorithm leaves voice tracks out, so only the filter in CollectAssetsToLoad
    /// keeps a loaded one from being loaded again.
    /// </summary>
    protected override IEnumerable<VoiceTrackFullInfo?> ExtractAssetModels(Event ev) => ev.GetVoiceTracks();
}

internal sealed class EventUserSoundLoader(IAssetManager assetManager) : DefaultLoader<UserSoundFullInfo, UserSoundLoadArgs>(assetManager)
{
    protected override IEnumerable<UserSoundFullInfo?> ExtractAssetModels(Event ev) => [ev.GetUserSound()];
}

internal sealed class EventCameraFilterVariantLoader(IAssetManager assetManager)
    : DefaultLoader<CameraFilterVariantInfo, CameraFilterVariantLoadArgs>(assetManager)
{
    protected override IEnumerable<CameraFilterVariantInfo?> ExtractAssetModels(Event ev) => [ev.GetCameraFilterVariant()];
}

internal sealed class EventVideoClipLoader(IAssetManager assetManager) : DefaultLoader<VideoClipFullInfo, VideoClipLoadArgs>(assetManager)
{
    protected override IEnumerable<VideoClipFullInfo?> ExtractAssetModels(Event ev) => [ev.GetVideo()];
}

internal sealed class EventUserPhotoLoader(IAssetManager assetManager) : DefaultLoader<PhotoFullInfo, PhotoLoadArgs>(assetManager)
{
    protected override IEnumerable<PhotoFullInfo?> ExtractAssetModels(Event ev) => [ev.GetPhoto()];
}

internal sealed class EventCaptionLoader(IAssetManager assetManager) : DefaultLoader<CaptionFullInfo, CaptionLoadArgs>(assetManager)
{
    /// <summary>
    /// SelectMany would throw on a null sequence, so an event without captions must give an empty
    /// one.
    /// </summary>
    protected override IEnumerable<CaptionFullInfo?> ExtractAssetModels(Event ev) => ev.Caption ?? [];
}

internal sealed class EventExternalTrackLoader(IAssetManager assetManager)
    : DefaultLoader<ExternalTrackInfo, ExternalTrackLoadArgs>(assetManager)
{
    protected override IEnumerable<ExternalTrackInfo?> ExtractAssetModels(Event ev) => [ev.GetExternalTrack()];
}

internal sealed class EventSetLocationBackgroundLoader(IAssetManager assetManager)
    : DefaultLoader<SetLocationBackground, SetLocationBackgroundLoadArgs>(assetManager)
{
    protected override IEnumerable<SetLocationBackground?> ExtractAssetModels(Event ev) => [ev.GetSetLocationBackground()];
}
