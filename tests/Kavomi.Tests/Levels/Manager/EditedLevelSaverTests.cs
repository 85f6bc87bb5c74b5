using Models;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Kavomi.Tests.Levels.Manager;

public class EditedLevelSaverTests
{
    [Fact]
    public void Who_stops_waiting_and_edits_on_gets_one_draft_with_all_changes()
    {
        var (level, sent, reached) = (new Level { Id = -1 }, new List<(long Id, string? Text)>(), new List<Level>());
        var answers = new Queue<Action<Level>>();
        var editor = StandIn<ILevelEditor>.Create()
            .OnGet(nameof(ILevelEditor.CurrentLevel), () => level)
            .On(nameof(ILevelEditor.SaveLevel), arguments =>
            {
                sent.Add((((Level)arguments[0]!).Id, ((Level)arguments[0]!).Description));
                answers.Enqueue((Action<Level>)arguments[1]!);
                return null;
            });
        var saver = new EditedLevelSaver(editor.Object);
        saver.Save(reached.Add, Assert.Fail);
        saver.StopWaiting();

        level.Description = "changed";
        saver.Save(reached.Add, Assert.Fail);
        answers.Dequeue()(new Level { Id = 7 });
        answers.Dequeue()(new Level { Id = 7 });

        Assert.Equal([(-1, null), (7, "changed")], sent);
        Assert.Single(reached);
        Assert.False(saver.IsAwaited);
    }

    [Fact]
    public void Who_undoes_his_changes_while_they_are_saved_goes_on_with_the_same_draft()
    {
        var (level, earlier) = (new Level { Id = -1 }, new Level { Id = -1 });
        Action<Level>? answer = null;
        var editor = StandIn<ILevelEditor>.Create()
            .OnGet(nameof(ILevelEditor.CurrentLevel), () => level)
            .On(nameof(ILevelEditor.SaveLevel), arguments =>
            {
                answer = (Action<Level>)arguments[1]!;
                return null;
            });
        var saver = new EditedLevelSaver(editor.Object);
        saver.Save(_ => { }, Assert.Fail);
        saver.StopWaiting();

        Assert.True(saver.GoOnWith(earlier)); // the draft gets what is undone
        level = earlier;
        Assert.True(saver.GoOnWith(earlier)); // and still has it at the next undoing
        var answered = saver.WhenAnswered();
        Assert.False(answered.IsCompleted);
        answer!(new Level { Id = 7 });

        Assert.Equal(7, earlier.Id);
        Assert.True(answered.IsCompleted);
    }

    [Fact]
    public void After_a_logout_the_next_user_neither_hears_of_the_former_ones_draft_nor_waits_for_it()
    {
        var (sent, failures) = (0, new List<Action<string>>());
        var editor = StandIn<ILevelEditor>.Create()
            .OnGet(nameof(ILevelEditor.CurrentLevel), () => new Level())
            .On(nameof(ILevelEditor.SaveLevel), arguments =>
            {
                sent++;
                failures.Add((Action<string>)arguments[2]!);
                return null;
            });
        var saver = new EditedLevelSaver(editor.Object);
        saver.Save(_ => { }, Assert.Fail);
        var answered = saver.WhenAnswered();

        ((IUserDataOwner)saver).ClearUserData();
        saver.Save(_ => { }, Assert.Fail);
        failures[0]("cancelled");

        Assert.Equal(2, sent);
        Assert.True(saver.IsAwaited);
        Assert.False(answered.IsCompleted); // what was to follow it is not done in the next user's name
    }
}
