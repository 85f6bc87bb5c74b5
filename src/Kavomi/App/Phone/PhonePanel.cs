using Engine.Windowing;
using SDL;

namespace Kavomi.Phone;

/// <summary>
/// A panel that asks the user something. Whoever asks always gets an answer, also when the panel is closed without a choice
/// or when the program ends.
/// </summary>
public abstract class PhonePanel<T> : Component, ISelectHandler, IKeyHandler
{
    [Expected] private Overlay _overlay = null!;

    private TaskCompletionSource<T>? _answer;

    /// <summary>The answer when nothing was chosen.</summary>
    protected abstract T NoChoice { get; }

    bool ISelectHandler.KeepsSelection => _answer is not null;

    /// <summary>Closes without a choice.</summary>
    public void Close() => Answer(NoChoice);

    void ISelectHandler.OnSelect() { }

    void ISelectHandler.OnDeselect() { }

    /// <summary>The back key closes the panel and not the page behind.</summary>
    bool IKeyHandler.OnKey(KeyDown key)
    {
        if (key.Key != SDL_Keycode.SDLK_ESCAPE) return false;

        Close();
        return true;
    }

    void IKeyHandler.OnText(string text) { }

    void IKeyHandler.OnComposition(TextComposed composition) { }

    protected Task<T> OpenAsync()
    {
        _answer?.TrySetResult(NoChoice);
        _answer = new TaskCompletionSource<T>();
        _overlay.Open();
        TakeKeys();
        return _answer.Task;
    }

    protected void Answer(T answer)
    {
        var asked = _answer;
        _answer = null;
        _overlay.Close();
        if (EventSystem.Current.Selected == SceneObject) EventSystem.Current.Select(null);
        asked?.TrySetResult(answer);
    }

    protected override void OnCreated()
    {
        _overlay.OnClosed += Close;
        EventSystem.Current.SelectionChanged += OnSelectionChanged;
    }

    protected override void OnDestroyed()
    {
        EventSystem.Current.SelectionChanged -= OnSelectionChanged;
        _answer?.TrySetResult(NoChoice);
    }

    /// <summary>When a field of the panel has done its work, the keys are the panel's again.</summary>
    private void OnSelectionChanged(SceneObject? selected)
    {
        if (selected == null && _answer is not null) World.Current.MainThread.Post(TakeKeys);
    }

    private void TakeKeys()
    {
        if (_answer is not null && EventSystem.Current.Selected == null) EventSystem.Current.Select(SceneObject);
    }
}
