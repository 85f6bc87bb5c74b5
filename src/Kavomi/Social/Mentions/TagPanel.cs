using Engine.Input;
using Engine.Windowing;
using Extensions;
using Ravura.Results;
using SDL;

namespace UIManaging.Common.InputFields;

/// <summary>
/// Watches a field for a word that begins with a sign such as "@", offers what fits, and puts the chosen tag in the place of the
/// word. Taps on the offers leave the field in use.
/// </summary>
public abstract class TagPanel<TItem, TView> : Component where TView : BaseContextDataView<TItem>
{
    protected const int MOST_OFFERS = 20;

    private const float MOST_ROWS_IN_VIEW = 4.5f;

    private static readonly TimeSpan TYPING_PAUSE = TimeSpan.FromSeconds(0.2);

    [Expected] private ViewSpawner _rows = null!;
    [Expected] private RectTransform _body = null!;

    /// <summary>Makes the panel a list that keeps its size, and says this when nothing fits.</summary>
    [Optional] private SceneObject? _noMatchText;

    /// <summary>The row that Enter takes.</summary>
    [Optional] private Color _markedColor = Color.WHITE with { A = 0.08f };

    private readonly LatestAttempt _search = new();
    private string? _watchedWord;
    private Button[] _offers = [];
    private int _marked;

    public event Action? OnPanelShown;

    public event Action? OnPanelHidden;

    /// <summary>Named where the panel is used; without it the owner says what is looked for.</summary>
    [Optional] public RichInputField? InputField { get; set; }

    public bool IsActive => _body.SceneObject.IsActive;

    protected abstract char Sign { get; }

    private bool IsTouched => IsActive && InputQueue.Current.Touches.Any(touch => _body.GetWorldRect().Contains(touch.Position));

    /// <summary>For a button beside the field: begins a tag at the caret, as if the user had typed the sign.</summary>
    public void Show()
    {
        if (InputField is not { } field) return;

        field.Select();
        if (FindWord(field) is not null) return;

        var followsWord = field.CaretPosition > 0 && !char.IsWhiteSpace(field.Text[field.CaretPosition - 1]);
        field.ReplaceSelectedText(followsWord ? $" {Sign}" : $"{Sign}");
    }

    public virtual void Hide()
    {
        _search.Cancel();
        SetShown(false);
    }

    protected abstract bool IsWordLetter(char letter);

    /// <summary>Null when the server refuses; the former offers stay then.</summary>
    protected abstract Task<TItem[]?> Find(string filter, CancellationToken token);

    /// <summary>Over a broken line too, until the word has changed.</summary>
    protected Task<T> AskWhileWanted<T>(Func<Task<T>> ask, CancellationToken token) where T : Result =>
        Persistently.Ask(ask, () => !token.IsCancellationRequested && !IsDestroyed);

    protected abstract void OnOffered(TView view);

    /// <summary>Puts a tag in the place of what stands between the sign and the caret; what was composed there need not be a word.</summary>
    protected void Insert(TextBinding tag)
    {
        if (InputField is not { } field || _watchedWord is null) return;

        var start = field.Text[..field.CaretPosition].LastIndexOf(Sign);
        if (start < 0) return;

        field.SelectRange(start, field.CaretPosition);
        field.ReplaceSelectedText(tag.CodePoint + " ");
    }

    /// <summary>Answers what is offered now; null when the search failed or a newer one took its place.</summary>
    protected async Task<TItem[]?> Offer(string filter, TimeSpan pause = default)
    {
        var token = _search.Begin();
        await Task.Delay(pause);
        if (token.IsCancellationRequested) return null;

        var found = await Find(filter, token);
        if (token.IsCancellationRequested || found is null) return null;

        SetShown(found.Length > 0 || _noMatchText != null);
        if (_noMatchText != null) _noMatchText.SetActive(found.Length == 0);
        else _body.SetHeight(Math.Min(found.Length, MOST_ROWS_IN_VIEW) * _rows.ViewTemplate.Rect!.Height);
        var views = _rows.Spawn<TItem, TView>(found).ToArray();
        foreach (var view in views) OnOffered(view);
        _offers = [.. views.Select(view => view.GetComponent<Button>()).OfType<Button>()];
        Mark(0);
        return found;
    }

    protected override void OnUpdate()
    {
        if (InputField is not { } field) return;

        field.FocusKeepingAreas.Add(_body);
        var word = field.IsFocused ? FindWord(field) : null;
        // The tap on an offer also ends what is being composed, and must not find another offer, or none, for that.
        if (word == _watchedWord || IsTouched) return;

        _watchedWord = word;
        if (word is null) Hide();
        else OfferAfterPause(word);
    }

    protected override void OnDisabled()
    {
        _watchedWord = null;
        Hide();
    }

    private bool TakeKey(KeyDown key)
    {
        if (_offers.Length == 0) return false;

        switch (key.Key)
        {
            case SDL_Keycode.SDLK_DOWN or SDL_Keycode.SDLK_UP:
                Mark(Math.Clamp(_marked + (key.Key == SDL_Keycode.SDLK_DOWN ? 1 : -1), 0, _offers.Length - 1));
                return true;
            case SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER or SDL_Keycode.SDLK_TAB:
                _offers[_marked].OnClick.Invoke();
                return true;
            default:
                return false;
        }
    }

    private void Mark(int index)
    {
        _marked = index;
        for (var i = 0; i < _offers.Length; i++) _offers[i].GetComponent<Image>()!.Color = i == index ? _markedColor : Color.CLEAR;
        if (index < _offers.Length) _offers[index].GetComponentInParent<ScrollView>()?.Reveal((RectTransform)_offers[index].Transform, 0);
    }

    private async void OfferAfterPause(string word) => await Offer(word, TYPING_PAUSE);

    /// <summary>What stands between the sign and the caret; null when there is no such word.</summary>
    private string? FindWord(RichInputField field)
    {
        var (text, caret) = (field.Text, field.CaretPosition);
        var start = caret;
        while (start > 0 && IsWordLetter(text[start - 1])) start--;
        var isTagged = start > 0 && text[start - 1] == Sign && (start == 1 || !char.IsLetterOrDigit(text[start - 2]));
        return isTagged ? text[start..caret] : null;
    }

    private void SetShown(bool isShown)
    {
        if (IsActive == isShown) return;

        _body.SceneObject.SetActive(isShown);
        if (InputField is { } field && (isShown || field.KeyFilter == TakeKey)) field.KeyFilter = isShown ? TakeKey : null;
        (isShown ? OnPanelShown : OnPanelHidden)?.Invoke();
    }
}
