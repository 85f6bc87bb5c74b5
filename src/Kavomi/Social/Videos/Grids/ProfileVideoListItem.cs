/*
 * Fills a profile cell from the flags and data of its BaseLevelItemArgs. OnInitialized sets the
 * parts that this class adds, then hands over to the base class, which fills in the likes and
 * calls RefreshThumbnail. After that, two things can still change the cell: a privacy change of
 * the video it shows, and the number of drafts, which arrives later from the server. Both first
 * check that the cell still shows the item they are meant for.
 */
using System.Globalization;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Localization;

namespace UIManaging.Common;

/// <summary>A video or a draft on a profile, with all that its owner wants to know at a glance.</summary>
public sealed class ProfileVideoListItem : VideoListItem
{
    private const string DATE_FORMAT = "dd/MM HH:mm";

    [Expected] private LevelThumbnail _levelThumbnail = null!;
    [Expected] private SceneObject _draftsParentSceneObject = null!;
    [Expected] private Label _draftsAmountText = null!;
    [Expected] private Label _createdDateText = null!;
    [Expected] private LevelPreviewButton _levelPreviewButton = null!;
    [Expected] private LevelEditButton _levelEditButton = null!;
    [Expected] private ScoreView _scoreView = null!;
    [Expected] private SceneObject _galleryVideoIconSceneObject = null!;
    [Expected] private SceneObject _accessLabel = null!;
    [Expected] private Icon _accessIcon = null!;
    [Expected] private Label _accessText = null!;
    [Expected] private VideoRatingBadge _rewardBadge = null!;
    [Expected] private SceneObject _rewardWaitingOverlay = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private ProfileLocalization _localization = null!;
    [Inject] private VideoRatingStatusModel _videoRatingStatusModel = null!;
    [Inject] private VideoManager _videoManager = null!;

    /// <summary>
    /// The subscription lasts as long as the cell itself, not one item, so OnPrivacyChanged also
    /// hears of videos shown elsewhere.
    /// </summary>
    protected override void OnCreated() => _videoManager.OnPrivacyChangedEvent += OnPrivacyChanged;

    protected override void OnDestroyed()
    {
        _videoManager.OnPrivacyChangedEvent -= OnPrivacyChanged;
        base.OnDestroyed();
    }

    protected override void OnInitialized()
    {
        var args = ContextData!;
        _button.Enabled = args.IsInteractable;
        // Marks a video that was not made from a level. A draft has no video, so the first test
        // alone would mark it too; its level rules it out.
        _galleryVideoIconSceneObject.SetActive(args.Video?.LevelId is null && args.Level is null);
        _createdDateText.SceneObject.SetActive(args.ShowCreationDate);
        _createdDateText.Text = args.Level is { } level ? Time.ToLocal(level.CreatedTime).ToString(DATE_FORMAT, CultureInfo.InvariantCulture) : "";
        ShowScore(args.ShowScore ? args.Video?.BattleResult : null);
        ShowLevelButton(_levelPreviewButton, args.ShowPreviewButton, args);
        ShowLevelButton(_levelEditButton, args.ShowEditButton, args);
        ShowAccess(args.Video);
        ShowReward(args.Video);
        _draftsParentSceneObject.SetActive(args.ShowDrafts);
        if (args.ShowDrafts) ShowDraftsCount(args);
        // Comes last because the base class raises OnIdChangedEvent, and listeners should find the
        // cell filled.
        base.OnInitialized();
    }

    protected override void RefreshThumbnail()
    {
        base.RefreshThumbnail();
        SwitchContentIsNotAvailableOverlay(false);
        // A draft has no clip, so its level is drawn instead; for a video the level thumbnail is
        // hidden and given null. The base method returns early for drafts, which is why the
        // overlay is switched off here as well.
        _levelThumbnail.SceneObject.SetActive(ContextData!.Video is null);
        _levelThumbnail.Initialize(ContextData.Video is null ? ContextData.Level : null);
    }

    private void OnPrivacyChanged(Video video)
    {
        if (ContextData?.Video != video) return;

        ShowAccess(video);
        ShowReward(video);
    }

    private void ShowScore(VotingResult? result)
    {
        if (result is null) _scoreView.SceneObject.SetActive(false);
        else _scoreView.Initialize(result);
    }

    private void ShowLevelButton(LevelLoadButton button, bool isShown, BaseLevelItemArgs args)
    {
        button.SceneObject.SetActive(isShown);
        // An item that shows one of these buttons must have a level, as the drafts do.
        if (isShown) button.Setup(args.Level!.Id);
    }

    /// <summary>Only the owner sees it, and a public video needs none.</summary>
    private void ShowAccess(Video? video)
    {
        // Videos of others, and drafts, count as public here, which hides the label.
        var access = video is not null && video.GroupId == _ravura.Profile?.GroupId ? video.Access : VideoAccess.Public;
        _accessLabel.SetActive(access != VideoAccess.Public);
        _accessText.Text = AccessUtils.ToText(access);
        // Public also ends in the last case, but its label is hidden by then.
        _accessIcon.Symbol = access switch
        {
            VideoAccess.ForFriends => "users-fill",
            VideoAccess.ForFollowers => "users-three-fill",
            VideoAccess.ForTaggedGroups => "user-check-fill",
            _ => "lock-key-fill",
        };
    }

    private void ShowReward(Video? video)
    {
        var rating = video?.RatingResult;
        if (rating is { IsCompleted: true }) _rewardBadge.Show(rating.Rating);
        else _rewardBadge.Hide();

        // What only few may see gets no stars.
        var wasJustSentIn = video is { Access: VideoAccess.Public }
            && _videoRatingStatusModel is { IsCompleted: true, LevelId: { } levelId } && levelId == video.LevelId;
        // With a rating, the overlay stays until that rating is completed. Without one, it shows
        // only for a public video whose level is the one in the status model: if the model holds
        // level 7, the video of level 7 waits and that of level 8 does not.
        _rewardWaitingOverlay.SetActive(rating is null ? wasJustSentIn : !rating.IsCompleted);
    }

    private async void ShowDraftsCount(BaseLevelItemArgs args)
    {
        var result = await _ravura.GetMyProfile();
        // The cell may have been given another item during the request, and a late count must not
        // land on it.
        if (!result.IsSuccess || !IsShowing(args)) return;

        var count = result.Profile.KPI.TotalDraftsCount;
        // Counts of 0 and 1 take the singular format, 2 and more the plural.
        _draftsAmountText.Text = string.Format(count > 1 ? _localization.DraftsTextPluralFormat : _localization.DraftsTextFormat, count);
    }
}
