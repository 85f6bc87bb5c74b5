using LocalServer.Storage;

namespace LocalServer.People;

/// <summary>Who follows and who blocks whom. Two who follow each other are friends.</summary>
public class Relations(Session session)
{
    public bool Follows(long follower, long followed) =>
        session.Value<bool>($"select exists (select 1 from follows where follower = {follower} and followed = {followed})");

    public bool AreFriends(long one, long other) => Follows(one, other) && Follows(other, one);

    /// <summary>Either way: both disappear from each other's view.</summary>
    public bool IsBlockBetween(long one, long other) => session.Value<bool>(
        $"select exists (select 1 from blocks where owner = {one} and blocked = {other} or owner = {other} and blocked = {one})");

    /// <summary>Whether somebody has left, or there is a block. Nobody is named who is gone for the reader.</summary>
    public bool IsGoneFor(long reader, Person person) => person.IsDeleted || IsBlockBetween(reader, person.Id);

    /// <summary>A block as a condition for statements that go through many people.</summary>
    /// <param name="one">Who looks at them.</param>
    /// <param name="others">The column that names them.</param>
    public static FormattableString HasNoBlockWith(long one, FormattableString others) =>
        $"not exists (select 1 from blocks where owner = {one} and blocked = {others} or owner = {others} and blocked = {one})";

    /// <summary>Selects the friends of somebody.</summary>
    public static FormattableString FriendsOf(long person) =>
        $"""
        select f.follower from follows f join follows b on b.follower = f.followed and b.followed = f.follower
        where f.followed = {person}
        """;

    /// <summary>Whether two are friends, as a condition for statements that go through many people.</summary>
    /// <param name="person">Whose friends count.</param>
    /// <param name="other">The column that names the others.</param>
    public static FormattableString IsFriendOf(long person, FormattableString other) =>
        $"""
        exists (select 1 from follows f join follows b on b.follower = f.followed and b.followed = f.follower
            where f.follower = {person} and f.followed = {other})
        """;
}
