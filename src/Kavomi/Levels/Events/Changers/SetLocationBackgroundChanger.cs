/*
 * Puts a photo, a background or a video on the wall of the target event's set location, one at a
 * time. Each Show gets its picture or file ready within a change, and only then unloads the former
 * media, clears their record, writes the new one and hands it to the media player. Reset drops
 * pending changes of these kinds and goes back to the default video.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>Changes what the media wall of a set location shows.</summary>
internal sealed class SetLocationBackgroundChanger(EventChanges changes, IAssetManager assetManager, EventAssetsProvider eventAssets)
{
    /// <summary>
    /// The kinds that share the wall: showing one unloads the others, and Reset drops changes of
    /// each.
    /// </summary>
    private static readonly DbModelType[] TYPES = [DbModelType.UserPhoto, DbModelType.VideoClip, DbModelType.SetLocationBackground];

    public Task<bool> Show(PhotoFullInfo photo) => ShowPicture(photo, new PhotoLoadArgs(), ev => ev.SetPhoto(photo));

    public Task<bool> Show(SetLocationBackground background) =>
        ShowPicture(background, new SetLocationBackgroundLoadArgs(), ev => ev.SetKavomiBackground(background));

    public Task<bool> Show(VideoClipFullInfo video)
    {
        var ev = changes.Target!;
        return changes.Run(DbModelType.VideoClip, video.Id, FindFile, path =>
        {
            // Checked before anything is replaced, so a file that vanished after FindFile leaves
            // the former media and their record untouched.
            if (!File.Exists(path)) throw new FileNotFoundException($"The file of video {video.Id} is gone.", path);

            // Playing needs only the path, so no asset is spared, not even a clip that FindFile
            // has just loaded.
            Replace(ev, shown: null);
            ev.SetVideo(video);

            // A recorded event still has the cues of the video before.
            var controller = ev.GetSetLocationController()!;
            (controller.VideoActivationCue, controller.VideoEndCue) = (0, ev.Length);
            // Without a loaded set location or a player, the record is still written and nothing
            // plays.
            eventAssets.GetSetLocation(ev)?.MediaPlayer?.PlayVideo(path, 0);
        });

        // A video that was saved meanwhile is no longer known by its file on this device.
        async Task<string> FindFile(EventChange change) => video.Files?.FirstOrDefault()?.FilePath is { Length: > 0 } path && File.Exists(path)
            ? path : ((IVideoClipAsset)await change.Load(video, new VideoClipLoadArgs())).FilePath;
    }

    public void Reset()
    {
        var ev = changes.Target!;
        foreach (var type in TYPES) changes.Drop(type);
        ev.ResetSetLocationAttachedMedia();
        // One of the two permissions is enough for the default video.
        if (ev.GetSetLocation() is { AllowPhoto: true } or { AllowVideo: true })
            eventAssets.GetSetLocation(ev)?.MediaPlayer?.PlayDefaultVideo();
    }

    private Task<bool> ShowPicture<TPicture, TArgs>(TPicture picture, TArgs args, Action<Event> writeRecord)
        where TPicture : class, IEntity where TArgs : LoadAssetArgs<TPicture>, new()
    {
        var ev = changes.Target!;
        return changes.Run(picture.GetModelType(), picture.Id, change => change.Load(picture, args), asset =>
        {
            // Must come before writeRecord, because it clears the event's attached media and would
            // wipe the new entry.
            Replace(ev, asset);
            writeRecord(ev);
            asset.SetActive(true);
            eventAssets.GetSetLocation(ev)?.MediaPlayer?.ShowTexture(((ITextureAsset<TPicture>)asset).Texture);
        });
    }

    private void Replace(Event ev, IAsset? shown)
    {
        foreach (var type in TYPES) assetManager.UnloadAll(type, shown is null ? [] : [shown]);
        ev.ResetSetLocationAttachedMedia();
    }
}
