namespace UIManaging.Common.SearchPanel;

/// <summary>A field for searching. It reports a text once the user has stopped typing for a moment.</summary>
public sealed class SearchPanelView : Component
{
    private const double INPUT_COMPLETE_DELAY = 0.25;

    [Expected] private InputField _searchInput = null!;
    [Expected] private Button _clearInputButton = null!;

    private string _previousInput = "";
    private double _lastInputTime;
    private bool _hasNewInput;

    public event Action<string>? InputCompleted;

    public event Action? InputCleared;

    /// <summary>Told the text that goes.</summary>
    public event Action<string>? ClearInputButtonClicked;

    public event Action<string>? InputOnSubmit;

    public bool HasInput => Text.Length > 0;

    /// <summary>Setting it counts as typing.</summary>
    public string Text { get => _searchInput.Text; set => _searchInput.Text = value; }

    public string PlaceholderText { get => _searchInput.PlaceholderText; set => _searchInput.PlaceholderText = value; }

    public void Select() => _searchInput.Select();

    public void Deselect() => _searchInput.Deselect();

    public void Clear()
    {
        ClearInputButtonClicked?.Invoke(Text);
        Text = "";
    }

    public void ClearWithoutNotify() => SetTextWithoutNotify("");

    public void SetTextWithoutNotify(string text)
    {
        _searchInput.SetTextWithoutNotify(text);
        _clearInputButton.SceneObject.SetActive(HasInput);
    }

    protected override void OnCreated()
    {
        _searchInput.OnValueChanged += OnInputChanged;
        _searchInput.OnSubmit += text => InputOnSubmit?.Invoke(text);
        _clearInputButton.OnClick += Clear;
        _clearInputButton.SceneObject.SetActive(HasInput);
    }

    protected override void OnUpdate()
    {
        if (!_hasNewInput || !HasInput || Time.UnscaledNow - _lastInputTime < INPUT_COMPLETE_DELAY) return;

        _hasNewInput = false;
        InputCompleted?.Invoke(Text);
    }

    private void OnInputChanged(string text)
    {
        _clearInputButton.SceneObject.SetActive(HasInput);
        _hasNewInput = !text.Equals(_previousInput, StringComparison.OrdinalIgnoreCase);
        if (_hasNewInput) (_previousInput, _lastInputTime) = (text, Time.UnscaledNow);
        if (!HasInput) InputCleared?.Invoke();
    }
}
