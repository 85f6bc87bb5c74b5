using System.Text;

namespace Engine.UI;

/// <summary>
/// A field for texts with mentions, hashtags and emoji. Each tag is a single letter of the plain text, so that it can only
/// be deleted as a whole; the rich text has it in the form in which texts are stored.
/// </summary>
[Element("rich-input")]
[Needs(typeof(Image))]
public class RichInputField : TextField
{
    private const string MARK = "<mark=";
    private const string MARK_END = "</mark>";

    private readonly List<(int Position, string Tag)> _marks = [];
    private ContentType _contentType;
    private InputType _inputType;
    private LiveProcessingFilter? _filter;
    private LiveDecorationFilter? _decoration;
    private string? _decorated;
    private TextEditFrame? _unfiltered;
    private TextEditFrame _lastRichFrame;
    private System.Numerics.Vector2 _size;

    [Optional]
    public ContentType ContentType
    {
        get => _contentType;
        set
        {
            _contentType = value;
            if (value is ContentType.Password or ContentType.Pin) InputType = InputType.Password;
        }
    }

    /// <summary>The field hides a password only when no filter on its object decides how it shows.</summary>
    [Optional]
    public InputType InputType
    {
        get => _inputType;
        set
        {
            _inputType = value;
            ShowText();
        }
    }

    /// <summary>Raised when the field has grown or shrunk with its text.</summary>
    [Optional]
    public UIEvent<System.Numerics.Vector2> OnSizeChanged { get; set; } = new();

    /// <summary>The text with its tags as they are stored.</summary>
    public string RichText
    {
        get => Expand(Text.Length);
        set => SetRichText(value, isSilent: false);
    }

    protected override bool CanCopy => _inputType != InputType.Password && _decoration == null;

    private protected override int MostLetters =>
        _filter is { IsActiveAndEnabled: true, MostLetters: > 0 and var most } ? most : CharacterLimit;

    public void SetRichTextWithoutNotify(string text) => SetRichText(text, isSilent: true);

    public void Clear() => Text = "";

    /// <summary>Puts a text in the place of the selected one, as if it had been typed.</summary>
    public void ReplaceSelectedText(string text) => Edit(Frame.Replace(text));

    /// <summary>The place in the rich text that belongs to one in the plain text.</summary>
    public int GetRichTextPosition(int position) => Expand(Math.Clamp(position, 0, Text.Length)).Length;

    /// <summary>Shows another form of the text at once; a decoration filter calls it while nobody types.</summary>
    public void ShowDecorated(string text)
    {
        _decorated = text;
        ShowText();
        _decorated = null;
    }

    protected override void OnCreated()
    {
        _filter = GetComponent<LiveProcessingFilter>();
        _decoration = GetComponent<LiveDecorationFilter>();
        base.OnCreated();
    }

    protected override void OnRectSizeChanged()
    {
        base.OnRectSizeChanged();
        var size = ((RectTransform)Transform).Size;
        if (size == _size) return;

        _size = size;
        OnSizeChanged.Invoke(size);
    }

    protected internal override void OnLateUpdate()
    {
        if (_unfiltered is { } last)
        {
            _unfiltered = null;
            Edit(Frame, last);
        }

        if (IsFocused) FollowCaret();
        base.OnLateUpdate();
    }

    protected override TextEditFrame Filter(TextEditFrame frame, TextEditFrame last)
    {
        _marks.Clear();
        return _filter is { IsActiveAndEnabled: true } filter ? filter.ProcessTextEditUpdate(frame, last) : frame;
    }

    /// <summary>Code sets a text first and then places the caret, so filters look at it when both are done.</summary>
    protected override void OnTextSet(TextEditFrame last)
    {
        _marks.Clear();
        _unfiltered ??= last;
    }

    protected override string AcceptLetter(TextEditFrame frame, string letter)
    {
        var isAccepted = TextBindings.Current.Find(letter[0]) is not null
            || letter.All(part => _contentType.Accepts(frame.Text, frame.SelectionEndPosition, part));
        return isAccepted ? letter : "";
    }

