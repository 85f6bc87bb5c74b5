using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Newtonsoft.Json;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>Shows the caller their chats and what is written there.</summary>
public class ChatReader(ChatStore chats, Profiles profiles, PeopleStore people, Session session, Caller caller, TimeProvider clock)
{
    private FormattableString IsVisible => $"(m.author is null or {Relations.HasNoBlockWith(caller.Id, $"m.author")})";

    /// <summary>
    /// The latest first, without the crew's chat, which has a place of its own. One without messages is as old as what was written
    /// last before it.
    /// </summary>
    public List<ChatShortInfo> List(int take, int skip) =>
    [
        .. session.Values<long>(
            $"""
            with mine as (select c.*, (select at from messages where chat = c.id order by id desc limit 1) last
                from chats c join chat_members p on p.chat = c.id and p.person = {caller.Id} and p.is_member)
            select c.id from mine c where c.type <> {ChatType.Crew} and (c.is_asked_for or c.last is not null)
                and (c.type <> {ChatType.Private} or not exists (select 1 from chat_members o join blocks b on b.owner = o.person and b.blocked = {caller.Id}
                    or b.owner = {caller.Id} and b.blocked = o.person where o.chat = c.id))
            order by coalesce(c.last, (select max(at) from messages where id < c.id)) desc, c.id desc {Page.Rows(take, skip)}
            """).Select(Describe),
    ];

    public ChatInfo Get(long id)
    {
        chats.RequireMember(id, caller.Id);
        var chat = Describe(id);
        return new ChatInfo
        {
            Id = id,
            Type = chat.Type,
            Title = chat.Title,
            Members = chat.Members,
            LastReadMessageId = chat.LastReadMessageId,
            NewMessagesCount = chat.NewMessagesCount,
            LastMessageText = chat.LastMessageText,
            LastMessageTime = chat.LastMessageTime,
            MutedUntilTime = chat.MutedUntilTime,
        };
    }

    public ChatShortInfo Describe(long id)
    {
        var members = chats.PeopleIn(id);
        // A crew may have another name since its chat was made.
        var (type, title) = session.Rows(
            $"select type, coalesce((select name from crews where chat = {id}), title) from chats where id = {id}",
            row => ((ChatType)row.GetInt32(0), row.FindText(1)))[0];
        var (lastRead, muted) = session.Rows(
            $"select last_read, muted_until from chat_members where chat = {id} and person = {caller.Id}",
            row => (row.GetInt64(0), row.FindTime(1)))[0];
        var last = session.Rows(
            $"select m.text, m.at from messages m where m.chat = {id} and not m.is_deleted and {IsVisible} order by m.id desc limit 1",
            row => (Text: row.FindText(0) ?? "", At: row.FindTime(1))).FirstOrDefault();
        return new ChatShortInfo
        {
            Id = id,
            Type = type,
            Title = title ?? NameOthers(members),
            Members = [.. members.Select(profiles.DescribeShortly)],
            LastReadMessageId = lastRead == 0 ? null : lastRead,
            NewMessagesCount = session.Value<int>(
                $"""
                select count(*) from messages m
                where m.chat = {id} and m.id > {lastRead} and m.author is not {caller.Id} and not m.is_deleted and {IsVisible}
                """),
            LastMessageText = NameOthersIn(last.Text, members),
            LastMessageTime = last.At,
            MutedUntilTime = muted > clock.GetUtcNow().UtcDateTime ? muted : null,
        };
    }

    /// <summary>Whoever reads a list of chats knows only their members by name.</summary>
    private string? NameOthersIn(string? text, List<long> members) => text is null ? null : VideoStore.NameMentioned(text, id =>
        members.Contains(id) || people.Find(id) is not { } person ? null : profiles.NameInText(person));

    /// <summary>Those who have deleted their accounts leave no name behind.</summary>
    private string NameOthers(List<long> members)
    {
        var names = members.Where(member => member != caller.Id).Select(member => people.Get(member).Nickname).ToArray();
        return names.Length > 0 ? string.Join(", ", names) : "Unknown";
    }

    /// <summary>Asked every second: it counts, and reads nothing else.</summary>
    public int CountUnread() => session.Value<int>(
        $"""
        select count(*) from chat_members p join messages m on m.chat = p.chat and m.id > p.last_read and m.author is not {caller.Id}
        where p.person = {caller.Id} and p.is_member and (p.muted_until is null or p.muted_until <= {clock.GetUtcNow()}) and not m.is_deleted and {IsVisible}
        """);

    /// <summary>
    /// Newest first; without a target from the newest on. Reading is what marks messages as read; on a full disk they are marked later.
    /// Those of somebody who has blocked the caller meanwhile keep their place: an open chat may go on from one of them.
    /// </summary>
    public async Task<List<ChatMessage>> ReadAsync(long chat, long? target, int older, int newer)
    {
        chats.RequireMember(chat, caller.Id);
        var page = target is null ? new Page(null, Math.Max(older, newer)) : new Page(target, older, newer);
        var ids = page.Of(session, $"messages m where m.chat = {chat}", $"not m.is_deleted and {IsVisible}", newestFirst: true);
        var messages = ids.ConvertAll(id => Find(id)!);
        FormattableString hasNotRead = $"chat = {chat} and person = {caller.Id} and last_read < {ids.DefaultIfEmpty().Max()}";
        if (session.Value<bool>($"select exists (select 1 from chat_members where {hasNotRead})"))
            await session.TryToWriteAsync(() => session.Run($"update chat_members set last_read = {ids.Max()} where {hasNotRead}"));
        return messages;
    }

    public ChatMessage? Find(long id, bool withAnswered = true) => session.Rows(
        $"select id, type, author, text, video, reply_to, files, at from messages where id = {id} and not is_deleted",
        row =>
        {
            var text = row.FindText(3) ?? "";
            return new ChatMessage
            {
                Id = id,
                MessageTypeId = row.GetInt32(1),
                Group = row.IsDBNull(2) ? null : profiles.DescribeShortly(row.GetInt64(2)),
                Text = text,
                VideoId = row.FindNumber(4),
                ReplyToMessage = row.IsDBNull(5) || !withAnswered ? null : FindQuoted(row.GetInt64(5)),
                Files = row.IsDBNull(6) ? [] : JsonConvert.DeserializeObject<List<FileInfo>>(row.GetString(6)),
                Time = row.GetTime(7),
                LikeCount = session.Value<long>($"select count(*) from message_likes where message = {id}"),
                IsLikedByCurrentUser = session.Value<bool>(
                    $"select exists (select 1 from message_likes where message = {id} and person = {caller.Id})"),
                Mentions = [.. VideoStore.MentionedIn(text).Select(people.Find).OfType<Person>()
                    .Select(person => person.IsDeleted ? new GroupShortInfo { Id = person.Id } : profiles.DescribeShortly(person.Id))],
            };
        }).FirstOrDefault();

    /// <summary>A quote shows nothing of somebody whose messages the caller does not see.</summary>
    private ChatMessage? FindQuoted(long id) =>
        session.Value<bool>($"select exists (select 1 from messages m where m.id = {id} and {IsVisible})")
            ? Find(id, withAnswered: false)
            : null;
}
