using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews;

/// <summary>Asks on the whole screen, and then once more. Closes with true only after the second yes.</summary>
public sealed class LeaveCrewPopup : BasePopup<LeaveCrewPopupConfiguration>
{
    [Inject] private PopupManager _popupManager = null!;

    public void OnCloseButtonClicked() => Hide(false);

    public void OnLeaveButtonClicked() => _popupManager.Open(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDarkV3,
        Title = "Are you sure?",
        Description = "Are you sure you want to leave the crew?",
        YesButtonText = "Leave",
        YesButtonSetTextColorRed = true,
        NoButtonText = "Cancel",
        OnYes = () => Hide(true),
        OnNo = OnCloseButtonClicked,
    });

    protected override void OnConfigure(LeaveCrewPopupConfiguration configuration) { }
}
