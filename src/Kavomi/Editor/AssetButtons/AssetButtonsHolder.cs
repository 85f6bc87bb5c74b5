/*
 * Folds and unfolds a column of buttons and times the fading of their labels. A click on the arrow
 * flips _isCollapsed, plays one slot after another and schedules the labels to appear or
 * disappear. The slot of the camera reset button has its own rule: while collapsed it is open if
 * that button is active, while expanded it stays open. Label fades go through FadeLabels, which
 * replaces the pending one and updates the visibility button at the end.
 */
using System.Numerics;
using Engine.Tweens;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.AssetButtons;

/// <summary>
/// The column of asset buttons. Some fold away behind an arrow, and the labels fade once the user has had time to read them.
/// </summary>
public sealed class AssetButtonsHolder : Component
{
    private const double COLLAPSE_DURATION = 0.4;
    private const double RESET_BUTTON_DURATION = 0.2;
    private const double LABELS_TIMEOUT = 3;
    private const double LABELS_FADE_DURATION = 0.3;

    [Expected] private Button _collapseButton = null!;
    [Expected] private Transform _collapseIcon = null!;
    [Expected] private CameraResetButton _cameraResetButton = null!;
    [Expected] private FoldingSlot _cameraResetSlot = null!;
    [Expected] private FoldingSlot[] _collapsibleButtons = [];
    [Expected] private TextVisibilityButton _textVisibilityButton = null!;

    [Inject] private ILevelManager _levelManager = null!;

    private AssetButtonLabel[] _labels = [];
    private Motion? _collapsing;
    private Motion? _labelsFade;
    private bool _isCollapsed = true;

    protected override void OnCreated()
    {
        _labels = [.. GetComponentsInChildren<AssetButtonLabel>(includeInactive: true)];
        foreach (var slot in _collapsibleButtons) slot.Openness = 0;
        _cameraResetSlot.Openness = _cameraResetButton.Interactable ? 1 : 0;
        _collapseButton.OnClick += OnCollapseButtonClicked;
        _cameraResetButton.StateChanged += OnCameraResetButtonStateChanged;
        // The button's flag changes when a fade ends, hence the negation here; completing the
        // motion at once makes the tap take effect without a fade.
        _textVisibilityButton.Clicked += () => FadeLabels(!_textVisibilityButton.AreLabelsShown, delay: 0).Complete();
    }

    /// <summary>Shown again later, as after a take, it finds the event playing already.</summary>
    protected override void OnEnabled()
    {
        _levelManager.EventStarted += OnEditorLoaded;
        if (_isCollapsed && _levelManager.TargetCharacterAsset is not null) OnEditorLoaded();
    }

    protected override void OnDisabled() => _levelManager.EventStarted -= OnEditorLoaded;

    private void OnEditorLoaded()
    {
        // One start is enough for each time the column is enabled; later starts must not hide
        // labels that the user has brought back.
        _levelManager.EventStarted -= OnEditorLoaded;
        FadeLabels(areShown: false, LABELS_TIMEOUT);
    }

    private void OnCollapseButtonClicked()
    {
        if (_collapsing is { IsPlaying: true }) return;

        _isCollapsed = !_isCollapsed;
        // An active reset button already has its slot open, so it is left out of the motion;
        // otherwise it goes first. With four collapsible slots and an inactive reset button, five
        // slots take 0.08 seconds each.
        List<FoldingSlot> slots = _cameraResetButton.Interactable ? [.. _collapsibleButtons] : [_cameraResetSlot, .. _collapsibleButtons];
        if (_isCollapsed) slots.Reverse();
        var sequence = new Sequence();
        foreach (var slot in slots) sequence.Append(slot.OpenTo(!_isCollapsed, COLLAPSE_DURATION / slots.Count).With(Ease.Linear));
        sequence.Insert(0, _collapseIcon.TurnTo(new Vector3(0, 0, _isCollapsed ? 0 : 180), COLLAPSE_DURATION));
        _collapsing = sequence.With(Ease.InOutQuad).For(this).InRealTime().Play();
        // Labels wait until the column is open before they appear, and linger for 3 seconds once a
        // collapse starts.
        FadeLabels(!_isCollapsed, _isCollapsed ? LABELS_TIMEOUT : COLLAPSE_DURATION);
    }

    private void OnCameraResetButtonStateChanged(bool isActive)
    {
        // An expanded column shows the slot whatever the state; the next collapse decides from
        // Interactable.
        if (!_isCollapsed) return;

        // A quick change back would otherwise leave two motions writing the same Openness.
        MotionRunner.KillAllOf(_cameraResetSlot);
        _cameraResetSlot.OpenTo(isActive, RESET_BUTTON_DURATION).For(_cameraResetSlot).InRealTime().Play();
    }

    private Motion FadeLabels(bool areShown, double delay)
    {
        // Without this, a delayed hide could still run after the user has shown the labels.
        _labelsFade?.Kill();
        var sequence = new Sequence();
        foreach (var label in _labels) sequence.Insert(delay, label.Group.FadeTo(areShown ? 1 : 0, LABELS_FADE_DURATION));
        return _labelsFade = sequence.OnComplete(() => _textVisibilityButton.ChangeStateSilently(areShown)).For(this).InRealTime().Play();
    }
}

/// <summary>The name below an asset button.</summary>
public sealed class AssetButtonLabel : Component
{
    [Expected] public CanvasGroup Group { get; private set; } = null!;
}

/// <summary>Shows or hides the names of all asset buttons at once.</summary>
public sealed class TextVisibilityButton : BaseButton
{
    [Expected] private Icon _icon = null!;
    [Expected] private string _iconEnabled = "";
    [Expected] private string _iconDisabled = "";

    public bool AreLabelsShown { get; private set; } = true;

    /// <summary>
    /// Raises no Clicked, so the holder's handler does not start another fade.
    /// </summary>
    public void ChangeStateSilently(bool isActive)
    {
        AreLabelsShown = isActive;
        _icon.Symbol = isActive ? _iconEnabled : _iconDisabled;
    }

    /// <summary>The holder has the labels, and listens.</summary>
    protected override void OnClickHandler() { }
}
