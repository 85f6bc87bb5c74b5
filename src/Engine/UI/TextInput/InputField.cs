namespace Engine.UI;

/// <summary>A field for plain text of a certain kind: names, numbers, addresses, passwords.</summary>
[Element("input")]
[Needs(typeof(Image))]
public class InputField : TextField
{
    private ContentType _contentType;
    private InputType _inputType;

    [Optional]
    public ContentType ContentType
    {
        get => _contentType;
        set
        {
            _contentType = value;
            if (value is ContentType.Password or ContentType.Pin) _inputType = InputType.Password;
            else if (value != ContentType.Custom)
                _inputType = value == ContentType.Autocorrected ? InputType.AutoCorrect : InputType.Standard;
            ShowText();
        }
    }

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

    /// <summary>
    /// Asked for each typed letter with the text and its place there; answers the letter to insert, '\0' for none. The last one of a chain
    /// decides.
    /// </summary>
    public Func<string, int, char, char>? OnValidateInput { get; set; }

    /// <summary>Enter was pressed in a field of one line.</summary>
    [Optional]
    public UIEvent<string> OnSubmit { get; set; } = new();

    protected override bool CanCopy => _inputType != InputType.Password;

    /// <summary>Longer texts stand in forms, which a button hands in.</summary>
    private protected override bool EnterAddsLine => true;

    protected override void OnEditEnded(EditEndReason reason)
    {
        if (reason == EditEndReason.KeyboardDone) OnSubmit.Invoke(Text);
    }

    protected override string Accept(string typed)
    {
        var frame = Frame.Replace("");
        var accepted = new System.Text.StringBuilder();
        foreach (var letter in typed)
        {
            if (CharacterLimit > 0 && frame.Text.Length >= CharacterLimit) break;
            if (letter < ' ' && (letter != '\n' || !IsMultiLine)) continue;
            if (!_contentType.Accepts(frame.Text, frame.SelectionEndPosition, letter)) continue;

            var validated = OnValidateInput?.Invoke(frame.Text, frame.SelectionEndPosition, letter) ?? letter;
            if (validated == '\0') continue;

            accepted.Append(validated);
            frame = frame.Replace(validated.ToString());
        }

        if (accepted.Length > 0 && char.IsHighSurrogate(accepted[^1])) accepted.Length--;
        return accepted.ToString();
    }

    private protected override IEnumerable<TextPart> ShowParts(string text, int start) =>
        base.ShowParts(_inputType == InputType.Password ? new string('•', text.Length) : text, start);
}
