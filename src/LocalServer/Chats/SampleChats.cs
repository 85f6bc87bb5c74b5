using LocalServer.People;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>What the sample user and their friends have written so far.</summary>
public class SampleChats(WorldTables tables, WorldClock clock, ChatStore chats, PeopleStore people, WorldFiles files, Session session)
    : ISamples
{
    /// <summary>The last messages of a chat are still new to the sample user.</summary>
    private const int UNREAD = 2;

    /// <summary>So many ids each chat has for its messages.</summary>
    public const int MESSAGES = 1000;

    private static readonly AssetKind KIND = AssetKind.Named("ChatMessage");

    public void Add()
    {
        // A photo may have changed since it was sent.
        foreach (var id in session.Values<long>($"select id from messages where id < {WorldSeed.FIRST_OWN_ID} and files is not null"))
            session.Run($"update messages set files = {files.Of(KIND, id)} where id = {id}");

        foreach (var chat in tables.All<Sample>("people/chats")
            .Where(chat => !session.Value<bool>($"select exists (select 1 from chats where id = {chat.Id})")))
        {
            Add(chat);
        }
    }

    private void Add(Sample sample)
    {
        var type = sample.Title is null && sample.Members.Count == 2 ? ChatType.Private : ChatType.Group;
        if (type == ChatType.Private && chats.FindPrivate(sample.Members[0], sample.Members[1]) is not null) return;
        if (sample.Members.Exists(member => people.Get(member).IsDeleted)) return;

        session.Run($"insert into chats values ({sample.Id}, {type}, {sample.Title}, true)");
        foreach (var member in sample.Members) chats.AddMember(sample.Id, member);

        // Other messages count on from the ids of the sample world.
        AddMessages(sample.Id, sample.Id * MESSAGES, sample.Messages);
        if (sample.MutedForever)
        {
            session.Run(
                $"""
                update chat_members set muted_until = {DateTimeOffset.MaxValue}
                where chat = {sample.Id} and person = {WorldSeed.SAMPLE_USER}
                """);
        }
    }

    /// <summary>All but the last ones are read already.</summary>
    public void AddMessages(long chat, long firstId, List<SampleMessage> messages)
    {
        var ids = new List<long>();
        foreach (var message in messages)
        {
            var id = firstId + ids.Count;
            long? answered = message.ReplyTo is { } place ? ids[place] : null;
            session.Run(
                $"""
                insert into messages (id, chat, type, author, text, video, reply_to, files, at)
                values ({id}, {chat}, {message.Type ?? ChatStore.BY_USER}, {message.AuthorId}, {message.Text}, {message.VideoId}, {answered},
                        {files.Of(KIND, id)}, {clock.Read(message.At)})
                """);
            foreach (var person in message.Likes) session.Run($"insert into message_likes values ({id}, {person})");
            ids.Add(id);
        }
        if (ids.Count > UNREAD) session.Run($"update chat_members set last_read = {ids[^(UNREAD + 1)]} where chat = {chat}");
    }

    private sealed record Sample(long Id, string? Title, List<long> Members, bool MutedForever, List<SampleMessage> Messages);
}

/// <param name="At">How long ago.</param>
/// <param name="ReplyTo">The place of the answered message in its chat.</param>
public sealed record SampleMessage(long? AuthorId, string Text, string At, long? VideoId, int? ReplyTo, int? Type)
{
    public List<long> Likes { get; init; } = [];
}
