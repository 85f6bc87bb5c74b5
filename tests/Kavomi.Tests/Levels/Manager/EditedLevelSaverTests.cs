using Common.RavuraAdapter;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Kavomi.Tests.Levels.Manager;

public sealed class EditedLevelSaverTests : IDisposable
{
    private readonly AppWorld _app = new();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_stops_waiting_or_takes_something_back_and_edits_on_gets_one_draft_with_all_changes(bool takesBack)
    {
        var (level, sent, reached) = (new Level { DraftKey = "one" }, new List<(string Draft, string? Text)>(), new List<Level>());
        var answers = new Queue<Action<Level>>();
        var editor = StandIn<ILevelEditor>.Create()
            .OnGet(nameof(ILevelEditor.CurrentLevel), () => level)
            .On(nameof(ILevelEditor.SaveLevel), arguments =>
            {
                // Key and text are copied at the moment of the call, because the test changes the
                // same level object afterwards.
                sent.Add((((Level)arguments[0]!).DraftKey, ((Level)arguments[0]!).Description));
                answers.Enqueue((Action<Level>)arguments[1]!);
                return null;
            });
        var saver = new EditedLevelSaver(editor.Object);
        // Taking back is given no callbacks, whereas the plain save passes one that StopWaiting
        // must silence. So in both cases only the later save may add to reached.
        if (takesBack) saver.TakeBack(new(), level);
        else saver.Save(new(), reached.Add, Assert.Fail);
        saver.StopWaiting();

        level.Description = "changed";
        saver.Save(new(), reached.Add, Assert.Fail);
        // The answers are given in the order of sending. Dequeue throws on an empty queue, so both
        // saves must have been sent by the time they are answered.
        answers.Dequeue()(new Level { Id = 7 });
        answers.Dequeue()(new Level { Id = 7 });

        Assert.Equal([("one", null), ("one", "changed")], sent);
        Assert.Single(reached);
        Assert.False(saver.IsAwaited);
    }

    [Theory]
    [InlineData(false, false, new[] { "edited", "earlier" })]
    [InlineData(true, false, new[] { "edited" })]
    [InlineData(false, true, new[] { "edited" })] // there is no draft, and nobody has asked for one
    public void What_is_taken_back_while_it_is_being_saved_is_no_longer_in_the_draft(bool givesUpAll, bool isRefused, string[] expected)
    {
        var (sent, answers) = (new List<string?>(), new Queue<Action>());
        var editor = StandIn<ILevelEditor>.Create()
            .OnGet(nameof(ILevelEditor.CurrentLevel), () => new Level { Description = "edited" })
            .On(nameof(ILevelEditor.SaveLevel), arguments =>
            {
                sent.Add(((Level)arguments[0]!).Description);
                answers.Enqueue(() =>
                {
                    if (isRefused) ((Action<LevelResult>)arguments[2]!)(new());
                    else ((Action<Level>)arguments[1]!)(new Level { Id = 7 });
                });
                return null;
            });
        var (saver, history) = (new EditedLevelSaver(editor.Object), new LevelHistory());
        saver.Save(history, _ => Assert.Fail("Nobody waits."), Assert.Fail);
        // From here on nobody waits for the first save, so neither of its callbacks, which both
        // fail the test, may run.
        saver.StopWaiting();

        var earlier = new Level { Description = "earlier" };
        saver.TakeBack(history, earlier);
        // The level is changed after it was handed over. The draft must still say "earlier", so
        // its state at the time of TakeBack is what counts.
        earlier.Description = "edited on";
        if (givesUpAll) history.GiveUp();
        while (answers.TryDequeue(out var answer)) answer();

        Assert.Equal(expected, sent);
    }

    [Fact]
    public void After_a_logout_the_next_user_neither_hears_of_the_former_ones_draft_nor_waits_for_it()
    {
        var (sent, failures) = (0, new List<Action<LevelResult>>());
        var editor = StandIn<ILevelEditor>.Create()
            .OnGet(nameof(ILevelEditor.CurrentLevel), () => new Level())
            .On(nameof(ILevelEditor.SaveLevel), arguments =>
            {
                sent++;
                failures.Add((Action<LevelResult>)arguments[2]!);
                return null;
            });
        var (saver, history) = (new EditedLevelSaver(editor.Object), new LevelHistory());
        saver.Save(history, _ => { }, Assert.Fail);
        // The end of the former user's draft, taken before the data is cleared so that it can be
        // checked afterwards.
        var draft = history.GiveUp()!.End;

        ((IUserDataOwner)saver).ClearUserData();
        saver.Save(new(), _ => { }, Assert.Fail);
        // The former user's save is refused only now, while the next user's is open. It must
        // neither run a failure callback, as both fail the test, nor end the new wait.
        failures[0](new());

        Assert.Equal(2, sent);
        Assert.True(saver.IsAwaited);
        Assert.False(draft.IsCompleted); // what was to follow it is not done in the next user's name
    }

    public void Dispose() => _app.Dispose();
}
