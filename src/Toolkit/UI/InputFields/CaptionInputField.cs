using System.Numerics;
using Extensions;

namespace UIManaging.Common.InputFields;

/// <summary>
/// The field in which a caption is written on the picture: as large as its text, and typed into until it is done. It shows the very lines
/// and the very size that the film will have.
/// </summary>
public class CaptionInputField : RichInputField
{
    private const float MOST_OF_HEIGHT = 0.55f;
    private const float SMALLEST_FONT_SIZE = 10f;
    private const float SHRINKING_STEP = 0.95f;

    /// <summary>Stands before a break that is no user's, where there is no space, as in Japanese. It can't be seen.</summary>
    private const string WRAP_IN_WORD = "\u200B";

    [Optional] private float _horizontalPadding = 110f;

    /// <summary>Of a caption that was wrapped before; null wraps at the edge of the picture.</summary>
    private float? _lineWidth;

    /// <summary>As the user wants it. A text that has no room at this size gets a smaller one.</summary>
    public float FontSize
    {
        get;
        set
        {
            (field, _lineWidth) = (value, null);
            Refresh();
        }
    }

    public float ShownFontSize => TextLabel.FontSize;

    private Label TargetText => TextLabel.Text.Length > 0 || Placeholder == null ? TextLabel : Placeholder;

    public void Refresh() => Fit(isTyping: false);

    public void SetAlignment(TextAlignment alignment)
    {
        if (TextLabel.Alignment == alignment) return;

        Refresh();
        TextLabel.Alignment = alignment;
        RoutineSource.Instance.ExecuteAtEndOfFrame(RefreshCaret);
    }

    /// <summary>The caption with a line break wherever it wraps on the screen.</summary>
    public string GetParsedText()
    {
        var wraps = TextLabel.ConvertCharacterInfoToStringIndexes(TextLabel.GetExpectedNewLineIndexes());
        var text = Text.InsertNewLinesIfNotAdded(wraps);
        for (var i = wraps.Count - 1; i >= 0; i--)
        {
            var lineEnd = wraps[i] + i;
            if (text[lineEnd - 1] != ' ') text = text.Insert(lineEnd, WRAP_IN_WORD);
        }

        return text;
    }

    /// <summary>Shows a parsed text in the same lines, until another size wraps it anew.</summary>
    public void SetParsedText(string text)
    {
        // Users end a line without a space, wrapping leaves one.
        var unwrapped = text.Replace(WRAP_IN_WORD + "\n", "").Replace(" \n", " ");
        _lineWidth = unwrapped == text ? null : TextLabel.GetPreferredSize(text).X;
        Text = unwrapped;
        Refresh();
    }

    /// <summary>Nobody can tap a mention or hashtag in a film, so it is only a name.</summary>
    protected override string Accept(string typed) =>
        base.Accept(string.Concat(typed.Select(letter => TextBindings.Current.Find(letter)?.Name ?? letter.ToString())));

    protected override void OnCreated()
    {
        base.OnCreated();
        FontSize = TextLabel.FontSize;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BlocksDeselection = true;
        OnValueChanged += OnTextChanged;
        if (Placeholder != null) Placeholder.Wraps = false;
    }

    protected override void OnDisabled()
    {
        OnValueChanged -= OnTextChanged;
        BlocksDeselection = false;
        base.OnDisabled();
    }

    private void OnTextChanged(string text)
    {
        if (text.Length == 0) _lineWidth = null;
        Fit(isTyping: true);
    }

    private void Fit(bool isTyping)
    {
        var widest = _lineWidth ?? Screen.WIDTH - 2f * _horizontalPadding;
        for (var size = FontSize; ; size *= SHRINKING_STEP)
        {
            TextLabel.FontSize = size;
            if (Placeholder != null) Placeholder.FontSize = size;
            var margin = isTyping ? 2f * TargetText.GetPreferredSize("W").X : 0f;
            var width = Math.Min(TargetText.GetPreferredSize().X + margin, widest);
            var height = TargetText.GetPreferredSize(width).Y;
            ((RectTransform)Transform).SetSize(new Vector2(width, height));
            if (height <= Screen.HEIGHT * MOST_OF_HEIGHT || size < SMALLEST_FONT_SIZE) return;
        }
    }
}
