using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>Keeps chats, who is in them, and what is written there.</summary>
public class ChatStore(Session session, TimeProvider clock)
{
    /// <summary>Written by a person, or by the server about one.</summary>
    public const int BY_USER = 1;
    public const int NOTICE = 2;

    public long Create(ChatType type, string? title, IEnumerable<long> members)
    {
        var id = session.NewId();
        session.Run($"insert into chats (id, type, title) values ({id}, {type}, {title})");
        foreach (var member in members) AddMember(id, member);
        return id;
    }

    public ChatType TypeOf(long chat) => (ChatType)session.Value<int>($"select type from chats where id = {chat}");

    public bool IsMember(long chat, long person) =>
        session.Value<bool>($"select exists (select 1 from chat_members where chat = {chat} and person = {person} and is_member)");

    public void RequireMember(long chat, long person)
    {
        if (!IsMember(chat, person)) throw Refusal.NotFound("This chat");
    }

    public List<long> MembersOf(long chat) =>
        session.Values<long>($"select person from chat_members where chat = {chat} and is_member order by place, person");

    /// <summary>Who has only put a private chat away is still in it.</summary>
    public List<long> PeopleIn(long chat) => session.Values<long>(
        $"""
        select person from chat_members where chat = {chat} and (is_member or (select type from chats where id = {chat}) = {ChatType.Private})
        order by place, person
        """);

    /// <summary>What was written before somebody came is no news to them.</summary>
    public void AddMember(long chat, long person) => session.Run(
        $"""
        insert into chat_members (chat, person, place, last_read)
        values ({chat}, {person}, {session.NewId()}, (select coalesce(max(id), 0) from messages where chat = {chat}))
        on conflict do update set last_read = iif(is_member, last_read, excluded.last_read), is_member = true
        """);

    /// <summary>Who left is remembered, so that the client can be told so.</summary>
    public void RemoveMember(long chat, long person) =>
        session.Run($"update chat_members set is_member = false where chat = {chat} and person = {person}");

    public bool HasLeft(long chat, long person) =>
        session.Value<bool>($"select exists (select 1 from chat_members where chat = {chat} and person = {person} and not is_member)");

    public long? FindPrivate(long one, long other) => session.Value<long?>(
        $"""
        select c.id from chats c join chat_members a on a.chat = c.id and a.person = {one} join chat_members b on b.chat = c.id and b.person = {other}
        where c.type = {ChatType.Private}
        """);

    /// <summary>One's own message is read by its author at once.</summary>
    public long Write(long chat, long? author, int type, string? text, long? video = null, long? replyTo = null,
        List<FileInfo>? files = null)
    {
        var id = session.NewId();
        session.Run(
            $"""
            insert into messages (id, chat, type, author, text, video, reply_to, files, at)
            values ({id}, {chat}, {type}, {author}, {text}, {video}, {replyTo}, {files}, {clock.GetUtcNow()})
            """);
        return id;
    }

    /// <summary>Deletes what a condition names, with its pictures: who knows their addresses can't open them any more.</summary>
    public int Delete(FormattableString which)
    {
        session.Run(
            $"""
            delete from files where version in (
                select file.value ->> '$.Version' from (select files from messages where {which}) m, json_each(m.files) file)
            """);
        return session.Run($"update messages set is_deleted = true, text = null, files = null, video = null where {which}");
    }

    public void Announce(long chat, string text) => Write(chat, author: null, NOTICE, text);
}
