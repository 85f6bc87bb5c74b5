/*
 * Swaps two buttons: the activator, shown while the last take may be deleted, and the confirming
 * button that replaces it after a tap. ShowConfirmingUI starts the second step; a timeout, a touch
 * elsewhere or being disabled leads back to the first. Every way out goes through Display, which
 * ends the confirming step and sets the activator. Initialize ties this to the level's events and
 * CleanUp unties it.
 */
using Engine.Input;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Deletes the last take in two steps: the first tap shows the real delete button for a few seconds.</summary>
public sealed class DeleteLastEventUIManager : Component
{
    private const float CONFIRM_DELETE_DISPLAY_TIME = 5f;

    [Expected] private DeleteLastEventButton _deleteLastEventButton = null!;
    [Expected] private Button _deleteButtonActivator = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private IDeleteEventFeatureControl _deleteEventFeatureControl = null!;

    /// <summary>
    /// The time at which the confirming step lapses, or null outside that step. Opened at 10, it
    /// lapses at 15.
    /// </summary>
    private double? _confirmingUntil;

    /// <summary>
    /// False when the level has no last event, so an empty level shows neither button.
    /// </summary>
    private bool CanDeleteLastEvent => _levelManager.GetLastEvent() is { } last && _deleteEventFeatureControl.CanDeleteEvent(last);

    public void Initialize()
    {
        _levelManager.RecordingStarted += Hide;
        _levelManager.RecordingCancelled += RefreshState;
        _levelManager.EventSaved += RefreshState;
        _levelManager.EventDeleted += RefreshState;
        RefreshState();
    }

    public void CleanUp()
    {
        _levelManager.EventDeleted -= RefreshState;
        _levelManager.EventSaved -= RefreshState;
        _levelManager.RecordingCancelled -= RefreshState;
        _levelManager.RecordingStarted -= Hide;
        HideConfirmingUI();
    }

    /// <summary>Presses whichever of the two buttons shows, for the keyboard.</summary>
    public void PressShownButton()
    {
        if (!IsActiveAndEnabled) return;

        // DeleteEvent leaves the confirming step open; it closes when EventDeleted arrives, or
        // earlier by the timeout or a touch elsewhere.
        if (_confirmingUntil is not null) _deleteLastEventButton.DeleteEvent();
        else if (_deleteButtonActivator.IsActiveAndEnabled) ShowConfirmingUI();
    }

    protected override void OnCreated() => _deleteButtonActivator.OnClick += ShowConfirmingUI;

    protected override void OnDisabled() => HideConfirmingUI();

    protected override void OnUpdate()
    {
        _deleteButtonActivator.Interactable = !_levelManager.IsDeletingEvent;
        if (_confirmingUntil is not { } until) return;

        var area = _deleteLastEventButton.SceneObject.Rect!.GetWorldRect();
        // Only touches that begin now count, so a finger that lands on the button and slides off
        // does not close it.
        var isTouchedElsewhere = InputQueue.Current.Touches.Any(touch => touch.Phase == TouchPhase.Began && !area.Contains(touch.Position));
        if (isTouchedElsewhere || Time.Now >= until) HideConfirmingUI();
    }

    private void ShowConfirmingUI()
    {
        // The keyboard path skips the activator's Interactable, so a running deletion is checked
        // for again.
        if (_levelManager.IsDeletingEvent) return;

        _confirmingUntil = Time.Now + CONFIRM_DELETE_DISPLAY_TIME;
        _deleteButtonActivator.SetActive(false);
        _deleteLastEventButton.Show();
    }

    private void HideConfirmingUI()
    {
        // Without this check, disabling the object or cleaning up would bring back an activator
        // that Hide or RefreshState had put away.
        if (_confirmingUntil is not null) Display(true);
    }

    private void RefreshState() => Display(CanDeleteLastEvent);

    private void Hide() => Display(false);

    private void Display(bool display)
    {
        _confirmingUntil = null;
        _deleteLastEventButton.Hide();
        _deleteButtonActivator.SetActive(display);
    }
}
