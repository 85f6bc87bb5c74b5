using Extensions;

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

    private CancellationTokenSource? _tokenSource;
    private string? _filter;

    /// <summary>Named where the panel is used.</summary>
    [Optional] public RichInputField InputField { get; set; } = null!;

    protected abstract char Sign { get; }

    protected abstract bool IsWordLetter(char letter);

    /// <summary>Null when the server does not answer; the former offers stay then.</summary>
    protected abstract Task<TItem[]?> Find(string filter, CancellationToken token);

    protected abstract void OnOffered(TView view);

    /// <summary>Puts a tag in the place of the word before the caret.</summary>
    protected void Insert(TextBinding tag)
    {
        if (FindWord() is not { } word) return;

        InputField.SelectRange(InputField.CaretPosition - word.Length - 1, InputField.CaretPosition);
        InputField.ReplaceSelectedText(tag.CodePoint + " ");
    }

    protected override void OnStarted() => InputField.FocusKeepingAreas.Add(_body);

    protected override void OnUpdate()
    {
        var filter = InputField.IsFocused ? FindWord() : null;
        if (filter == _filter) return;

        _filter = filter;
        Offer(filter);
    }

    protected override void OnDisabled()
    {
        _filter = null;
        Offer(null);
    }

    /// <summary>What stands between the sign and the caret; null when there is no such word.</summary>
    private string? FindWord()
    {
        var (text, caret) = (InputField.Text, InputField.CaretPosition);
        var start = caret;
        while (start > 0 && IsWordLetter(text[start - 1])) start--;
        var isTagged = start > 0 && text[start - 1] == Sign && (start == 1 || !char.IsLetterOrDigit(text[start - 2]));
        return isTagged ? text[start..caret] : null;
    }

    private async void Offer(string? filter)
    {
        _tokenSource.CancelAndDispose();
        _tokenSource = null;
        if (filter is null)
        {
            _body.SceneObject.SetActive(false);
            return;
        }

        var search = _tokenSource = new CancellationTokenSource();
        await Task.Delay(TYPING_PAUSE);
        if (_tokenSource != search) return;

        var found = await Find(filter, search.Token);
        if (_tokenSource != search || found is null) return;

        _body.SceneObject.SetActive(found.Length > 0);
        _body.SetHeight(Math.Min(found.Length, MOST_ROWS_IN_VIEW) * _rows.ViewTemplate.Rect!.Height);
        foreach (var view in _rows.Spawn<TItem, TView>(found)) OnOffered(view);
    }
}
