/*
 * Fills the column from the video of its model and hides what does not apply to it. Sharing is
 * done here, while the comments, the further options and the start of a remix are passed on as
 * events to whoever listens. The counts can be refreshed alone through RefreshKPIValues, without a
 * new initialization. The handlers are attached while the component is enabled and taken off when
 * it is disabled, so that they don't pile up.
 */
using Modules.Amplitude;
using Modules.VideoStreaming.Feed.Metrics;
using Ravura.VideoServer.Models;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SharingPage;

namespace UIManaging.Pages.Feed.Core;

/// <summary>The column beside a video: its creator, and what one can do about it.</summary>
public sealed class FeedVideoActions : BaseContextDataView<FeedVideoModel>
{
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private UserProfileButton _profileButton = null!;
    [Expected] private FeedVideoFollowToggle _followToggle = null!;
    [Expected] private LikeMetricsView _likes = null!;
    [Expected] private UIParticleEffect _hearts = null!;
    [Expected] private CommentsButton _commentsButton = null!;
    [Expected] private RemixButton _remixButton = null!;
    [Expected] private Button _shareButton = null!;
    [Expected] private Button _moreButton = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private VideoSharingHelper _sharingHelper = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    public event Action? CommentsRequested;

    public event Action? MoreRequested;

    public event Action RemixStarted { add => _remixButton.ButtonClicked += value; remove => _remixButton.ButtonClicked -= value; }

    /// <summary>
    /// The argument supplies the comments and the remixes; the likes view gets no number from it
    /// and refreshes by itself. It therefore needs its video first, which OnInitialized gives it
    /// before calling this.
    /// </summary>
    public void RefreshKPIValues(VideoKPI kpi)
    {
        _likes.Refresh();
        _commentsButton.RefreshCount(kpi.Comments);
        _remixButton.RefreshCount(kpi.Remixes);
    }

    public void ToggleLike() => _likes.Toggle();

    protected override void OnInitialized()
    {
        var video = ContextData!.Video;
        var isOwner = video.GroupId == _localUser.GroupId;
        SceneObject.SetActive(ContextData.ShowActionsBar);
        _portrait.CleanUp();

        // A video that is kept in a list knows the photo of back then.
        if (isOwner) _portrait.InitializeFromProfile(_localUser.UserProfile);
        else _portrait.Initialize(UserPortraitModel.OwnerOf(video));
        _profileButton.Init(video.GroupId, video.Owner.Nickname);
        _followToggle.SceneObject.SetActive(!isOwner);
        // Left out for an own video, which also spares the request for the profile that Init
        // makes.
        if (!isOwner) _followToggle.Init(video.GroupId);
        // Hidden for a voting task, yet initialized below all the same, because RefreshKPIValues
        // refreshes it in either case.
        _likes.SceneObject.SetActive(!video.IsVotingTask);
        _likes.Initialize(video);
        _commentsButton.SceneObject.SetActive(video.AllowComment);
        // Both flags of the video must be set, and the model must not offer the video itself for a
        // remix. A remixable video with AllowRemix off gets no button.
        _remixButton.SceneObject.SetActive(video is { IsRemixable: true, AllowRemix: true } && !ContextData.CanUseForRemix);
        _remixButton.Initialize(ContextData);
        RefreshKPIValues(video.KPI);
    }

    protected override void OnEnabled()
    {
        _likes.ValueChanged += OnLikeChanged;
        _commentsButton.OnClick += OnCommentsClicked;
        _shareButton.OnClick += OnShareClicked;
        _moreButton.OnClick += OnMoreClicked;
    }

    protected override void OnDisabled()
    {
        _likes.ValueChanged -= OnLikeChanged;
        _commentsButton.OnClick -= OnCommentsClicked;
        _shareButton.OnClick -= OnShareClicked;
        _moreButton.OnClick -= OnMoreClicked;
    }

    private void OnCommentsClicked() => CommentsRequested?.Invoke();

    private void OnShareClicked() => _sharingHelper.Share(ContextData!.Video);

    private void OnMoreClicked() => MoreRequested?.Invoke();

    private void OnLikeChanged(bool isLiked)
    {
        // Taking a like back plays nothing.
        if (isLiked && _amplitudeManager.IsGamifiedFeedEnabled()) _hearts.Play();
    }
}
