namespace Engine.UI;

/// <summary>A field for plain text of a certain kind: names, numbers, addresses, passwords.</summary>
[Element("input")]
[Needs(typeof(Image))]
public class InputField : TextField
{
    /// <summary>Asked for each typed letter with the text and its place there; answers the letter to insert, '\0' for none. The last one of a chain decides.</summary>
    public Func<string, int, char, char>? OnValidateInput { get; set; }

    /// <summary>Enter was pressed.</summary>
    [Optional]
    public UIEvent<string> OnSubmit { get; set; } = new();

    protected override void OnEditEnded(EditEndReason reason)
    {
        if (reason == EditEndReason.KeyboardDone) OnSubmit.Invoke(Text);
    }

    private protected override bool ChecksLetters => base.ChecksLetters || OnValidateInput is not null;

    private protected override char Check(string text, int index, char letter)
    {
        var admitted = base.Check(text, index, letter);
        return admitted == NO_LETTER ? NO_LETTER : OnValidateInput?.Invoke(text, index, admitted) ?? admitted;
    }
}
