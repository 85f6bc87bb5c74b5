/*
 * Writes an amount into a label; ShowIfPositive also switches the whole element on or off, hiding
 * it at zero and below.
 */
namespace UIManaging.Pages.Tasks.RewardPopUp;

/// <summary>One amount of a reward.</summary>
public sealed class TaskCompletedPopupRewardElement : Component
{
    [Expected] private Label _amountText = null!;

    public void Show(string amount) => _amountText.Text = amount;

    public void ShowIfPositive(int amount)
    {
        SceneObject.SetActive(amount > 0);
        Show(amount.ToString());
    }
}
