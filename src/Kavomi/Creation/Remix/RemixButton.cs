/*
 * A tap starts one asynchronous attempt on the model that is shown at that moment. The level of
 * the video is fetched and its music checked, then the feature lock is asked, and then the user
 * goes either to the page of remixes or straight into the setup. The model is carried through the
 * wait and compared afterwards with what the button shows, so that a late answer can't act for
 * another video.
 */
using Modules.FeaturesOpening;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Begins a remix of a video in the feed. Where there are remixes already, it shows those first.</summary>
public sealed class RemixButton : BaseRemixButton
{
    [Expected] private Label _count = null!;

    [Inject] private PageManager _pageManager = null!;
    [Inject] private IAppFeaturesManager _featuresManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private MusicDownloadHelper _musicDownloadHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private FeedLocalization _localization = null!;

    public void RefreshCount(long remixes) => _count.Text = remixes.ToString();

    protected override void OnUIInteracted()
    {
        if (ContextData is { Video: not null } model) _button.Run(() => Remix(model));
    }

    private async Task Remix(FeedVideoModel model)
    {
        var video = model.Video;
        var isAvailable = await CheckMusicAvailable(video);
        // Reached after a wait: the button may be hidden, stand for another video, or a page
        // change may be under way. Any of these ends the attempt silently.
        if (!isAvailable || !IsActiveAndEnabled || !IsShowing(model) || _pageManager.IsChangingPage) return;

        if (!_featuresManager.IsCreationNewLevelAllowed)
        {
            _popupManagerHelper.ShowLockedLevelCreationFeaturePopup(_featuresManager.ChallengesRemainedForEnablingNewLevelCreation);
            return;
        }

        AnnounceStart("click_remix");
        // A video that is a remix itself goes to the page even with 0 remixes of its own.
        if (video.RemixedFromVideoId is not null || video.KPI.Remixes > 0) _pageManager.MoveNext(new PreRemixPageArgs(video));
        else RemixSetup.Setup(video, AllowTap);
    }

    private async Task<bool> CheckMusicAvailable(Video video)
    {
        if (video.LevelId is not { } levelId) return true;

        var result = await _ravura.GetLevel(levelId);
        if (result.FailedWith("InaccessibleAssets"))
            _snackBarHelper.ShowFailSnackBar(_localization.RemixFailedInaccessibleAssetsAssetsError);
        else if (result.IsError)
            _snackBarHelper.ShowVideoFailure(result, Terms.Current.Get("VIDEO_GONE_CANNOT_REMIX"));
        // The music is asked about only once the level has come; a failed level gives false.
        return result.IsSuccess && await _musicDownloadHelper.CheckIfAllMusicAvailableAsync(result.Model);
    }
}
