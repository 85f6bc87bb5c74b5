namespace Engine.UI;

/// <summary>A tag that a reader sees as one word and an editor treats as one letter, such as a mention.</summary>
/// <param name="Name">What shows.</param>
/// <param name="RichText">What is stored.</param>
/// <param name="CodePoint">The letter that stands for it in a field's plain text.</param>
public sealed record TextBinding(string Name, string RichText, char CodePoint);

/// <summary>The tags that rich input fields know, one register for all of them.</summary>
public sealed class TextBindings
{
    private const char FIRST = '\uE000';
    private const char LAST = '\uF8FF';

    private readonly Dictionary<string, TextBinding> _byRichText = [];
    private readonly TextBinding?[] _byCodePoint = new TextBinding?[LAST - FIRST + 1];
    private int _next;
    private (string Shown, string Text) _copied = ("", "");

    public static TextBindings Current => World.Current.Get<TextBindings>();

    public TextBinding? Find(char codePoint) => codePoint is >= FIRST and <= LAST ? _byCodePoint[codePoint - FIRST] : null;

    /// <summary>Registers a tag, unless it is known. Two tags can have the same name, such as a user's and that of one renamed.</summary>
    public TextBinding Add(string name, string richText)
    {
        if (_byRichText.TryGetValue(richText, out var known)) return known;

        // When all letters are taken, the oldest tag gives way.
        if (_byCodePoint[_next] is { } oldest) _byRichText.Remove(oldest.RichText);

        var binding = new TextBinding(name, richText, (char)(FIRST + _next));
        _byCodePoint[_next] = _byRichText[richText] = binding;
        _next = (_next + 1) % _byCodePoint.Length;
        return binding;
    }

    /// <summary>A text for the clipboard, where other programs can only read the names of its tags.</summary>
    internal string Copy(string text)
    {
        _copied = (string.Concat(text.Select(letter => Find(letter)?.Name ?? letter.ToString())), text);
        return _copied.Shown;
    }

    /// <summary>A text from the clipboard, with its tags when it was copied here.</summary>
    internal string Paste(string text) => text == _copied.Shown ? _copied.Text : text;

    /// <summary>The tag whose stored form begins at a place of a text.</summary>
    internal TextBinding? FindAt(string text, int index)
    {
        var end = text.IndexOf("</link>", index, StringComparison.Ordinal);
        return text[index] == '<' && end > 0 ? _byRichText.GetValueOrDefault(text[index..(end + "</link>".Length)]) : null;
    }
}
