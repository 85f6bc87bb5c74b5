using Ravura.Models.ClientServer.Invitation;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>Welcomes a user who was invited. Closes with true when the reward has been paid.</summary>
public sealed class InviteRewardPopupConfiguration(InviteeReward reward, Action<object?>? onClose)
    : PopupConfiguration(PopupType.InviteRewardPopup, onClose, null)
{
    public InviteeReward Reward => reward;

    /// <summary>Only star creators write words of welcome.</summary>
    public bool FromStarCreator => !string.IsNullOrEmpty(reward.WelcomeMessage);
}
