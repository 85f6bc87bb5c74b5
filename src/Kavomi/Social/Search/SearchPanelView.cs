/*
 * Turns the raw changes of an input field into events for a search. Each change passes through
 * OnInputChanged, which notes a new text and its time, and OnUpdate raises InputCompleted once
 * that text has rested for the delay. An emptied field takes another way out: InputCleared comes
 * at once and InputCompleted not at all. Texts set without notice raise neither; they only bring
 * the remembered text and the controls up to date.
 */
namespace UIManaging.Common.SearchPanel;

/// <summary>A field for searching. It reports a text once the user has stopped typing for a moment.</summary>
public class SearchPanelView : Component, IPointerClickHandler
{
    private const double INPUT_COMPLETE_DELAY = 0.25;

    [Expected] private InputField _searchInput = null!;
    [Expected] private Button _clearInputButton = null!;

    /// <summary>Taps inside it leave the field focused.</summary>
    [Optional] private RectTransform? _ignoredArea;

    private string _previousInput = "";
    private double _lastInputTime;
    private bool _hasNewInput;

    public event Action<string>? InputCompleted;

    public event Action? InputCleared;

    /// <summary>Told the text that goes.</summary>
    public event Action<string>? ClearInputButtonClicked;

    public event Action<string>? InputOnSubmit;

    /// <summary>The field got the focus, or lost it.</summary>
    public event Action<bool>? KeyboardVisibilityChanged;

    public event Action? Tapped;

    public event Action<string>? OnSelect;

    public event Action<string>? OnDeselect;

    /// <summary>Told whether there is a text.</summary>
    protected event Action<bool>? ControlsVisibilityChanged;

    public bool HasInput => Text.Length > 0;

    /// <summary>Setting it counts as typing.</summary>
    public string Text { get => _searchInput.Text; set => _searchInput.Text = value; }

    public string PlaceholderText { get => _searchInput.PlaceholderText; set => _searchInput.PlaceholderText = value; }

    public void Select() => _searchInput.Select();

    public void Deselect() => _searchInput.Deselect();

    /// <summary>
    /// The text is announced before it is emptied, since afterwards handlers could no longer be
    /// told what it was.
    /// </summary>
    public void Clear()
    {
        ClearInputButtonClicked?.Invoke(Text);
        Text = "";
    }

    public void ClearWithoutNotify() => SetTextWithoutNotify("");

    /// <summary>
    /// Drops a report that is still pending and remembers the text as the previous one, so that
    /// OnUpdate does not report it later.
    /// </summary>
    public void SetTextWithoutNotify(string text)
    {
        _searchInput.SetTextWithoutNotify(text);
        (_previousInput, _hasNewInput) = (text, false);
        ShowControls();
    }

    void IPointerClickHandler.OnPointerClick(PointerData pointer) => Tapped?.Invoke();

    protected override void OnCreated()
    {
        _searchInput.OnValueChanged += OnInputChanged;
        _searchInput.OnSubmit += text => InputOnSubmit?.Invoke(text);
        _searchInput.OnBeginEdit += _ => OnFocusChanged(true);
        _searchInput.OnEndEdit += _ => OnFocusChanged(false);
        if (_ignoredArea != null) _searchInput.FocusKeepingAreas.Add(_ignoredArea);
        _clearInputButton.OnClick += Clear;
        _clearInputButton.SceneObject.SetActive(HasInput);
    }

    protected override void OnUpdate()
    {
        // Measured from the last new text: letters typed at 0, 0.1 and 0.2 seconds give one
        // report, in the first frame at or after 0.45.
        if (!_hasNewInput || !HasInput || Time.UnscaledNow - _lastInputTime < INPUT_COMPLETE_DELAY) return;

        // Lowered before the event, so that a handler that sets another text can raise it again.
        _hasNewInput = false;
        InputCompleted?.Invoke(Text);
    }

    private void ShowControls()
    {
        _clearInputButton.SceneObject.SetActive(HasInput);
        ControlsVisibilityChanged?.Invoke(HasInput);
    }

    private void OnFocusChanged(bool isFocused)
    {
        (isFocused ? OnSelect : OnDeselect)?.Invoke(Text);
        KeyboardVisibilityChanged?.Invoke(isFocused);
    }

    private void OnInputChanged(string text)
    {
        ShowControls();
        // A change of case alone, such as from ann to Ann, is not a new text and asks for no
        // report.
        _hasNewInput = !text.Equals(_previousInput, StringComparison.OrdinalIgnoreCase);
        if (_hasNewInput) (_previousInput, _lastInputTime) = (text, Time.UnscaledNow);
        if (!HasInput) InputCleared?.Invoke();
    }
}
