using Modules.Amplitude;
using Modules.QuestManaging;
using Modules.VideoStreaming.Feed;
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
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private SceneObject _likes = null!;
    [Expected] private Label _likesCount = null!;
    [Expected] private UIParticleEffect _hearts = null!;
    [Expected] private CommentsButton _commentsButton = null!;
    [Expected] private RemixButton _remixButton = null!;
    [Expected] private Button _shareButton = null!;
    [Expected] private Button _moreButton = null!;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IQuestManager _questManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private VideoSharingHelper _sharingHelper = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    public event Action? CommentsRequested;

    public event Action? MoreRequested;

    public event Action RemixStarted { add => _remixButton.ButtonClicked += value; remove => _remixButton.ButtonClicked -= value; }

    public void RefreshKPIValues(VideoKPI kpi)
    {
        _likesCount.Text = kpi.Likes.ToString();
        _commentsButton.RefreshCount(kpi.Comments);
        _remixButton.RefreshCount(kpi.Remixes);
    }

    public void ToggleLike() => _likeToggle.IsOn = !_likeToggle.IsOn;

    protected override void OnInitialized()
    {
        var video = ContextData!.Video;
        var isOwner = video.GroupId == _localUser.GroupId;
        SceneObject.SetActive(ContextData.ShowActionsBar);
        _portrait.Initialize(UserPortraitModel.OwnerOf(video));
        _profileButton.Init(video.GroupId, video.Owner.Nickname);
        _followToggle.SceneObject.SetActive(!isOwner);
        if (!isOwner) _followToggle.Init(video.GroupId);
        _likes.SetActive(!video.IsVotingTask);
        _likeToggle.RefreshUI(video.LikedByCurrentUser);
        _commentsButton.SceneObject.SetActive(video.AllowComment);
        _remixButton.SceneObject.SetActive(video is { IsRemixable: true, AllowRemix: true } && !ContextData.CanUseForRemix);
        _remixButton.Initialize(ContextData);
        RefreshKPIValues(video.KPI);
    }

    protected override void OnEnabled()
    {
        _likeToggle.ValueChanged += OnLikeChanged;
        _commentsButton.OnClick += OnCommentsClicked;
        _shareButton.OnClick += OnShareClicked;
        _moreButton.OnClick += OnMoreClicked;
    }

    protected override void OnDisabled()
    {
        _likeToggle.ValueChanged -= OnLikeChanged;
        _commentsButton.OnClick -= OnCommentsClicked;
        _shareButton.OnClick -= OnShareClicked;
        _moreButton.OnClick -= OnMoreClicked;
    }

    private void OnCommentsClicked() => CommentsRequested?.Invoke();

    private void OnShareClicked() => _sharingHelper.Share(ContextData!.Video);

    private void OnMoreClicked() => MoreRequested?.Invoke();

    private void OnLikeChanged(bool isLiked)
    {
        var video = ContextData!.Video;
        video.KPI.Likes += isLiked ? 1 : -1;
        video.LikedByCurrentUser = isLiked;
        RefreshKPIValues(video.KPI);
        if (isLiked && _amplitudeManager.IsGamifiedFeedEnabled()) _hearts.Play();
        _videoManager.LikeVideo(video.Id, video.GroupId, isLiked, isLiked ? _questManager.ShowQuestLikesSnackBar : null);
    }
}
