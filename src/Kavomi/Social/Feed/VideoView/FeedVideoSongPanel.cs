/*
 * Answers a tap on the song line by asking a loader for the sounds of the shown video and reacting
 * to how many come back. The base class leads the tap to MoveNext, and Show then picks a message,
 * a page or a popup. The loader is made in OnInitialized and disposed in BeforeCleanUp, so each
 * one serves a single binding of the panel.
 */
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>The song line of the feed. A tap leads to the videos of its sound, or lets the user choose among several.</summary>
public sealed class FeedVideoSongPanel : VideoSongPanel
{
    [Inject] private IMusicRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;

    private UsedVideoSoundsLoader? _videoSoundsLoader;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _videoSoundsLoader = new UsedVideoSoundsLoader(_ravura, ContextData!);
    }

    protected override void BeforeCleanUp()
    {
        base.BeforeCleanUp();
        _videoSoundsLoader?.Dispose();
        _videoSoundsLoader = null;
    }

    protected override async Task MoveNext()
    {
        if (_videoSoundsLoader is not { } loader) return;

        var sounds = await loader.GetVideoSoundsAsync();
        // During the wait the panel may have been cleaned up or bound to another video. The field
        // then holds null or another loader, and the late answer is dropped instead of leading
        // away from the wrong video.
        if (loader != _videoSoundsLoader || !SceneObject.IsActiveInHierarchy) return;

        if (sounds is null) _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        else Show(sounds);
    }

    private void Show(List<UsedSoundItemModel> sounds)
    {
        switch (sounds)
        {
            case []:
                _snackBarHelper.ShowFailSnackBar(MusicDownloadHelper.ExternalTrackIsNotAvailableMessage);
                break;
            case [var only]:
                _pageManager.MoveNext(new VideosBasedOnSoundPageArgs(only));
                break;
            default:
                _popupManager.ShowPopup(new UsedVideoSoundsPopupConfiguration(sounds));
                break;
        }
    }
}
