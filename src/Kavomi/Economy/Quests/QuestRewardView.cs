/*
 * Displays one reward as an icon, an amount and a claim button, and passes a tap on to the model's
 * claim action.
 */
using Extensions;
using UIManaging.Common;

namespace UIManaging.PopupSystem.Popups.Quests;

/// <summary>A group's reward, which can be claimed when all its quests are done.</summary>
public sealed class QuestRewardView : BaseContextDataView<QuestRewardModel>
{
    [Expected] private SceneObject _softCurrencyIcon = null!;
    [Expected] private SceneObject _hardCurrencyIcon = null!;
    [Expected] private SceneObject _completedMark = null!;
    [Expected] private Label _valueText = null!;
    [Expected] private Button _claimButton = null!;

    protected override void OnCreated() => _claimButton.OnClick += () =>
    {
        // Switched off before the claim, so that a second tap cannot send another. Only the next
        // OnInitialized with a completed reward switches it on again.
        _claimButton.Interactable = false;
        ContextData?.RewardClaimAction();
    };

    protected override void OnInitialized()
    {
        var reward = ContextData!;
        _softCurrencyIcon.SetActive(reward.Type == QuestRewardType.SoftCurrency);
        // The two icons exclude each other, and a reward of another type shows neither.
        _hardCurrencyIcon.SetActive(reward.Type == QuestRewardType.HardCurrency);
        _valueText.Text = reward.Value.ToString();
        _completedMark.SetActive(reward.Completed);
        _claimButton.Interactable = reward.Completed;
    }
}
