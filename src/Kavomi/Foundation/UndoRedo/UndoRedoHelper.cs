namespace Common.UndoRedo;

/// <summary>The history of edits: what can be undone and what can be redone.</summary>
public class UndoRedoHelper
{
    private readonly Stack<UserCommand> _undo = [];
    private readonly Stack<UserCommand> _redo = [];

    public bool UndoNotEmpty => _undo.Count > 0;

    public bool RedoNotEmpty => _redo.Count > 0;

    /// <summary>Remembers an edit; whoever made it executes it.</summary>
    public void RegisterCommand(UserCommand command)
    {
        _undo.Push(command);
        DisposeAll(_redo);
    }

    public void Undo()
    {
        if (!_undo.TryPop(out var command)) return;

        command.CancelCommand();
        _redo.Push(command);
    }

    public void Redo()
    {
        if (!_redo.TryPop(out var command)) return;

        command.ExecuteCommand();
        _undo.Push(command);
    }

    public void Clear()
    {
        DisposeAll(_undo);
        DisposeAll(_redo);
    }

    private static void DisposeAll(Stack<UserCommand> commands)
    {
        while (commands.TryPop(out var command)) command.Dispose();
    }
}
