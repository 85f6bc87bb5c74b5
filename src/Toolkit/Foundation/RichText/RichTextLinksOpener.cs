using System.Numerics;
using Engine.Device;
using Engine.Input;

namespace Common;

/// <summary>Opens the web address behind a tapped link of the label on the same object.</summary>
[Needs(typeof(Label))]
public class RichTextLinksOpener : Component, IPointerClickHandler
{
    private Label _label = null!;

    /// <summary>How far beside a link a tap still counts.</summary>
    [Optional] public Vector2 HitboxIncrement { get; set; } = new(10, 10);

    public void OnPointerClick(PointerData pointer)
    {
        if (FindIntersectingLink(InputQueue.Current.PointerPosition) is { } link) HandleLink(link);
    }

    protected virtual void HandleLink(LinkInfo link) => Browser.Current.Open(link.Id);

    protected override void OnCreated() => _label = GetComponent<Label>()!;

    private LinkInfo? FindIntersectingLink(Vector2 screenPoint)
    {
        var place = _label.Transform.InverseTransformPoint(new Vector3(screenPoint, 0));
        var letters = _label.Letters;
        foreach (var link in _label.Links)
        {
            var stretches = letters.Skip(link.FirstLetter).Take(link.LetterCount)
                .Where(letter => _label.Overflow != TextOverflow.Page || letter.Page == _label.Page)
                .GroupBy(static letter => letter.Line);
            if (stretches.Any(stretch => IsHit(stretch, place.X, place.Y))) return link;
        }

        return null;
    }

    /// <summary>The letters of a link on one line form one rectangle.</summary>
    private bool IsHit(IEnumerable<LetterInfo> stretch, float x, float y) =>
        x >= stretch.Min(static letter => letter.Left) - HitboxIncrement.X
        && x <= stretch.Max(static letter => letter.Right) + HitboxIncrement.X
        && y >= stretch.Min(static letter => letter.Descender) - HitboxIncrement.Y
        && y <= stretch.Max(static letter => letter.Ascender) + HitboxIncrement.Y;
}

/// <summary>Leaves what a link does to others.</summary>
public class RichTextLinkHandler : RichTextLinksOpener
{
    /// <summary>Raised with the link's id and its visible text.</summary>
    public event Action<string, string>? HyperlinkHandled;

    protected override void HandleLink(LinkInfo link) => HyperlinkHandled?.Invoke(link.Id, link.Text);
}
