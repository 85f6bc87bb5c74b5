using Extensions;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    private static readonly DbModelType[] BACKGROUND_TYPES =
        [DbModelType.UserPhoto, DbModelType.VideoClip, DbModelType.SetLocationBackground];

    private IEntity? _latestBackground;

    private UserPhotoVideoPlayer? MediaWall => FindSetLocationAsset()?.MediaPlayer;

    public void ApplySetLocationBackground(PhotoFullInfo photo, Action? onApplied = null)
    {
        BeginBackgroundChange(photo);
        Target.SetPhoto(photo);
        ShowPicture(photo, () => Target.GetPhoto(), onApplied);
    }

    public void ApplySetLocationBackground(SetLocationBackground background, Action? onApplied = null)
    {
        BeginBackgroundChange(background);
        Target.SetKavomiBackground(background);
        ShowPicture(background, () => Target.GetKavomiBackground(), onApplied);
    }

    public void ApplySetLocationBackground(VideoClipFullInfo videoClip)
    {
        var path = videoClip.Files?.FirstOrDefault()?.FilePath;
        if (string.IsNullOrEmpty(path)) path = assetManager.GetActiveAssetOfType<IVideoClipAsset>(videoClip.Id)?.FilePath;

        BeginBackgroundChange(videoClip);
        Target.SetVideo(videoClip);

        // A recorded event still has the cues of the video before.
        var controller = Target.GetSetLocationController()!;
        (controller.VideoActivationCue, controller.VideoEndCue) = (0, Target.Length);
        if (File.Exists(path)) MediaWall?.PlayVideo(path, 0);
        else Log.Error($"Failed applying set location background. Reason: video {videoClip.Id} does not exist at {path}");
        OnAssetUpdated(DbModelType.VideoClip);
    }

    public void ResetSetLocationBackground()
    {
        Target.ResetSetLocationAttachedMedia();
        if (Target.GetSetLocation() is { AllowPhoto: true } or { AllowVideo: true }) MediaWall?.PlayDefaultVideo();
    }

    private void BeginBackgroundChange(IEntity background)
    {
        _latestBackground = background;
        foreach (var type in BACKGROUND_TYPES) assetManager.UnloadAll(type);
        OnAssetStartedUpdating(background.GetModelType(), background.Id);
        Target.ResetSetLocationAttachedMedia();
    }

    private async void ShowPicture<T>(T picture, Func<T?> heldByEvent, Action? onApplied) where T : class, IEntity
    {
        var (asset, error) = await assetManager.LoadAsync(picture);
        if (_latestBackground != picture) return;

        if (asset is not ITextureAsset<T> loaded)
        {
            if (error is not null) Log.Warning(error);
            OnAssetUpdatingFailed(picture.GetModelType());
            return;
        }

        if (picture.Compare(heldByEvent()))
        {
            if (loaded.Texture is { } texture) MediaWall?.ShowTexture(texture);
            onApplied?.Invoke();
        }

        OnAssetUpdated(picture.GetModelType());
    }
}
