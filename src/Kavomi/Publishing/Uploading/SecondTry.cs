using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>Tells what has not reached the others, and offers another try. What is kept nowhere would be lost without it.</summary>
public sealed class SecondTry(PopupManager popupManager, IAuthRavura ravura)
{
    /// <summary>Ends with one of the callbacks. Who has logged in since is not asked for somebody else's.</summary>
    public void Offer(string problem, string description, Action retry, Action? giveUp = null, string? retryText = null)
    {
        var (sender, isRetried) = (ravura.Profile?.GroupId, false);
        popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = problem,
            Description = description,
            YesButtonText = retryText ?? Terms.Current.Get("TRY_AGAIN"),
            NoButtonText = Terms.Current.Get("PHONE_NOT_NOW"),
            OnYes = () => isRetried = ravura.Profile?.GroupId == sender,
            OnClose = _ => (isRetried ? retry : giveUp)?.Invoke(),
        });
    }
}
