namespace Engine.UI;

/// <summary>What a field has held since one began to type in it. The letters of a word are taken back together.</summary>
internal sealed class TextHistory
{
    private const int MOST_STATES = 100;

    private readonly List<TextEditFrame> _states = [];
    private int _current;

    /// <summary>1 while letter after letter is typed, -1 while they are deleted.</summary>
    private int _run;

    public void Begin(TextEditFrame frame)
    {
        _states.Clear();
        _states.Add(frame);
        (_current, _run) = (0, 0);
    }

    /// <summary>To be told in each frame, when all who correct an edit have done so.</summary>
    public void Note(TextEditFrame frame)
    {
        var last = _states[_current];
        if (frame.Text == last.Text)
        {
            if (frame != last) _run = 0;
            _states[_current] = frame;
            return;
        }

        _states.RemoveRange(_current + 1, _states.Count - _current - 1);
        if (ContinuesRun(last, frame)) _states[_current] = frame;
        else _states.Add(frame);

        if (_states.Count > MOST_STATES) _states.RemoveAt(0);
        _current = _states.Count - 1;
    }

    /// <summary>The text some changes before, or after for a positive number; as far as they are known.</summary>
    public TextEditFrame Go(int changes)
    {
        (_current, _run) = (Math.Clamp(_current + changes, 0, _states.Count - 1), 0);
        return _states[_current];
    }

    private bool ContinuesRun(TextEditFrame last, TextEditFrame frame)
    {
        var start = Math.Min(last.SelectionStartPosition, frame.SelectionStartPosition);
        var change = frame.Text.Length - last.Text.Length;
        var longer = change > 0 ? frame.Text : last.Text;
        var isOneLetter = change != 0 && !last.HasSelection && TextSteps.Next(longer, start) == start + Math.Abs(change);
        var former = _run;
        _run = isOneLetter ? Math.Sign(change) : 0;
        return isOneLetter && _run == former && !char.IsWhiteSpace(longer[start]);
    }
}
