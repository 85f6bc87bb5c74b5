namespace Engine.UI;

/// <summary>A text while it is edited, with what is selected in it; the caret alone when both positions are the same.</summary>
public readonly record struct TextEditFrame(string Text, int SelectionStartPosition, int SelectionEndPosition)
{
    public bool HasSelection => SelectionStartPosition != SelectionEndPosition;

    public string SelectedText => Text[SelectionStartPosition..SelectionEndPosition];

    /// <summary>The text with something in the place of the selection, and the caret behind it.</summary>
    public TextEditFrame Replace(string inserted) => Replace(SelectionStartPosition, SelectionEndPosition, inserted);

    public TextEditFrame Replace(int start, int end, string inserted) =>
        new(string.Concat(Text.AsSpan(0, start), inserted, Text.AsSpan(end)), start + inserted.Length, start + inserted.Length);
}
