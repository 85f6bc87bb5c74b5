namespace Engine.UI;

/// <summary>On the object of a rich input field: sees every edit, and answers with the text that shall stand.</summary>
public abstract class LiveProcessingFilter : Component
{
    /// <summary>The filter never leaves more letters than these; 0 when it does not count them.</summary>
    public virtual int MostLetters => 0;

    /// <param name="textEditFrame">The text after the edit.</param>
    /// <param name="lastTextEditFrame">The text before it; answering this one takes the edit back.</param>
    public abstract TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame);

    /// <summary>The caret or the selection moved without an edit. Both frames hold the rich text.</summary>
    public virtual void OnRichTextEditUpdate(TextEditFrame richTextEditFrame, TextEditFrame lastRichTextEditFrame) { }
}

/// <summary>On the object of a rich input field: shows the text in another form than it is stored, as passwords are.</summary>
public abstract class LiveDecorationFilter : Component
{
    public abstract string ProcessText(string text, int caretPosition);

    /// <summary>Where the caret stands in the shown text.</summary>
    public virtual int DetermineProcessedCaret(string text, int caretPosition, string processedText) => caretPosition;

    /// <summary>Where the caret stands in the stored text.</summary>
    public virtual int DetermineCaret(string text, string processedText, int processedCaretPosition) => processedCaretPosition;

    /// <summary>Asked once a frame while one types: true when the text shall show in another form now.</summary>
    public virtual bool UpdateFilter(ref string processedText, bool lastUpdate = false) => false;
}
