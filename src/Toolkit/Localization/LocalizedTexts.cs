using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace UIManaging.Localization;

/// <summary>
/// The texts of one family of screens. A property's term is named after the class and itself: FeedLocalization.RemixVideoHeader
/// stands in a file of "content/texts" as FEED_REMIX_VIDEO_HEADER.
/// </summary>
public abstract partial class LocalizedTexts
{
    private const string ENDING = "Localization";

    protected string Text([CallerMemberName] string property = "") => Terms.Current.Get(TermOf(property));

    protected string TermOf(string property) => WordStart().Replace(GetType().Name.Replace(ENDING, "") + property, "_").ToUpperInvariant();

    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])")]
    private static partial Regex WordStart();
}

/// <summary>Shows a term on a label: <c>&lt;text term="ENTRY_LOG_IN"/&gt;</c>. What code writes there instead stays.</summary>
[Implied]
public sealed class LocalizedText : Component
{
    [Expected] private Label _label = null!;
    [Expected] private string _term = "";

    private string? _written;
    private long? _count;

    public string Term
    {
        get => _term;
        set
        {
            _term = value;
            Restore();
        }
    }

    /// <summary>Of what the text names; null where there is no number.</summary>
    public long? Count
    {
        get => _count;
        set
        {
            _count = value;
            Refresh();
        }
    }

    /// <summary>Shows the term again in place of what was written over it.</summary>
    public void Restore() =>
        _label.Text = _written = _count is { } count ? Terms.Current.GetCounted(_term, count) : Terms.Current.Get(_term);

    protected override void OnEnabled()
    {
        Terms.Current.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Terms.Current.Changed -= Refresh;

    private void Refresh()
    {
        if (_written is null || _label.Text == _written) Restore();
    }
}

public static class LabelExtensions
{
    /// <summary>Shows a number, and puts the term that stands beside it into the form for so many.</summary>
    public static void SetCount(this Label label, long count, string? shown = null)
    {
        label.Text = shown ?? $"{count}";
        foreach (var neighbour in label.Transform.Parent!.Children)
            if (neighbour.GetComponent<LocalizedText>() is { } caption) caption.Count = count;
    }

    /// <summary>Shows the text, or without one that of the label's own term; a label without a term is emptied.</summary>
    public static void SetTextOrTerm(this Label? label, string? text)
    {
        if (label == null) return;

        if (text is null && label.GetComponent<LocalizedText>() is { } own) own.Restore();
        else label.Text = text ?? "";
    }
}