    private protected override string ToClipboard(string text) => TextBindings.Current.Copy(text);

    private protected override string FromClipboard(string text) => TextBindings.Current.Paste(text);

    private protected override IEnumerable<TextPart> ShowParts(string text, int start)
    {
        if (_decorated is not null || _decoration != null)
        {
            yield return new TextPart(_decorated ?? _decoration!.ProcessText(text, CaretPosition), start, TextPartKind.Plain);
            yield break;
        }

        if (_inputType == InputType.Password)
        {
            yield return new TextPart(Hide(text), start, TextPartKind.Plain);
            yield break;
        }

        var bindings = TextBindings.Current;
        var (mark, plainStart) = (0, 0);
        for (var i = 0; i <= text.Length; i++)
        {
            var binding = i < text.Length ? bindings.Find(text[i]) : null;
            var isMarked = mark < _marks.Count && _marks[mark].Position <= start + i;
            if (binding is null && !isMarked && i < text.Length) continue;

            if (i > plainStart) yield return new TextPart(text[plainStart..i], start + plainStart, TextPartKind.Plain);
            plainStart = i;
            for (; mark < _marks.Count && _marks[mark].Position <= start + i; mark++)
                yield return new TextPart(_marks[mark].Tag, start + i, TextPartKind.Tag);
            if (binding is null) continue;

            yield return new TextPart(binding.RichText, start + i, TextPartKind.Binding);
            plainStart = i + 1;
        }
    }

    private void FollowCaret()
    {
        var frame = Frame;
        var rich = new TextEditFrame(
            RichText, GetRichTextPosition(frame.SelectionStartPosition), GetRichTextPosition(frame.SelectionEndPosition));
        var last = _lastRichFrame;
        _lastRichFrame = rich;
        if (_filter is { IsActiveAndEnabled: true } filter && rich != last && rich.Text == last.Text)
            filter.OnRichTextEditUpdate(rich, last);

        if (_decoration is not { IsActiveAndEnabled: true } decoration) return;

        var shown = TextLabel.Text;
        if (decoration.UpdateFilter(ref shown)) ShowDecorated(shown);
    }

    private void SetRichText(string text, bool isSilent)
    {
        var plain = new StringBuilder(text.Length);
        var marks = new List<(int, string)>();
        var bindings = TextBindings.Current;
        for (var i = 0; i < text.Length;)
        {
            if (text[i] == '<' && bindings.FindAt(text, i) is { } binding)
            {
                plain.Append(binding.CodePoint);
                i += binding.RichText.Length;
            }
            else if (text[i] == '<' && MarkLengthAt(text, i) is var length and > 0)
            {
                marks.Add((plain.Length, text.Substring(i, length)));
                i += length;
            }
            else
            {
                plain.Append(text[i++]);
            }
        }

        var isSame = plain.Equals(Text);
        if (isSilent) SetTextWithoutNotify(plain.ToString());
        else Text = plain.ToString();
        if (isSame && marks.SequenceEqual(_marks)) return;

        _marks.Clear();
        _marks.AddRange(marks);
        ShowText();
    }

    private static int MarkLengthAt(string text, int index)
    {
        if (string.CompareOrdinal(text, index, MARK_END, 0, MARK_END.Length) == 0) return MARK_END.Length;
        if (string.CompareOrdinal(text, index, MARK, 0, MARK.Length) != 0) return 0;
        return text.IndexOf('>', index) - index + 1;
    }

    /// <summary>The stored form of the first letters.</summary>
    private string Expand(int length)
    {
        var rich = new StringBuilder(Text.Length);
        var bindings = TextBindings.Current;
        var mark = 0;
        for (var i = 0; i <= length; i++)
        {
            // A place beside a mark lies before its end and behind its start.
            for (; mark < _marks.Count && _marks[mark].Position == i && (i < length || length == Text.Length); mark++)
                rich.Append(_marks[mark].Tag);
            if (i == length) break;

            if (bindings.Find(Text[i]) is { } binding) rich.Append(binding.RichText);
            else rich.Append(Text[i]);
        }

        return rich.ToString();
    }
}
