using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using Engine.UI;

namespace UIManaging.Localization;

/// <summary>
/// The texts of one family of screens. A property's term is named after the class and itself: FeedLocalization.RemixVideoHeader
/// stands in "content/texts/terms.csv" as FEED_REMIX_VIDEO_HEADER.
/// </summary>
public abstract partial class LocalizedTexts
{
    private const string ENDING = "Localization";

    protected string Text([CallerMemberName] string property = "") =>
        Terms.Current.Get(WordStart().Replace(GetType().Name.Replace(ENDING, "") + property, "_").ToUpperInvariant());

    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])")]
    private static partial Regex WordStart();
}

/// <summary>Shows a term on a label: <c>&lt;text term="ENTRY_LOG_IN"/&gt;</c>.</summary>
[Implied]
public sealed class LocalizedText : Component
{
    [Expected] private Label _label = null!;
    [Expected] private string _term = "";

    public string Term
    {
        get => _term;
        set
        {
            _term = value;
            Refresh();
        }
    }

    protected override void OnEnabled()
    {
        Terms.Current.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Terms.Current.Changed -= Refresh;

    private void Refresh() => _label.Text = Terms.Current.Get(_term);
}
