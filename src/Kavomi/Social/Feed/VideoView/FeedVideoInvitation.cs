/*
 * Chooses one button or none, in a fixed order: the battle, the video message, the follow
 * suggestion, the template. Show keeps it to one by switching the others off. The choice can
 * change after OnInitialized, when the user follows or unfollows the creator or likes another of
 * his videos. Both handlers test ContextData first, as these events may come while there is no
 * model.
 */
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.VideoStreaming.Feed;
using Ravura.Models;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Feed.Core;

/// <summary>
/// What the user may like to do next, below the texts of a video. Most videos have nothing there, none more than one button.
/// </summary>
public sealed class FeedVideoInvitation : BaseContextDataView<FeedVideoModel>
{
    [Expected] private UseTemplateButton _startChallengeButton = null!;
    [Expected] private UseTemplateButton _playButton = null!;
    [Expected] private CreateNewVideoMessageButton _useMessageTemplateButton = null!;
    [Expected] private FollowUserVideoDescriptionButton _followTriggerButton = null!;

    [Inject] private ITasksRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private IMetadataProvider _metadata = null!;

    private Video Video => ContextData!.Video;

    /// <summary>Among the videos of a battle the way there stands below them already.</summary>
    private bool LeadsToBattle => Video.IsVotingTask && ContextData!.ShowChallengeButtonInDescription;

    private bool IsVideoMessage => Video.LevelTypeId == ServerConstants.LevelType.VIDEO_MESSAGE;

    protected override void OnEnabled()
    {
        _followersManager.Followed += OnFollowChanged;
        _followersManager.UnFollowed += OnFollowChanged;
        _videoManager.LikeCountChanged += OnLikeCountChanged;
    }

    protected override void OnDisabled()
    {
        _followersManager.Followed -= OnFollowChanged;
        _followersManager.UnFollowed -= OnFollowChanged;
        _videoManager.LikeCountChanged -= OnLikeCountChanged;
    }

    protected override void OnInitialized()
    {
        // Clears what the last video has left. Some videos get no button at all, and the one for a
        // battle has to wait for the server.
        Show(null);
        // The first case that fits ends the search. A battle whose task can't be read therefore
        // stays without a button, even if following could be suggested.
        if (LeadsToBattle) ShowChallenge(ContextData!);
        else if (IsVideoMessage) Show(_useMessageTemplateButton);
        else if (IsFollowingSuggested()) ShowFollowTrigger();
        else if (_amplitudeManager.IsGamifiedFeedEnabled() && IsTemplateOffered()) ShowPlayButton(Video.MainTemplate.Id);
    }

    private void Show(Component? wanted)
    {
        // With null no button matches, and all four go off.
        foreach (var button in new Component[] { _startChallengeButton, _playButton, _useMessageTemplateButton, _followTriggerButton })
            button.SceneObject.SetActive(button == wanted);
    }

    private async void ShowChallenge(FeedVideoModel model)
    {
        var result = await _ravura.GetTaskFullInfoAsync(model.Video.TaskId);
        // The view may have passed to another video during the request, and the button would lead
        // to the wrong battle there.
        if (!result.IsSuccess || !IsShowing(model)) return;

        Show(_startChallengeButton);
        _startChallengeButton.Setup(result.Model, model.Video.GroupId == _localUser.GroupId, isTaskFeed: false);
    }

    private bool IsTemplateOffered()
    {
        // The default template counts as none.
        var hasTemplate = Video.MainTemplate is { } template && template.Id != _metadata.DefaultTemplateId;
        return hasTemplate && Video.Access == VideoAccess.Public && ContextData!.ShowBasedOnTemplateButton;
    }

    private void ShowPlayButton(long templateId)
    {
        Show(_playButton);
        _playButton.Setup(templateId, callback: null);
    }

    private bool IsFollowingSuggested()
    {
        // A change known to the followers manager goes before the flag of the video, which may be
        // older. If the video says false but the change says true, the user counts as following.
        var isFollowing = _followersManager.LocalUserFollowed.FindChange(Video.GroupId) ?? Video.IsFollower;
        var canFollow = Video.GroupId != _localUser.GroupId && !isFollowing;
        var hasLinks = Video.Links is { Count: > 0 };
        // A video with links gets no suggestion. Otherwise it takes a creator who follows the user
        // already, or a recommendation by the video manager.
        return canFollow && !hasLinks && (Video.IsFollowed || _videoManager.IsFollowingRecommended(Video));
    }

    private void ShowFollowTrigger()
    {
        Show(_followTriggerButton);
        // Built from the video, without a request. YouFollowUser is left unset, which fits because
        // both callers have made sure through IsFollowingSuggested that the user does not follow
        // him yet.
        _followTriggerButton.Initialize(new FollowUserButtonArgs(new Profile
        {
            MainGroupId = Video.GroupId, NickName = Video.Owner.Nickname, UserFollowsYou = Video.IsFollowed,
        }));
    }

    /// <summary>
    /// The button stays while the video is shown, and tells how things stand. Below the others it would be a way to unfollow.
    /// </summary>
    private void OnFollowChanged(Profile profile)
    {
        if (ContextData is null || profile.MainGroupId != Video.GroupId) return;

        // Written first, since OnInitialized below may fall back on this flag.
        Video.IsFollower = profile.YouFollowUser;
        var isOnScreen = GetComponentInParent<FeedManagerView>()?.TargetVideoView?.ContextData == ContextData;
        // A video out of sight chooses again: once its creator is followed, the suggestion goes
        // and a template may take its place. A battle is left out, as its choice does not depend
        // on following and would cost another request. On screen, just a follow button that is
        // already there is updated.
        if (!isOnScreen && !LeadsToBattle) OnInitialized();
        else if (_followTriggerButton.SceneObject.IsActive) _followTriggerButton.Initialize(new FollowUserButtonArgs(profile));
    }

    /// <summary>Who likes several videos of somebody may want to follow him. The one that was liked just now does not change.</summary>
    private void OnLikeCountChanged(long videoId, long groupId)
    {
        if (ContextData is null || groupId != Video.GroupId || videoId == Video.Id) return;

        // Keeps the order of OnInitialized, where these two come before the suggestion. A play
        // button does give way to it, as it would there.
        var isPlaceTaken = LeadsToBattle || IsVideoMessage;
        if (!isPlaceTaken && IsFollowingSuggested()) ShowFollowTrigger();
    }
}
