/*
 * Turns a list of source parts into one tagless text, plus lists of looks, links and pictures that
 * point into it by letter index. Parse runs each part through Add, which appends plain letters
 * directly and sends the rest through Read; Read finds bracketed tags and hands them to Apply,
 * which changes the look, starts or ends a link, or adds a letter. They share the length of _text
 * as the current place, so a picture must record its place before its letter is appended. Clean
 * runs last and keeps the length, so the recorded places stay valid.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine.UI;

/// <summary>A stretch of a text that can be tapped.</summary>
/// <param name="Id">What the tag names.</param>
/// <param name="Start">Place of the first letter in the text without tags.</param>
/// <param name="Length">Letters of the text without tags.</param>
internal readonly record struct LinkSpan(string Id, int Start, int Length);

/// <summary>
/// The look holds up to the Start of the next span, or to the end of the text for the last one.
/// </summary>
internal readonly record struct StyleSpan(int Start, TextStyle Style);

internal readonly record struct InlineSprite(int Position, SpriteGlyph Glyph);

internal enum TextPartKind
{
    /// <summary>Shown as it is.</summary>
    Plain,
    Rich,

    /// <summary>Markup that stands for a single letter of the source.</summary>
    Binding,

    /// <summary>A tag that changes the look of the parts behind it.</summary>
    Tag,

    /// <summary>Typed, but not yet confirmed in the input method.</summary>
    Composed,
}

/// <summary>A piece of a source text, and where in it the piece begins.</summary>
internal readonly record struct TextPart(string Text, int Start, TextPartKind Kind);

/// <summary>
/// A text taken apart into letters and looks. What is no known tag stays in the text as it was typed, and what was never
/// closed ends with the text.
/// </summary>
internal sealed class Markup
{
    /// <summary>Stands in the text where a picture is drawn.</summary>
    public const char SPRITE = '\uFFFC';

    private readonly StringBuilder _text = new();
    private readonly List<(string Tag, TextStyle Former)> _open = [];
    private readonly Look _look;
    private readonly SpriteSheet? _sprites;
    private TextStyle _style;
    private (string Id, int Start)? _link;
    /// <summary>
    /// One source index for each letter of _text; null when the text and its source match letter
    /// for letter.
    /// </summary>
    private List<int>? _sourceIndexes;
    /// <summary>
    /// Source place behind the last part, given for an index past the last letter.
    /// </summary>
    private int _sourceEnd;

    private Markup(TextStyle style, Look look, SpriteSheet? sprites) => (_style, _look, _sprites) = (style, look, sprites);

    public string Text { get; private set; } = "";

    /// <summary>The looks in their order; the first one begins at 0.</summary>
    public List<StyleSpan> Styles { get; } = [];

    public List<LinkSpan> Links { get; } = [];

    public List<InlineSprite> Sprites { get; } = [];

    public static Markup Parse(IReadOnlyList<TextPart> parts, TextStyle style, Look look, SpriteSheet? sprites)
    {
        var markup = new Markup(style, look, sprites);
        markup.Styles.Add(new StyleSpan(0, style));
        // A single part from 0 with nothing to read needs no index list, as each letter stands
        // where it stood in the source. Composed text is not let through, since it must be
        // underlined.
        if (parts is [{ Kind: TextPartKind.Plain or TextPartKind.Rich, Start: 0 } only] && (only.Kind == TextPartKind.Plain || !only.Text.Contains('<')))
        {
            markup.Text = Clean(only.Text);
            return markup;
        }

        markup._sourceIndexes = new List<int>(parts.Sum(part => part.Text.Length) + 1);
        foreach (var part in parts) markup.Add(part);
        // Cleaning waits until the parts are joined, because the halves of a surrogate pair could
        // come from two of them.
        markup.Text = Clean(markup._text.ToString());
        return markup;
    }

    /// <summary>Where a letter of <see cref="Text"/> stands in the source.</summary>
    public int SourceIndexOf(int index) =>
        _sourceIndexes is null ? index : index < _sourceIndexes.Count ? _sourceIndexes[index] : _sourceEnd;

    /// <summary>Letters that would break the picture become ones that can be drawn; the length stays.</summary>
    private static string Clean(string text)
    {
        for (var i = 0; i < text.Length; i++)
        {
            if (IsBroken(text, i) || text[i] is '\r' or '\t' or '\v' or '\u2028' or '\u2029') return CleanAll(text);
        }

        return text;
    }

    /// <summary>
    /// Swaps letters one for one, so "\r\n" stays two letters, a zero width space and a line feed,
    /// and no index into the text moves.
    /// </summary>
    private static string CleanAll(string text) => string.Create(text.Length, text, static (clean, source) =>
    {
        for (var i = 0; i < clean.Length; i++)
        {
            clean[i] = source[i] switch
            {
                '\r' => LineBreaker.ZERO_WIDTH_SPACE,
                '\t' => ' ',
                '\v' or '\u2028' or '\u2029' => '\n',
                _ when IsBroken(source, i) => '\uFFFD',
                var letter => letter,
            };
        }
    });

    private static bool IsBroken(string text, int index)
    {
        var letter = text[index];
        if (char.IsHighSurrogate(letter)) return index + 1 >= text.Length || !char.IsLowSurrogate(text[index + 1]);
        return char.IsLowSurrogate(letter) && (index == 0 || !char.IsHighSurrogate(text[index - 1]));
    }

    private void Add(TextPart part)
    {
        var (outside, first) = (_style, _sourceIndexes!.Count);
        if (part.Kind is TextPartKind.Plain or TextPartKind.Composed)
        {
            if (part.Kind == TextPartKind.Composed) SetStyle(outside with { IsUnderlined = true });
            for (var i = 0; i < part.Text.Length; i++) Append(part.Text[i], part.Start + i);
        }
        else
        {
            Read(part.Text, part.Start);
        }

        // A binding counts as one source letter: at 5 with the value "abc", its three letters all
        // get index 5 and the end is 6.
        _sourceEnd = part.Start + part.Kind switch { TextPartKind.Tag => 0, TextPartKind.Binding => 1, _ => part.Text.Length };
        // Returning here leaves the look in force for the parts behind the tag; the other kinds go
        // back to the look from before them.
        if (part.Kind == TextPartKind.Tag) return;

        SetStyle(outside);
        if (_link is not null) CloseLink();
        if (part.Kind == TextPartKind.Binding) CollectionsMarshal.AsSpan(_sourceIndexes)[first..].Fill(part.Start);
    }

    private void Read(string source, int start)
    {
        var isLiteral = false;
        for (var i = 0; i < source.Length; i++)
        {
            if (source[i] == '<' && FindEnd(source, i) is var end && end > 0)
            {
                var tag = source.AsSpan(i + 1, end - i - 1);
                if (tag is "noparse" or "/noparse") isLiteral = tag is "noparse";
                // The noparse tags themselves are taken out even while literal, or the stretch
                // could not end; other tags inside it fall through and stay as text.
                if (tag is "noparse" or "/noparse" || (!isLiteral && Apply(tag, start + i)))
                {
                    i = end;
                    continue;
                }
            }

            // A refused tag adds only its "<" here; the letters behind it are then read one by
            // one.
            Append(source[i], start + i);
        }
    }

    /// <summary>Tags are short; searching further would make many open brackets slow.</summary>
    private static int FindEnd(string source, int start)
    {
        var length = Math.Min(source.Length - start, 2048);
        // Another "<" before the ">" means that the first begins no tag, so in "a < b <i>" only
        // "<i>" is found.
        var end = source.AsSpan(start + 1, length - 1).IndexOfAny('>', '<');
        return end >= 0 && source[start + 1 + end] == '>' ? start + 1 + end : -1;
    }

    private void Append(char letter, int sourceIndex)
    {
        _text.Append(letter);
        _sourceIndexes!.Add(sourceIndex);
    }

    /// <summary>
    /// False leaves the tag in the text as it was typed; true means that it is used up.
    /// </summary>
    private bool Apply(ReadOnlySpan<char> tag, int sourceIndex)
    {
        if (tag.Length == 0) return false;
        if (tag[0] == '/') return Close(tag[1..]);
        if (tag[0] == '#') return Open("color", ReadColor(tag) is { } shortColor ? _style with { Color = shortColor } : null);

        var split = tag.IndexOfAny('=', ' ');
        var name = (split < 0 ? tag : tag[..split]).ToString().ToLowerInvariant();
        var value = split < 0 ? default : tag[(split + 1)..].Trim().Trim('"');
        switch (name)
        {
            case "b":
                // 400 becomes 700 and 600 becomes 800; bold inside bold gets heavier still.
                return Open(name, _style with { Weight = Math.Max(_style.Weight + 200, 700) });
            case "i":
                return Open(name, _style with { IsSlanted = true });
            case "u":
                return Open(name, _style with { IsUnderlined = true });
            case "s":
                return Open(name, _style with { IsStruck = true });
            case "nobr":
                return Open(name, _style with { KeepsTogether = true });
            case "color":
                return Open(name, ReadColor(value) is { } color ? _style with { Color = color } : null);
            case "mark":
                return Open(name, ReadColor(value) is { } mark ? _style with { Mark = mark } : null);
            case "size":
                return Open(name, ReadSize(value, _style.Size) is { } size ? _style with { Size = size } : null);
            case "indent":
                // Percent and signed values count from the font size, not from the indent in
                // force: at size 40, "50%" gives 20.
                return Open(name, ReadSize(value, _style.Size) is { } indent ? _style with { Indent = indent } : null);
            case "style":
                return Open(name, _look.ApplyTo(_style, value.ToString()));
            case "link":
                if (_link is not null) CloseLink();
                _link = (value.ToString(), _text.Length);
                return true;
            case "br":
                Append('\n', sourceIndex);
                return true;
            case "sprite":
                return AddSprite(value, sourceIndex);
            default:
                return false;
        }
    }

    private bool Open(string tag, TextStyle? style)
    {
        if (style is null) return false;

        _open.Add((tag, _style));
        SetStyle(style.Value);
        return true;
    }

    private bool Close(ReadOnlySpan<char> tag)
    {
        var split = tag.IndexOf('=');
        var name = (split < 0 ? tag : tag[..split]).ToString().ToLowerInvariant();
        if (name == "link")
        {
            CloseLink();
            return true;
        }

        var opened = _open.FindLastIndex(each => each.Tag == name);
        // A known closing tag with nothing to close is still used up; an unknown one stays in the
        // text.
        if (opened < 0) return name is "b" or "i" or "u" or "s" or "nobr" or "color" or "mark" or "size" or "indent" or "style";

        // Tags may overlap: what was opened after this one stays in force, as far as it can be told.
        SetStyle(_open[opened].Former);
        // Tags opened later go too: in "<b><i>x</b>y</i>", "</b>" brings back the look from before
        // "<b>", and "</i>" then finds no entry and changes nothing.
        _open.RemoveRange(opened, _open.Count - opened);
        return true;
    }

    /// <summary>
    /// Does nothing when no link is open, so a stray "&lt;/link&gt;" adds no span.
    /// </summary>
    private void CloseLink()
    {
        if (_link is { } link) Links.Add(new LinkSpan(link.Id, link.Start, _text.Length - link.Start));
        _link = null;
    }

    private void SetStyle(TextStyle style)
    {
        _style = style;
        // Two changes at one place leave one span, so the starts strictly rise and only the last
        // span can be empty. This needs the first span, which Parse adds.
        if (Styles[^1].Start == _text.Length) Styles[^1] = new StyleSpan(_text.Length, style);
        else Styles.Add(new StyleSpan(_text.Length, style));
    }

    private bool AddSprite(ReadOnlySpan<char> value, int sourceIndex)
    {
        var name = value.ToString().Replace("index=", "").Replace("name=", "").Trim('"', ' ');
        // The look's sheet is asked only when no sheet was given, not when the given one lacks the
        // name.
        if ((_sprites ?? _look.Sprites)?.Find(name) is not { } glyph) return false;

        Sprites.Add(new InlineSprite(_text.Length, glyph));
        Append(SPRITE, sourceIndex);
        return true;
    }

    private Color? ReadColor(ReadOnlySpan<char> text) => Color.TryParse(_look.Resolve(text.ToString()), null, out var color) ? color : null;

    /// <summary>Reads "40", "120%" or "+4".</summary>
    private static float? ReadSize(ReadOnlySpan<char> text, float current)
    {
        var isPercent = text.EndsWith("%");
        var isRelative = text.StartsWith("+") || text.StartsWith("-");
        if (!float.TryParse(text.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) return null;

        // At size 40, "120%" gives 48 and "+4" gives 44; percent is tested first, so "+10%" gives
        // 4, not 44.
        var size = isPercent ? current * number / 100f : isRelative ? current + number : number;
        return float.IsFinite(size) ? Math.Clamp(size, 0f, 2000f) : null;
    }
}
