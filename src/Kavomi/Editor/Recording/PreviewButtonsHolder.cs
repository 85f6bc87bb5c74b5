/*
 * Ties the visibility of a cancel button to the level player's preview events. LevelPreviewStarted
 * shows the object and registers the button for the back key, if Init allowed it; completion or
 * cancellation goes through Hide, which undoes both. While an event loads, the button cannot be
 * pressed.
 */
using Extensions;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Shows a cancel button, which the back key presses too, while a preview plays.</summary>
public sealed class PreviewButtonsHolder : Component
{
    [Expected] private Button _cancelPreviewButton = null!;

    [Inject] private ILevelPlayer _levelManager = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private bool _allowPreviewCancellation;

    /// <summary>
    /// Read only when a preview starts, so a change does not affect one that is already playing.
    /// Until Init is called no button appears.
    /// </summary>
    public void Init(bool allowPreviewCancellation) => _allowPreviewCancellation = allowPreviewCancellation;

    public void SetInteractable(bool enable) => _cancelPreviewButton.Interactable = enable;

    protected override void OnCreated()
    {
        _cancelPreviewButton.OnClick += OnPreviewCancelClick;
        // Subscribed on creation and not on enabling, because Hide deactivates this object and it
        // must still hear the next preview start.
        _levelManager.LevelPreviewStarted += OnPreviewStarted;
        _levelManager.LevelPreviewCompleted += Hide;
        _levelManager.EventPreviewCompleted += Hide;
        _levelManager.PreviewCancelled += Hide;
        _levelManager.EventLoadingStarted += OnEventLoadingStarted;
        _levelManager.EventLoadingCompleted += OnEventLoadingCompleted;
        Hide();
    }

    protected override void OnDestroyed()
    {
        _levelManager.EventLoadingCompleted -= OnEventLoadingCompleted;
        _levelManager.EventLoadingStarted -= OnEventLoadingStarted;
        _levelManager.PreviewCancelled -= Hide;
        _levelManager.EventPreviewCompleted -= Hide;
        _levelManager.LevelPreviewCompleted -= Hide;
        _levelManager.LevelPreviewStarted -= OnPreviewStarted;
    }

    private void OnPreviewStarted()
    {
        SceneObject.SetActive(_allowPreviewCancellation);
        if (_allowPreviewCancellation) _backButtonEventHandler.AddButton(_cancelPreviewButton.SceneObject, OnPreviewCancelClick);
    }

    /// <summary>
    /// Only asks the player to cancel; the button goes away when PreviewCancelled arrives.
    /// </summary>
    private void OnPreviewCancelClick() => _levelManager.CancelPreview(PreviewCleanMode.KeepFirstEvent);

    private void OnEventLoadingStarted() => SetInteractable(false);

    private void OnEventLoadingCompleted() => SetInteractable(true);

    private void Hide()
    {
        // Also runs when nothing was registered, for instance on creation or after a preview that
        // may not be cancelled, so RemoveButton has to cope with an unknown button.
        _backButtonEventHandler.RemoveButton(_cancelPreviewButton.SceneObject);
        SceneObject.SetActive(false);
    }
}
