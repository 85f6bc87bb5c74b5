/*
 * Puts two questions before leaving a crew: the leave button only opens a dialog on top, whose yes
 * hides this popup with true, and no request is sent from here, so the leaving is up to whoever
 * reads the result.
 */
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews;

/// <summary>Asks on the whole screen, and then once more. Closes with true only after the second yes.</summary>
public sealed class LeaveCrewPopup : BasePopup<LeaveCrewPopupConfiguration>
{
    [Inject] private PopupManager _popupManager = null!;

    public void OnCloseButtonClicked() => Hide(false);

    /// <summary>
    /// The no of the dialog runs OnCloseButtonClicked, so it closes this popup too and does not
    /// lead back to the first question.
    /// </summary>
    public void OnLeaveButtonClicked() => _popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDarkV3,
        Title = Terms.Current.Get("ARE_YOU_SURE"),
        Description = Terms.Current.Get("CREW_LEAVE_TEXT"),
        YesButtonText = Terms.Current.Get("CREW_LEAVE_CONFIRM"),
        YesButtonSetTextColorRed = true,
        NoButtonText = Terms.Current.Get("POPUP_CANCEL"),
        OnYes = () => Hide(true),
        OnNo = OnCloseButtonClicked,
    }, onTop: true);

    protected override void OnConfigure(LeaveCrewPopupConfiguration configuration) { }
}
