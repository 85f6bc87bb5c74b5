/*
 * Fills the foot of the video in one pass, in which OnInitialized hands the video or its model to
 * one part after the other. Whether the user is the owner decides on the name and the rating. The
 * views and the attributes can be refreshed later on their own, through RefreshKPIValues and
 * RefreshVideoPrivacy. Taps on an attribute come back to OnAttributeClicked, which opens a popup
 * or a page.
 */
using Extensions;
using Ravura.Models.VideoServer;
using Ravura.VideoServer.Models;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>What stands at the foot of a video: whose it is, what it is about, and its song.</summary>
public sealed class FeedVideoInfo : BaseContextDataView<FeedVideoModel>
{
    [Expected] private RankBadgeView _rankBadge = null!;
    [Expected] private Label _nickname = null!;
    [Expected] private UserProfileButton _profileButton = null!;
    [Expected] private VideoAttributesPanel _attributesPanel = null!;
    [Expected] private SceneObject _votingBattle = null!;
    [Expected] private VideoPartOfTaskButton _battleButton = null!;
    [Expected] private Label _votingPlace = null!;
    [Expected] private StarScoreView _votingScore = null!;
    [Expected] private VideoRatingBadge _ratingBadge = null!;
    [Expected] private FeedVideoDescription _description = null!;
    [Expected] private SceneObject _postedDateAndViews = null!;
    [Expected] private Label _postedDate = null!;
    [Expected] private Label _views = null!;
    [Expected] private VideoSongPanel _songPanel = null!;
    [Expected] private FeedVideoInvitation _invitation = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private VideoTemplateActions _templateActions = null!;
    [Inject] private FeedLocalization _localization = null!;

    public void RefreshKPIValues(VideoKPI kpi) => _views.Text = string.Format(_localization.ViewsFormat, kpi.Views.ToShortenedString());

    /// <summary>The video knows its new access already. The user may have left the page before the server answered.</summary>
    public void RefreshVideoPrivacy()
    {
        // Without a model there is nothing to refresh, and ShowAttributes would fail on it.
        if (ContextData is not null) ShowAttributes();
    }

    /// <summary>
    /// Needs a model, so it may be called only while a video is shown.
    /// </summary>
    public void EditTemplate() => _templateActions.Edit(ContextData!.Video);

    protected override void OnCreated() => _attributesPanel.AttributeClicked += OnAttributeClicked;

    protected override void OnInitialized()
    {
        var video = ContextData!.Video;
        SceneObject.SetActive(ContextData.ShowVideoDescription);
        _rankBadge.Initialize(video.GroupCreatorScoreBadge);
        var isOwner = video.GroupId == _localUser.GroupId;

        // A video that is kept in a list knows the name of back then.
        _nickname.Text = isOwner ? _localUser.NickName : video.Owner.Nickname;
        // Gets the name chosen above, so that the button and the label agree for an own video too.
        _profileButton.Init(video.GroupId, _nickname.Text);
        _postedDateAndViews.SetActive(ContextData.IsPostedDateAndViewsAmountActive);
        _postedDate.Text = video.CreatedTime.GetVideoPostedFormattedTime();
        RefreshKPIValues(video.KPI);
        _votingBattle.SetActive(video.IsVotingTask);
        _battleButton.Initialize(video);
        // Null for other videos rather than no call, since the score of the battle shown before
        // would stay otherwise.
        ShowBattleResult(video.IsVotingTask ? video.BattleResult : null);
        // The rating is for the owner alone; for somebody else's video the badge is hidden even if
        // a rating is there.
        ShowRating(isOwner ? video.RatingResult : null);
        ShowAttributes();
        _description.Init(video);
        _songPanel.Initialize(video);
        _invitation.Initialize(ContextData);
    }

    private void ShowBattleResult(Ravura.Models.VideoServer.VotingResult? result)
    {
        // Without a result the place is formatted from 0 and the stars are hidden. Their score is
        // set to 0 as well, so that nothing of the former video is left in them.
        _votingPlace.Text = _localization.ChallengePlace(result?.Place ?? 0);
        _votingScore.SceneObject.SetActive(result is not null);
        _votingScore.SetRating(result?.Score ?? 0);
    }

    private void ShowRating(RatingResult? result)
    {
        // A rating that is not completed is treated like none.
        if (result is { IsCompleted: true }) _ratingBadge.Show(result.Rating);
        else _ratingBadge.Hide();
    }

    /// <summary>
    /// The model is made anew on each call, so the panel starts from the video as it is at that
    /// moment. The two flags come from the feed's model, not from the video.
    /// </summary>
    private void ShowAttributes() => _attributesPanel.Initialize(new VideoAttributesModel(ContextData!.Video)
    {
        ShowBasedOnTemplateAttribute = ContextData.ShowBasedOnTemplateButton, OpenedWithTask = ContextData.OpenedWithTask,
    });

    private void OnAttributeClicked(VideoAttributeType type)
    {
        var video = ContextData!.Video;
        // Types without a case here are ignored.
        switch (type)
        {
            case VideoAttributeType.TaggedUsers:
                _popupManager.ShowPopup(new TaggedUsersPopupConfiguration(video.TaggedGroups), onTop: true);
                break;
            case VideoAttributeType.UsedTemplate:
                _templateActions.OpenTemplatePage(video.MainTemplate.Id);
                break;
        }
    }
}
