namespace Engine.UI;

/// <summary>Remembers how a text was before each edit. Letters typed one after the other count as one edit.</summary>
internal sealed class TextHistory
{
    private const int MOST_STEPS = 100;

    private readonly LinkedList<TextEditFrame> _before = [];
    private readonly Stack<TextEditFrame> _undone = [];
    private int _typingEnd = -1;

    public void Record(TextEditFrame last, TextEditFrame next)
    {
        _undone.Clear();
        var isTyped = !last.HasSelection && next.Text.Length == last.Text.Length + 1 && !char.IsWhiteSpace(next.Text[Math.Max(next.SelectionEndPosition - 1, 0)]);
        var continues = isTyped && last.SelectionEndPosition == _typingEnd;
        _typingEnd = isTyped ? next.SelectionEndPosition : -1;
        if (continues) return;

        _before.AddLast(last);
        if (_before.Count > MOST_STEPS) _before.RemoveFirst();
    }

    public TextEditFrame? Undo(TextEditFrame now)
    {
        if (_before.Last is not { } last) return null;

        _before.RemoveLast();
        _undone.Push(now);
        _typingEnd = -1;
        return last.Value;
    }

    public TextEditFrame? Redo(TextEditFrame now)
    {
        if (!_undone.TryPop(out var next)) return null;

        _before.AddLast(now);
        return next;
    }

    public void Clear()
    {
        _before.Clear();
        _undone.Clear();
        _typingEnd = -1;
    }
}
