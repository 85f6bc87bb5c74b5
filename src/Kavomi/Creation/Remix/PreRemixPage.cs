/*
 * Shows the original behind a video, its creator and a grid of remixes, and starts a new remix
 * from it. OnDisplayStart sets OpenedFromVideo first, because the properties and button handlers
 * read it, then connects the list loader to the grid and loads the original. OnHidingBegin
 * detaches the loader's event, cleans up the views and resets the retry, so the page can be
 * displayed again with another video.
 */
using Modules.Amplitude;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.PreRemixPage;

/// <summary>Where a video comes from, what others have made of it, and a button to make one more.</summary>
public sealed class PreRemixPage : GenericPage<PreRemixPageArgs>
{
    [Expected] private Button _originalVideoButton = null!;
    [Expected] private VideoThumbnail _originalVideoThumbnail = null!;
    [Expected] private SceneObject _unavailableOriginalVideoThumbnailOverlay = null!;
    [Expected] private UserPortraitView _originalCreatorProfileImage = null!;
    [Expected] private Label _creatorText = null!;
    [Expected] private Label _peopleUsedText = null!;
    [Expected] private Button _remixButton = null!;
    [Expected] private VideoGrid _videosGrid = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private RemixLevelSetup _remixSetup = null!;
    [Inject] private IBlockedAccountsManager _blockedAccountsManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private FeedLocalization _localization = null!;

    /// <summary>
    /// A retry goes through the whole of ShowOriginalVideo again, including the check for a blocked
    /// creator.
    /// </summary>
    private readonly DelayedRetry _originalRetry;
    private RemixVideoListLoader? _videoListLoader;

    public PreRemixPage() => _originalRetry = new DelayedRetry(this, () => ShowOriginalVideo(OpenedFromVideo));

    public override PageId Id => PageId.PreRemixPage;

    public Video OpenedFromVideo { get; private set; } = null!;

    /// <summary>
    /// False if no original creator is given or if it is the video's own group, so the blocked
    /// overlay is kept for other people's originals.
    /// </summary>
    private bool IsOfAnotherCreator => OpenedFromVideo.OriginalCreator is { } creator && creator.Id != OpenedFromVideo.GroupId;

    private long CreatorId => OpenedFromVideo.OriginalCreator?.Id ?? OpenedFromVideo.GroupId;

    public void GoBack() => Manager.MoveBack();

    public void Remix() => _remixSetup.Setup(OpenedFromVideo);

    public void OpenOriginalVideo()
    {
        // A video 12 remixed from 5 opens the feed at 5; a video that is no remix is itself the
        // original and opens at 12.
        var id = OpenedFromVideo.RemixedFromVideoId ?? OpenedFromVideo.Id;
        Manager.MoveNext(new RemixFeedArgs(id, id, _ravura, _videoManager, id));
    }

    public void OpenCreatorProfile()
    {
        if (_blockedAccountsManager.IsUserBlocked(CreatorId)) _popupManagerHelper.ShowUserProfileRestrictedPopup();
        else Manager.MoveNext(new UserProfileArgs(CreatorId, _creatorText.Text));
    }

    protected override void OnDisplayStart(PreRemixPageArgs args)
    {
        var video = OpenedFromVideo = args.Video;
        _amplitudeManager.LogEvent("remix_inspo_page");
        _videoListLoader = new RemixVideoListLoader(_videoManager, Manager, _ravura, video.Id, video.RemixedFromVideoId);
        // Subscribed before the grid receives the loader, so the first page can't arrive unheard.
        _videoListLoader.NewPageAppended += OnFirstRemixesLoaded;
        // Replaces the count left by the video shown before, until the first remixes have come.
        ShowPeopleCount(0);
        _videosGrid.Initialize(_videoListLoader);
        // Both flags must be set, otherwise the page is shown without its remix button.
        _remixButton.SceneObject.SetActive(video is { IsRemixable: true, AllowRemix: true });
        ShowCreator(video);
        ShowOriginalVideo(video);
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // The handler may have removed itself already; removing it again does nothing. If no page
        // has come yet, this keeps a late one from changing a hidden page.
        _videoListLoader?.NewPageAppended -= OnFirstRemixesLoaded;
        _videosGrid.CleanUp();
        _originalVideoThumbnail.CleanUp();
        _originalRetry.Reset();
        base.OnHidingBegin(onComplete);
    }

    private void OnFirstRemixesLoaded()
    {
        // Only the first page is counted; pages that the grid loads later leave the number alone.
        _videoListLoader!.NewPageAppended -= OnFirstRemixesLoaded;
        // People are counted, not videos: remixes by groups 4, 4 and 9 give 2.
        ShowPeopleCount(_videoListLoader.Models.DistinctBy(remix => remix.GroupId).Count());
    }

    private void ShowPeopleCount(int count) => _peopleUsedText.Text = string.Format(_localization.RemixUsedCounterFormat, count);

    private void ShowCreator(Video video)
    {
        var creator = video.OriginalCreator ?? video.Owner;
        _creatorText.Text = creator.Nickname ?? "";
        // The portrait model is built from a video's owner, so a bare video with the original
        // creator as its owner stands in; the video itself would show whoever posted the remix.
        _originalCreatorProfileImage.Initialize(UserPortraitModel.OwnerOf(new Video { GroupId = CreatorId, Owner = creator }));
    }

    private async void ShowOriginalVideo(Video video)
    {
        var isBlocked = IsOfAnotherCreator && _blockedAccountsManager.IsUserBlocked(CreatorId);
        // The button stays off until the original has been found, and so remains off if the
        // creator is blocked or the request fails.
        _originalVideoButton.Enabled = false;
        _unavailableOriginalVideoThumbnailOverlay.SetActive(isBlocked);
        if (isBlocked) return;

        // Remembers which opening this request belongs to. The page may be hidden or opened for
        // another video during the await, and a late answer must not draw over that.
        var args = OpenPageArgs;
        // A video that is no remix is its own original, so it is wrapped as a successful answer
        // without a request.
        var answer = video.RemixedFromVideoId is { } id ? await _ravura.GetVideoAsync(id) : new SingleEntityResult<Video>(video);
        if (!IsShowing(args)) return;

        _unavailableOriginalVideoThumbnailOverlay.SetActive(answer.IsGone);
        // A video that is gone won't come back, so it gets the overlay; other errors may pass, so
        // they are tried again later.
        if (answer.IsError && !answer.IsGone) _originalRetry.Schedule();
        if (!answer.IsSuccess) return;

        var original = answer.ResultObject;
        // The button and thumbnail are set only after success, so the button never leads to an
        // original that couldn't be fetched.
        _originalVideoButton.Enabled = true;
        _originalVideoThumbnail.Initialize(new VideoThumbnailModel(original.ThumbnailUrl, VideoStills.KeyOf(original)));
    }
}
