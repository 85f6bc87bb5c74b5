/*
 * Drives an undo history with commands that write one integer, so the value tells which command
 * ran last. Change registers a command and then executes it, because registering does not run the
 * action. An ActionCommand hands its first value to the action when undone and its second when
 * executed or redone.
 */
using Common.UndoRedo;

namespace Kavomi.Tests.Foundation;

public class UndoRedoTests
{
    private readonly UndoRedoHelper _history = new();
    private int _value;

    [Fact]
    public void Edits_are_taken_back_and_applied_again_in_order()
    {
        Change(1);
        Change(2);

        _history.Undo();
        Assert.Equal(1, _value);
        _history.Undo();
        Assert.Equal(0, _value);
        // Nothing is left to undo here, so the value stays 0 and the redo leads to 1, not to 2.
        _history.Undo();
        _history.Redo();
        Assert.Equal(1, _value);
    }

    [Fact]
    public void A_new_edit_ends_what_could_be_redone()
    {
        var first = Change(1);
        _history.Undo();

        Change(5);

        Assert.False(_history.RedoNotEmpty);
        // The new edit dropped this undone command, so executing it directly no longer writes its
        // 1.
        first.ExecuteCommand();
        Assert.Equal(5, _value);
    }

    [Fact]
    public void A_cleared_history_holds_nothing()
    {
        Change(1);
        Change(2);
        // Leaves one command to undo and one to redo, so Clear has to empty both sides.
        _history.Undo();

        _history.Clear();

        Assert.False(_history.UndoNotEmpty);
        Assert.False(_history.RedoNotEmpty);
    }

    [Fact]
    public async Task An_edit_that_breaks_off_is_not_offered_again()
    {
        _history.RegisterCommand(new ActionCommand<int, string>(0, 1, (_, _) => throw new InvalidOperationException()));

        // The action throws here for the first time, since registering did not run it.
        await Assert.ThrowsAsync<InvalidOperationException>(_history.Undo);

        Assert.False(_history.UndoNotEmpty || _history.RedoNotEmpty);
    }

    [Fact]
    public void A_command_without_action_still_reports()
    {
        var reports = new List<string>();
        var command = new ActionCommand<int, string>(0, 1, action: null);
        command.CommandExecuted += _ => reports.Add("executed");
        command.CommandCanceled += _ => reports.Add("canceled");

        command.ExecuteCommand();
        command.CancelCommand();

        Assert.Equal(["executed", "canceled"], reports);
    }

    private UserCommand Change(int value)
    {
        var command = new ActionCommand<int, string>(_value, value, (next, _) => _value = next);
        _history.RegisterCommand(command);
        command.ExecuteCommand();
        return command;
    }
}
