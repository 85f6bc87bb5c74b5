/*
 * Supplies one sample of each of the two invitation popups, the inviter's and the invited user's,
 * with made-up names and 100 coins; each call builds them anew.
 */
using Ravura.Models.ClientServer.Invitation;
using Ravura.Services.UserProfile;
using UIManaging.Common.Rewards;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class InvitationGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new InvitationAcceptedRewardPopupConfiguration(
            new InvitationAcceptedRewardModel(7, "robin", 100), new Profile { NickName = "robin" }),
        new InviteRewardPopupConfiguration(new InviteeReward { InviterNickName = "maya", SoftCurrency = 100 }, onClose: null),
    ];
}
