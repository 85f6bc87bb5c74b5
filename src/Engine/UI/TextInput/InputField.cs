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

    protected override string AcceptLetter(TextEditFrame frame, string letter)
    {
        var accepted = "";
        foreach (var part in letter)
        {
            if (!_contentType.Accepts(frame.Text, frame.SelectionEndPosition, part)) return "";

            var validated = OnValidateInput?.Invoke(frame.Text, frame.SelectionEndPosition, part) ?? part;
            if (validated == '\0') return "";

            accepted += validated;
            frame = frame.Replace(validated.ToString());
        }

        return accepted;
    }

    private protected override IEnumerable<TextPart> ShowParts(string text, int start) =>
        base.ShowParts(_inputType == InputType.Password ? Hide(text) : text, start);
}
