namespace UIManaging.Pages.LevelEditor;

/// <summary>The panels that lie over an editor, each with the state that it was opened from.</summary>
public sealed class EditorStateHistory<TState> where TState : struct, Enum
{
    private readonly List<(object Panel, TState OpenedFrom)> _panels = [];

    /// <summary>A panel that is open already keeps the state that it noted first.</summary>
    public void Open(object panel, TState currentState)
    {
        if (IndexOf(panel) < 0) _panels.Add((panel, currentState));
    }

    public TState? OpenedFrom(object panel) => IndexOf(panel) is >= 0 and var index ? _panels[index].OpenedFrom : null;

    /// <summary>The state to return to; none while another panel lies on top, which then returns there instead.</summary>
    public TState? Close(object panel)
    {
        var index = IndexOf(panel);
        if (index < 0) return null;

        var openedFrom = _panels[index].OpenedFrom;
        _panels.RemoveAt(index);
        if (index == _panels.Count) return openedFrom;

        _panels[index] = _panels[index] with { OpenedFrom = openedFrom };
        return null;
    }

    /// <summary>The page below the panels has moved on. False when there are none.</summary>
    public bool ChangeBelow(TState state)
    {
        if (_panels.Count == 0) return false;

        _panels[0] = _panels[0] with { OpenedFrom = state };
        return true;
    }

    public void Clear() => _panels.Clear();

    private int IndexOf(object panel) => _panels.FindIndex(entry => entry.Panel.Equals(panel));
}
