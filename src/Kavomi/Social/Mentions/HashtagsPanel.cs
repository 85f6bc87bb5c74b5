using System.Text.RegularExpressions;
using Extensions;
using Ravura.Models.VideoServer;
using UIManaging.Localization;

namespace UIManaging.Common.InputFields;

/// <summary>Offers hashtags, new ones too. A word that the user has finished becomes a hashtag by itself.</summary>
public sealed partial class HashtagsPanel : TagPanel<HashtagInfo, HashtagItemView>
{
    private const int MAX_HASHTAG_LENGTH = 25;
    private const int NOT_USED_YET = -1;

    /// <summary>Offers a hashtag that nobody has used yet, too.</summary>
    [Optional] private bool _suggestAddItem = true;

    [Optional] private bool _invokeClickedOnAutoComplete = true;

    [Inject] private IVideoRavura _ravura = null!;

    private readonly HashSet<string> _completed = [];
    private (string Text, int Caret) _seen;

    private (string Filter, HashtagInfo[] Found) _latest = ("", []);

    /// <summary>Null when a result was asked for and there is none.</summary>
    public event Action<HashtagInfo?>? HashtagItemClicked;

    protected override char Sign => '#';

    /// <summary>
    /// For owners without a rich field. A finished word, ending in a space or as long as can be, is taken at once, unless the panel only
    /// lists what there is.
    /// </summary>
    public async void Show(string filter)
    {
        var word = filter.TrimEnd(' ');
        if (await Offer(word) is not { } found) return;

        _latest = (word, found);
        if (!_invokeClickedOnAutoComplete || word == filter && word.Length < MAX_HASHTAG_LENGTH) return;

        if (word.Length > 0) ApplyLatestFilteringResult();
        Hide();
    }

    public override void Hide()
    {
        _latest = ("", []);
        base.Hide();
    }

    /// <summary>Reports the hashtag that is named exactly as what was last looked for.</summary>
    public void ApplyLatestFilteringResult()
    {
        var (filter, found) = _latest;
        if (filter.Length == 0 || found.Length == 0)
        {
            HashtagItemClicked?.Invoke(null);
            return;
        }

        if (Array.Find(found, hashtag => IsNamed(hashtag, filter)) is not { } named) return;

        _latest = ("", found);
        if (_invokeClickedOnAutoComplete) HashtagItemClicked?.Invoke(named);
    }

    protected override bool IsWordLetter(char letter) => char.IsLetterOrDigit(letter) || letter == '_';

    protected override async Task<HashtagInfo[]?> Find(string filter, CancellationToken token)
    {
        var result = await AskWhileWanted(() => _ravura.GetHashtags(filter, 0, MOST_OFFERS, token), token);
        if (!result.IsSuccess) return null;

        var found = result.Models.OrderByCloseness(filter, hashtag => hashtag.Name);
        var canBeAdded = _suggestAddItem && filter.Length is > 0 and <= MAX_HASHTAG_LENGTH;
        var isNew = canBeAdded && !Array.Exists(result.Models, hashtag => IsNamed(hashtag, filter));
        return isNew ? [new HashtagInfo { Name = filter, ViewsCount = NOT_USED_YET }, .. found] : [.. found];
    }

    protected override void OnOffered(HashtagItemView view) => view.ItemClicked += hashtag =>
    {
        Insert(RichInputFieldUtils.GetHashtagBindingData(hashtag));
        HashtagItemClicked?.Invoke(hashtag);
    };

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (InputField is null) return;

        var (text, caret) = (InputField.Text, InputField.IsFocused ? InputField.CaretPosition : -1);
        if (_seen == (text, caret)) return;

        _seen = (text, caret);
        foreach (var word in Words().Matches(text).Where(word => word.Index + word.Length != caret)) Complete(word.Value);
    }

    private static bool IsNamed(HashtagInfo hashtag, string name) => name.Equals(hashtag.Name, StringComparison.OrdinalIgnoreCase);

    /// <summary>Not what is part of another word or of an address.</summary>
    [GeneratedRegex(@"(?<![\w#&/])#\w{1,25}(?!\w)")]
    private static partial Regex Words();

    /// <summary>The user has gone on without choosing.</summary>
    private async void Complete(string word)
    {
        if (!_completed.Add(word)) return;

        var found = await Find(word[1..], default);
        _completed.Remove(word);
        if (IsDestroyed || Array.Find(found ?? [], hashtag => IsNamed(hashtag, word[1..])) is not { } hashtag) return;
        if (Words().Matches(InputField!.Text).FirstOrDefault(match => match.Value == word) is not { } place) return;

        var caret = InputField.CaretPosition;
        InputField.SelectRange(place.Index, place.Index + word.Length);
        InputField.ReplaceSelectedText(RichInputFieldUtils.GetHashtagBindingData(hashtag).CodePoint.ToString());
        InputField.CaretPosition = caret > place.Index ? Math.Max(caret - word.Length + 1, place.Index + 1) : caret;
    }
}

/// <summary>A hashtag, and how often its videos were watched.</summary>
public sealed class HashtagItemView : BaseContextDataView<HashtagInfo>
{
    [Expected] private Label _hashtag = null!;
    [Expected] private Label _views = null!;
    [Expected] private Button _button = null!;

    [Inject] private HashtagItemViewLocalization _localization = null!;

    /// <summary>Only until the view shows another hashtag.</summary>
    public event Action<HashtagInfo>? ItemClicked;

    protected override void OnCreated() => _button.OnClick += () => ItemClicked?.Invoke(ContextData!);

    protected override void OnInitialized()
    {
        _hashtag.Text = "# " + ContextData!.Name;
        _views.Text = ContextData.ViewsCount < 0 ? _localization.AddHashtagTitle
            : string.Format(_localization.ViewsCounterFormat, ContextData.ViewsCount.ToShortenedString());
    }

    protected override void BeforeCleanup() => ItemClicked = null;
}

public sealed class HashtagItemViewLocalization : LocalizedTexts
{
    public string ViewsCounterFormat => Text();
    public string AddHashtagTitle => Text();
}
