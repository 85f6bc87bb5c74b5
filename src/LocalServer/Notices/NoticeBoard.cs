using LocalServer.Life;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Notices;

/// <summary>Tells people what others did. Nobody hears of their own actions, or of somebody with whom there is a block.</summary>
public class NoticeBoard(Relations relations, SampleUsers samples, Session session, Caller caller, TimeProvider clock)
{
    public void Send(long person, SavedNotice notice)
    {
        if (notice.ActorId is { } actor && (actor == person || relations.IsBlockBetween(actor, person))) return;

        session.Run($"insert into notices (id, person, data, at) values ({session.NewId()}, {person}, {notice}, {clock.GetUtcNow()})");
        samples.Hear(person, notice);
    }

    public void MarkAsRead(IEnumerable<long> ids) =>
        session.Run(
            $"update notices set has_read = true where person = {caller.Id} and id in (select value from json_each({ids.ToArray()}))");
}
