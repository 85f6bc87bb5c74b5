namespace Common.UndoRedo;

/// <summary>The history of edits: what can be undone and what can be redone.</summary>
public class UndoRedoHelper
{
    private readonly List<UserCommand> _undo = [];
    private readonly List<UserCommand> _redo = [];

    public bool UndoNotEmpty => _undo.Count > 0;

    public bool RedoNotEmpty => _redo.Count > 0;

    /// <summary>The last one that holds. As long as it stays the same, so does what is edited.</summary>
    public UserCommand? LatestEdit => _undo.LastOrDefault();

    /// <summary>Remembers an edit; whoever made it executes it.</summary>
    public void RegisterCommand(UserCommand command)
    {
        _undo.Add(command);
        DisposeAll(_redo);
    }

    /// <summary>Drops an edit that did not come about.</summary>
    public void Forget(UserCommand command)
    {
        _undo.Remove(command);
        _redo.Remove(command);
    }

    /// <summary>False when the edit could not be taken back.</summary>
    public Task<bool> Undo() => RunNewest(_undo, _redo, static command => command.CancelCommand());

    /// <summary>False when the edit did not come about again.</summary>
    public Task<bool> Redo() => RunNewest(_redo, _undo, static command => command.ExecuteCommand());

    public void Clear()
    {
        DisposeAll(_undo);
        DisposeAll(_redo);
    }

    /// <summary>An edit that breaks off with an exception is in neither list afterwards: nobody knows how far it came.</summary>
    private static Task<bool> RunNewest(List<UserCommand> from, List<UserCommand> to, Action<UserCommand> run)
    {
        if (from is not [.., var command]) return Task.FromResult(true);

        from.RemoveAt(from.Count - 1);
        to.Add(command);
        try
        {
            run(command);
        }
        catch
        {
            to.Remove(command);
            throw;
        }

        return command.Outcome;
    }

    private static void DisposeAll(List<UserCommand> commands)
    {
        foreach (var command in commands) command.Dispose();
        commands.Clear();
    }
}
