using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>Offers to send again what has not arrived and nobody else sees: what is kept nowhere would be lost otherwise.</summary>
public sealed class SecondTry(PopupManager popupManager, LocalUserDataHolder localUser)
{
    /// <summary>Ends with one of the callbacks. Who has logged in since is not asked for somebody else's.</summary>
    public void Offer(string problem, string description, Action retry, Action? giveUp = null, string? retryText = null)
    {
        var (sender, isRetried) = (localUser.GroupId, false);
        popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = problem,
            Description = description,
            YesButtonText = retryText ?? Terms.Current.Get("TRY_AGAIN"),
            NoButtonText = Terms.Current.Get("PHONE_NOT_NOW"),
            OnYes = () => isRetried = localUser.GroupId == sender,
            OnClose = _ => (isRetried ? retry : giveUp)?.Invoke(),
        });
    }
}
