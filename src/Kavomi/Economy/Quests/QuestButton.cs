/*
 * Follows the quest manager while enabled and shows either the number of open quests or a ready
 * icon. OnEnabled subscribes, resets scale and interactability, and decides whether the button may
 * stay; OnDisabled takes the subscriptions back. A click raises Clicked and then opens the quest
 * popup, whose callback raises HidingBegin, so a page can react to both ends.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;
using Modules.Amplitude;
using Modules.QuestManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;

namespace UIManaging.PopupSystem.Popups.Quests;

/// <summary>Opens the quests, and counts those that are left of the current group. It goes when all are done.</summary>
public sealed class QuestButton : ButtonBase
{
    private const double COMPLETE_SECONDS = 0.6;

    [Expected] private Label _counterText = null!;
    [Expected] private SceneObject _counter = null!;
    [Expected] private SceneObject _readyIcon = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IQuestManager _questManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public event Action? Clicked;

    public event Action? HidingBegin;

    /// <summary>
    /// The object is deactivated only after it has shrunk to nothing; OnEnabled restores the scale
    /// for a later display.
    /// </summary>
    public void QuestCompleteAnimation() =>
        Transform.ScaleTo(0, COMPLETE_SECONDS).With(Ease.InBack).OnComplete(() => SceneObject.SetActive(false)).Play();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _questManager.QuestDataUpdated += UpdateCounter;
        _questManager.RewardClaimed += OnRewardClaimed;
        (Interactable, Transform.LocalScale) = (true, Vector3.One);

        // Checked on each enabling, so the button hides itself again even if a page has just
        // switched it on.
        if (_amplitudeManager.IsOnboardingQuestsFeatureEnabled() && !_questManager.IsComplete) UpdateCounter();
        else SceneObject.SetActive(false);
    }

    protected override void OnDisabled()
    {
        _questManager.RewardClaimed -= OnRewardClaimed;
        _questManager.QuestDataUpdated -= UpdateCounter;
        base.OnDisabled();
    }

    protected override void OnClick()
    {
        Clicked?.Invoke();
        _popupManager.ShowPopup(new QuestPopupConfiguration(() => HidingBegin?.Invoke()));
    }

    /// <summary>
    /// The manager has dropped its cached group before it raises this event, so the count is
    /// already that of the next group.
    /// </summary>
    private void OnRewardClaimed(OnboardingReward _) => UpdateCounter();

    private void UpdateCounter()
    {
        var remaining = _questManager.QuestsRemainingInCurrentGroup;
        _counterText.Text = remaining.ToString();
        // One of the two shows at a time: 2 open quests show the counter, 0 the ready icon.
        _counter.SetActive(remaining > 0);
        _readyIcon.SetActive(remaining == 0);
    }
}
