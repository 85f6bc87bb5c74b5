/*
 * Shows the current quest group and swaps it for the next after a claim, by means of two like
 * pages. _main holds the group at rest; on RewardClaimed, _animated is filled with the next group
 * beyond the right edge and both slide left together. At the end UpdatePanel fills _main with that
 * same group, puts it back at 0 and hides _animated, which leaves the pair ready for another
 * claim.
 */
using Engine.Tweens;
using Extensions;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.PopupSystem.Popups.Quests;

/// <summary>A group of quests with its reward; after a claim the next group slides into its place.</summary>
public sealed class QuestPanelView : BaseContextDataView<QuestPanelModel>
{
    private const float ANIMATION_DELAY = 0.5f;
    private const float ANIMATION_DURATION = 0.5f;

    [Expected] private QuestGroupPage _main = null!;
    [Expected] private QuestGroupPage _animated = null!;
    [Expected] private Label _titleText = null!;
    [Expected] private Label _counterText = null!;

    [Inject] private QuestLocalization _localization = null!;

    /// <summary>
    /// Kept so that cleanup can stop it and an update can tell whether it is still running.
    /// </summary>
    private Motion? _slide;

    protected override void OnInitialized()
    {
        UpdatePanel();
        ContextData!.QuestsUpdated += OnQuestsUpdated;
        ContextData.RewardClaimed += AnimatePanel;
    }

    protected override void BeforeCleanup()
    {
        // Stopped first, whatever the context, because its completion calls UpdatePanel, which
        // needs ContextData.
        _slide?.Kill();
        if (ContextData is null) return;

        ContextData.RewardClaimed -= AnimatePanel;
        ContextData.QuestsUpdated -= OnQuestsUpdated;
    }

    private void OnQuestsUpdated()
    {
        // A redraw in mid-slide would snap _main back to 0 and hide the incoming page. The skipped
        // update is not lost, as UpdatePanel reads the model again when the slide ends.
        if (_slide is not { IsPlaying: true } && !IsPastLastGroup()) UpdatePanel();
    }

    /// <summary>
    /// The number is one above the total once all are claimed, such as 6 of 5. The panel then keeps
    /// showing the last group instead of sliding or drawing "6/5".
    /// </summary>
    private bool IsPastLastGroup() => ContextData!.CurrentQuestGroupNumber > ContextData.TotalQuestGroupNumber;

    private void UpdatePanel()
    {
        var model = ContextData!;
        _main.Show(model, x: 0, alpha: 1);
        _animated.SetActive(false);
        _titleText.Text = _localization.GetLocalized(model.CurrentTitle);
        _counterText.Text = $"{model.CurrentQuestGroupNumber}/{model.TotalQuestGroupNumber}";
    }

    private void AnimatePanel(OnboardingReward _)
    {
        if (IsPastLastGroup()) return;

        // The manager has already moved on when this event arrives, so _animated gets the next
        // group while _main still shows the claimed one from its last Show.
        _animated.Show(ContextData!, x: Screen.WIDTH, alpha: 0);
        // Both parts start at 0.5 and last 0.5 seconds, so the swap is over one second after the
        // claim.
        _slide = new Sequence()
            .Insert(ANIMATION_DELAY, _main.SlideTo(x: -Screen.WIDTH, alpha: 0, ANIMATION_DURATION))
            .Insert(ANIMATION_DELAY, _animated.SlideTo(x: 0, alpha: 1, ANIMATION_DURATION))
            .OnComplete(UpdatePanel).Play();
    }
}

/// <summary>The quests of one group above its reward.</summary>
public sealed class QuestGroupPage : Component
{
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private ViewSpawner _quests = null!;
    [Expected] private QuestRewardView _rewardView = null!;

    private RectTransform Rect => (RectTransform)Transform;

    public void Show(QuestPanelModel model, float x, float alpha)
    {
        SceneObject.SetActive(true);
        (Rect.AnchoredPosition, _canvasGroup.Alpha) = (Rect.AnchoredPosition with { X = x }, alpha);
        _quests.Spawn<QuestModel, QuestView>(model.QuestGroupModel.QuestModels);

        // Read once into a local, because each access builds a new model.
        var reward = model.QuestRewardModel;
        _rewardView.SetActive(reward is not null);
        if (reward is not null) _rewardView.Initialize(reward);
    }

    /// <summary>
    /// Join runs the fade alongside the move. The sequence is returned without being played, so
    /// that the caller can place it in its own.
    /// </summary>
    public Motion SlideTo(float x, float alpha, float seconds) => new Sequence()
        .Append(Rect.AnchoredMoveToX(x, seconds).With(Ease.InOutCubic))
        .Join(_canvasGroup.FadeTo(alpha, seconds).With(Ease.InOutCubic));
}
