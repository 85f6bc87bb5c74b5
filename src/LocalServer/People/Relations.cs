using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.People;

/// <summary>Who follows and who blocks whom. Two who follow each other are friends.</summary>
public class Relations(Session session, Caller caller, TimeProvider clock)
{
    public bool Follows(long follower, long followed) =>
        session.Value<bool>($"select exists (select 1 from follows where follower = {follower} and followed = {followed})");

    public bool AreFriends(long one, long other) => Follows(one, other) && Follows(other, one);

    /// <summary>Either way: both disappear from each other's view.</summary>
    public bool IsBlockBetween(long one, long other) => session.Value<bool>(
        $"select exists (select 1 from blocks where owner = {one} and blocked = {other} or owner = {other} and blocked = {one})");

    public void Follow(long id)
    {
        if (id == caller.Id) throw Refusal.Invalid("InvalidFollow", "You can't follow yourself.");
        if (IsBlockBetween(caller.Id, id)) throw Refusal.NotAllowed();
        session.Run($"insert or ignore into follows values ({caller.Id}, {id}, {clock.GetUtcNow()})");
    }

    public void Unfollow(long id) => session.Run($"delete from follows where follower = {caller.Id} and followed = {id}");

    public void Block(long id)
    {
        if (id == caller.Id) throw Refusal.Invalid("InvalidBlock", "You can't block yourself.");
        session.Run($"insert or ignore into blocks values ({caller.Id}, {id}, {clock.GetUtcNow()})");
        session.Run($"delete from follows where follower = {caller.Id} and followed = {id} or follower = {id} and followed = {caller.Id}");
    }

    public void Unblock(long id) => session.Run($"delete from blocks where owner = {caller.Id} and blocked = {id}");
}
