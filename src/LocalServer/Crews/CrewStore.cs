/*
 * Holds the SQL for crews and their members. A crew is kept whole in the data column, next to the
 * id of its chat, while members have rows of their own. AddMember and RemoveMember make the same
 * change in the chat through ChatStore, so membership should change only through them. Roles and
 * rights are not checked here; that is up to the callers.
 */
using LocalServer.Chats;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Crews;

/// <summary>Reads and keeps crews and their members. The members of a crew are those of its chat, and nobody is in two.</summary>
public class CrewStore(ChatStore chats, Session session, TimeProvider clock)
{
    public const int MOST_MEMBERS = 20;

    public SavedCrew Get(long id) =>
        session.Record<SavedCrew>($"select data from crews where id = {id}") ?? throw Refusal.NotFound("This crew");

    public long ChatOf(long id) => session.Value<long>($"select chat from crews where id = {id}");

    public bool IsTaken(string name, long except = 0) =>
        session.Value<bool>($"select exists (select 1 from crews where name = {name} and id <> {except})");

    public void Add(SavedCrew crew, long chat) => session.Run($"insert into crews (id, data, chat) values ({crew.Id}, {crew}, {chat})");

    public void Save(SavedCrew crew) => session.Run($"update crews set data = {crew} where id = {crew.Id}");

    public void Delete(long id)
    {
        // Read first, because the link to the chat is in the row that is deleted next.
        var chat = ChatOf(id);
        session.Run($"delete from crews where id = {id}");
        session.Run($"delete from chats where id = {chat}");
    }

    /// <summary>
    /// Null for somebody without a crew. The columns are read by position, so the select must keep
    /// this order, here and in MembersOf.
    /// </summary>
    public CrewMembership? MembershipOf(long person) => session.Rows(
        $"select crew, person, role from crew_members where person = {person}",
        row => new CrewMembership(row.GetInt64(0), row.GetInt64(1), (CrewRole)row.GetInt32(2))).FirstOrDefault();

    public int CountMembers(long crew) => session.Value<int>($"select count(*) from crew_members where crew = {crew}");

    /// <summary>The highest first.</summary>
    public List<CrewMembership> MembersOf(long crew) => session.Rows(
        $"select crew, person, role from crew_members where crew = {crew} order by role, joined_at, person",
        row => new CrewMembership(row.GetInt64(0), row.GetInt64(1), (CrewRole)row.GetInt32(2)));

    /// <summary>
    /// Both checks come before the first write. The 20th member still gets in, the 21st is refused.
    /// Joining ends the person's requests to all crews, but only this crew's invitation; the others
    /// stay open. Without a notice the person enters silently.
    /// </summary>
    public void AddMember(long crew, long person, CrewRole role, string? notice)
    {
        if (MembershipOf(person) is not null) throw Refusal.Invalid("AnotherCrewMember", "This user is in another crew.");
        if (CountMembers(crew) >= MOST_MEMBERS) throw Refusal.Invalid("CrewFull", "This crew is full.");

        session.Run($"insert into crew_members values ({person}, {crew}, {role}, {clock.GetUtcNow()})");
        session.Run($"delete from crew_requests where person = {person}");
        session.Run($"delete from crew_invitations where person = {person} and crew = {crew}");
        chats.AddMember(ChatOf(crew), person);
        if (notice is not null) chats.Announce(ChatOf(crew), notice);
    }

    public void RemoveMember(long crew, long person, string notice)
    {
        session.Run($"delete from crew_members where person = {person} and crew = {crew}");
        chats.RemoveMember(ChatOf(crew), person);
        chats.Announce(ChatOf(crew), notice);
    }

    /// <summary>
    /// Changes this one row only. Whoever makes a new leader has to lower the old one, as
    /// CrewEditor.SetRole does.
    /// </summary>
    public void SetRole(long crew, long person, CrewRole role) =>
        session.Run($"update crew_members set role = {role} where crew = {crew} and person = {person}");
}
