/*
 * Carries the profiles to be shown as cards, together with the close callback, to the
 * swipe-to-follow popup.
 */
using Ravura.Services.UserProfile;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class SwipeToFollowPopupConfiguration(IReadOnlyList<Profile> profiles, Action<object?>? onClose)
    : PopupConfiguration(PopupType.SwipeToFollowPopup, onClose, "")
{
    public IReadOnlyList<Profile> Profiles => profiles;
}
