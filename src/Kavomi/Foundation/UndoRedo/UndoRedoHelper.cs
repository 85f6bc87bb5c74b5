namespace Common.UndoRedo;

/// <summary>The history of edits: what can be undone and what can be redone.</summary>
public class UndoRedoHelper
{
    private readonly List<UserCommand> _undo = [];
    private readonly List<UserCommand> _redo = [];

    public bool UndoNotEmpty => _undo.Count > 0;

    public bool RedoNotEmpty => _redo.Count > 0;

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
    public Task<bool> Undo()
    {
        var command = MoveNewest(_undo, _redo);
        command?.CancelCommand();
        return command?.Outcome ?? Task.FromResult(true);
    }

    /// <summary>False when the edit did not come about again.</summary>
    public Task<bool> Redo()
    {
        var command = MoveNewest(_redo, _undo);
        command?.ExecuteCommand();
        return command?.Outcome ?? Task.FromResult(true);
    }

    public void Clear()
    {
        DisposeAll(_undo);
        DisposeAll(_redo);
    }

    private static UserCommand? MoveNewest(List<UserCommand> from, List<UserCommand> to)
    {
        if (from is not [.., var command]) return null;

        from.RemoveAt(from.Count - 1);
        to.Add(command);
        return command;
    }

    private static void DisposeAll(List<UserCommand> commands)
    {
        foreach (var command in commands) command.Dispose();
        commands.Clear();
    }
}
