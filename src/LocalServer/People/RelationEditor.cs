/*
 * Changes whom the caller follows and blocks, and keeps the notices in step. Follow adds a row and
 * tells the other person; Unfollow and Block both remove follows through EndFollow, which takes
 * the matching notice back as well. The rows in follows and blocks are what Relations reads for
 * its answers.
 */
using LocalServer.Notices;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.NotificationServer;

namespace LocalServer.People;

/// <summary>Changes whom the caller follows and blocks.</summary>
public class RelationEditor(Relations relations, PeopleStore people, NoticeBoard notices, Session session, Caller caller,
    TimeProvider clock)
{
    public void Follow(long id)
    {
        if (id == caller.Id) throw Refusal.Invalid("InvalidFollow", "You can't follow yourself.");
        // Refuses for the deleted and for a block in either direction, so the caller also has to
        // lift their own block before following.
        if (relations.IsGoneFor(caller.Id, people.Get(id))) throw Refusal.NotAllowed();

        // Run gives the number of rows written. If the follow exists already, the insert is
        // ignored, the number is 0, and no second notice is sent.
        if (session.Run($"insert or ignore into follows values ({caller.Id}, {id}, {clock.GetUtcNow()})") == 1)
            notices.Send(id, new SavedNotice { Type = NotificationType.NewFollower, ActorId = caller.Id });
    }

    public void Unfollow(long id) => EndFollow(caller.Id, id);

    /// <summary>
    /// A block ends the follows both ways, so the two also stop being friends. Blocking again is
    /// harmless to the stored row, since the insert is ignored.
    /// </summary>
    public void Block(long id)
    {
        if (id == caller.Id) throw Refusal.Invalid("InvalidBlock", "You can't block yourself.");
        if (people.Get(id).IsDeleted) throw Refusal.NotFound("This user");
        session.Run($"insert or ignore into blocks values ({caller.Id}, {id}, {clock.GetUtcNow()})");
        EndFollow(caller.Id, id);
        EndFollow(id, caller.Id);
    }

    /// <summary>
    /// Removes only the caller's own block; one set by the other side stays. The follows that Block
    /// ended don't come back.
    /// </summary>
    public void Unblock(long id) => session.Run($"delete from blocks where owner = {caller.Id} and blocked = {id}");

    /// <summary>The news of it goes too: it would no longer be true, and come once more with each change of mind.</summary>
    private void EndFollow(long follower, long followed)
    {
        // When 5 stops following 7, this removes the row from 5 to 7, and the next statement the
        // notice to 7 that names 5.
        session.Run($"delete from follows where follower = {follower} and followed = {followed}");
        session.Run(
            $"""
            delete from notices where person = {followed} and data ->> '$.Type' = {NotificationType.NewFollower}
                and data ->> '$.ActorId' = {follower}
            """);
    }
}
