/*
 * Offers the deletion of the event whose id SetTargetEvent was given. A click opens a dialog, and
 * only its Yes button leads to ConfirmDeletion; the button itself is switched on and off in every
 * update by CanDelete.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Deletes one event of a timeline after asking; the only event of a level stays.</summary>
public sealed class DeleteTargetEventButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private LevelEditorPopupLocalization _localization = null!;

    /// <summary>
    /// Stays 0 until SetTargetEvent runs, so that call has to come before the first click.
    /// </summary>
    private long _targetEventId;

    /// <summary>
    /// A level with one event gives false, one with two gives true unless a deletion or a load is
    /// running. A missing level fails the pattern and gives false as well.
    /// </summary>
    private bool CanDelete =>
        _levelManager is { IsDeletingEvent: false, CurrentLevel.Event.Count: > 1 } && !_levelManager.IsLoadingAssets();

    public void SetTargetEvent(long eventId) => _targetEventId = eventId;

    protected override void OnCreated() => _button.OnClick += ShowDeletePopup;

    /// <summary>
    /// Brings the button up to date at once, so it does not show the state from before it was
    /// disabled until the next update.
    /// </summary>
    protected override void OnEnabled() => OnUpdate();

    protected override void OnUpdate() => _button.Interactable = CanDelete;

    private void ShowDeletePopup()
    {
        // The timeline may hand this button to another event while the dialog is open.
        var eventId = _targetEventId;
        _popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDarkV3,
            Title = _localization.DeleteClipPopupDescription,
            YesButtonText = _localization.DeleteClipConfirmButton,
            YesButtonSetTextColorRed = true,
            NoButtonText = _localization.DeleteClipCancelButton,
            OnYes = () => ConfirmDeletion(eventId),
        });
    }

    private void ConfirmDeletion(long eventId)
    {
        _levelManager.UnloadFaceAndVoice();
        _levelManager.DeleteEvent(eventId);
    }
}
