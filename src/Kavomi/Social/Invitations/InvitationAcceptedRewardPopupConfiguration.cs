using Ravura.Services.UserProfile;
using UIManaging.Common.Rewards;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>For the coins that the user gets when an invitation was accepted.</summary>
public sealed class InvitationAcceptedRewardPopupConfiguration(InvitationAcceptedRewardModel rewardModel, Profile profile)
    : PopupConfiguration(PopupType.InvitationAcceptedReward, onClose: null, title: "")
{
    public InvitationAcceptedRewardModel RewardModel => rewardModel;

    /// <summary>Whoever has come through the invitation.</summary>
    public Profile Profile => profile;
}
