/*
 * Pays for a video made before its task closes, then raises the maker's progress and, if the task
 * has a result time, queues an announcement. The booking goes first because its answer decides the
 * rest: when it is refused, neither progress nor queue is touched. The queued record carries only
 * ids, so the announcer reads the state afresh.
 */
using LocalServer.Notices;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Ravura;
using Ravura.Models.ClientServer.Tasks;
using Ravura.NotificationServer;

namespace LocalServer.Economy;

/// <summary>Pays the first video that somebody makes for a task in time.</summary>
public class TaskRewards(TaskBook tasks, Ledger ledger, ProgressBook progress, WorkQueue work, Caller caller, TimeProvider clock)
{
    public void Complete(long id)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        if (tasks.Find(id) is not { } task || now >= task.Closes
            || !ledger.Book(caller.Id, TaskBook.ReasonOf(task), new Money(task.Plan.SoftCurrencyPayout))) return;

        progress.Change(caller.Id, mine =>
        {
            mine.Xp += task.Plan.XpPayout;
            if (task.Plan.TaskType == TaskType.Voting) mine.CountQuest("join_style_challenge");
        });
        // With a result due at 12:30 and a completion at 11:50, the work waits 40 minutes.
        if (task.ResultAt is { } ready) work.Add(new BattleToAnnounce(id, caller.Id), ready - now);
    }
}

public record BattleToAnnounce(long TaskId, long PersonId);

/// <summary>Tells somebody that the places of their style battle are settled.</summary>
public class BattleAnnouncer(NoticeBoard notices, Session session) : IWork<BattleToAnnounce>
{
    public void Finish(BattleToAnnounce task)
    {
        // The video may have been deleted or hidden during the wait.
        var isStillIn = session.Value<bool>(
            $"select exists (select 1 from videos where task = {task.TaskId} and owner = {task.PersonId} and is_shown)");
        if (isStillIn) notices.Send(task.PersonId, new SavedNotice { Type = NotificationType.BattleResultCompleted, TaskId = task.TaskId });
    }
}
