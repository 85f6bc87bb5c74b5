using Extensions;
using Ravura.Models.VideoServer;
using Ravura.VideoServer.Models;
using UIManaging.Common;
using UIManaging.Localization;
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
    [Expected] private FeedVideoDescription _description = null!;
    [Expected] private SceneObject _postedDateAndViews = null!;
    [Expected] private Label _postedDate = null!;
    [Expected] private Label _views = null!;
    [Expected] private VideoSongPanel _songPanel = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private VideoTemplateActions _templateActions = null!;
    [Inject] private FeedLocalization _localization = null!;

    public void RefreshKPIValues(VideoKPI kpi) => _views.Text = string.Format(_localization.ViewsFormat, kpi.Views.ToShortenedString());

    /// <summary>The video knows its new access already. The user may have left the page before the server answered.</summary>
    public void RefreshVideoPrivacy()
    {
        if (ContextData is { } model) _attributesPanel.Initialize(new VideoAttributesModel(model.Video));
    }

    public void EditTemplate() => _templateActions.Edit(ContextData!.Video);

    protected override void OnCreated() => _attributesPanel.AttributeClicked += OnAttributeClicked;

    protected override void OnInitialized()
    {
        var video = ContextData!.Video;
        SceneObject.SetActive(ContextData.ShowVideoDescription);
        _rankBadge.Initialize(video.GroupCreatorScoreBadge);
        _nickname.Text = video.Owner.Nickname;
        _profileButton.Init(video.GroupId, video.Owner.Nickname);
        _postedDateAndViews.SetActive(ContextData.IsPostedDateAndViewsAmountActive);
        _postedDate.Text = video.CreatedTime.GetVideoPostedFormattedTime();
        RefreshKPIValues(video.KPI);
        _votingBattle.SetActive(video.IsVotingTask);
        _battleButton.Initialize(video);
        _votingPlace.Text = _localization.ChallengePlace(video.BattleResult?.Place ?? 0);
        _attributesPanel.Initialize(new VideoAttributesModel(video));
        _description.Init(video);
        _songPanel.Initialize(video);
    }

    private void OnAttributeClicked(VideoAttributeType type)
    {
        var video = ContextData!.Video;
        switch (type)
        {
            case VideoAttributeType.TaggedUsers:
                _popupManager.SetupPopup(new TaggedUsersPopupConfiguration(video.TaggedGroups));
                _popupManager.ShowPopup(PopupType.TaggedUsers, onTop: true);
                break;
            case VideoAttributeType.UsedTemplate:
                _templateActions.OpenTemplatePage(video.MainTemplate.Id);
                break;
        }
    }
}
