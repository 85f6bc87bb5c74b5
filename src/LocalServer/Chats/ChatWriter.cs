/*
 * Carries out what the caller does in chats, from opening them to posting, liking and muting.
 * Whatever isn't allowed ends in a thrown Refusal; changes go through ChatStore or straight to
 * Session. Posting to one chat is the core: sending to many finds a chat for each receiver,
 * through OpenPrivate where a person is named, and hands it to the same Post. The type of chat
 * decides much: only groups can be renamed or invited to, and a crew's chat can't be left here.
 */
using LocalServer.Files;
using LocalServer.Levels;
using LocalServer.Life;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>Opens chats, and does there what their members may do.</summary>
public class ChatWriter(
    ChatStore chats, RecordFiles files, PeopleStore people, Relations relations, VideoStore videos, VideoLists lists,
    LevelStore levels, Moderation moderation,
    SampleUsers samples, Session session, Caller caller, TimeProvider clock)
{
    private static readonly AssetKind KIND = AssetKind.Named("ChatMessage");

    /// <summary>
    /// Indexed by the length code that Mute receives, so 2 is 15 minutes and 5 is a day. Mute
    /// answers 0 and 1 itself; their entries only keep the later ones in place.
    /// </summary>
    private static readonly TimeSpan[] MUTE_TIMES =
        [TimeSpan.Zero, TimeSpan.Zero, TimeSpan.FromMinutes(15), TimeSpan.FromHours(1), TimeSpan.FromHours(8), TimeSpan.FromDays(1)];

    /// <summary>Two people have one chat, however often it is asked for. A group begins with those who can be reached.</summary>
    public long Open(SaveChatModel model)
    {
        var others = model.GroupIds.Required().Distinct().Where(member => member != caller.Id).ToArray();
        if (others.Length == 0) throw Refusal.Invalid("ChatInvalid", "Choose somebody to chat with.");

        var reachable = others.Where(IsReachable).ToArray();
        // Fewer than two reachable people make a private chat, and the title is not used: of A and
        // B, with B out of reach, A alone remains. If nobody is reachable, the first one asked for
        // goes to OpenPrivate, whose own check then decides.
        var id = reachable.Length < 2
            ? OpenPrivate(reachable.FirstOrDefault(others[0]))
            : chats.Create(ChatType.Group, TitleOf(model), [.. reachable, caller.Id]);
        // Lets ChatReader.List show the chat while it is still empty. OpenPrivate doesn't set
        // this, so a chat opened just to send something is listed because of its message.
        session.Run($"update chats set is_asked_for = true where id = {id}");
        return id;
    }

    public long OpenPrivate(long other)
    {
        RequireReachable(other);
        if (other == caller.Id) throw Refusal.Invalid("ChatInvalid", "Choose somebody to chat with.");

        if (chats.FindPrivate(caller.Id, other) is not { } chat) return chats.Create(ChatType.Private, title: null, [caller.Id, other]);

        // Brings the chat back if the caller had put it away, with its old messages counted as
        // read. For a caller still in it, AddMember leaves last_read alone.
        chats.AddMember(chat, caller.Id);
        return chat;
    }

    public void Rename(long id, SaveChatModel model)
    {
        RequireGroup(id);
        session.Run($"update chats set title = {TitleOf(model)} where id = {id}");
    }

    public void Invite(InviteMembersModel model)
    {
        RequireGroup(model.ChatId);
        // The filter runs lazily, person by person, so an id given twice is a member by its second
        // turn and is announced once. People out of reach are skipped without an error.
        foreach (var person in model.GroupIds.Required().Where(person => IsReachable(person) && !chats.IsMember(model.ChatId, person)))
        {
            chats.AddMember(model.ChatId, person);
            chats.Announce(model.ChatId, $"{people.Get(person).Nickname} joined the chat");
        }
    }

    /// <summary>A private chat is only put away: it is back when somebody writes there again.</summary>
    public void Leave(long id)
    {
        chats.RequireMember(id, caller.Id);
        if (chats.TypeOf(id) == ChatType.Crew) throw Refusal.NotAllowed("Leave the crew to leave its chat.");

        chats.RemoveMember(id, caller.Id);
        // Only a group is told. A private chat is put away in silence.
        if (chats.TypeOf(id) == ChatType.Group) chats.Announce(id, $"{people.Get(caller.Id).Nickname} left the chat");
    }

    public long Post(long chat, AddMessageModel message)
    {
        // Has to come before RequireMember, which would answer a former member with a plain "not
        // found". A private chat that the caller has put away counts as left too.
        if (chats.HasLeft(chat, caller.Id))
            throw new Refusal(StatusCodes.Status403Forbidden, "UserNotMember", "You aren't in this chat any more.");
        chats.RequireMember(chat, caller.Id);
        RequireRecipientAccepts(chat);
        if (!moderation.Passes(message.Text)) throw Refusal.Invalid("ModerationFailed", "This message is inappropriate.");
        if (message.VideoId is { } video) lists.RequireSendable(video);
        if (string.IsNullOrEmpty(message.Text) && message.VideoId is null && message.Files is not { Count: > 0 })
            throw Refusal.Invalid("MessageEmpty", "Write something first.");
        if (message.ReplyToMessageId is { } answered && session.Value<long>($"select chat from messages where id = {answered}") != chat)
            throw Refusal.NotFound("This message");

        // The id drawn here is for the files only; Write draws another for the message, whose row
        // keeps the list of saved files.
        var saved = files.Save(KIND, session.NewId(), message.Files);
        var id = chats.Write(chat, caller.Id, ChatStore.BY_USER, message.Text, message.VideoId, message.ReplyToMessageId, saved);
        // Sending counts as publishing only for the caller's own message video that has a level;
        // passing on somebody else's marks nothing.
        if (message.VideoId is { } sent && videos.Get(sent) is { IsMessage: true, LevelId: { } level } film && film.OwnerId == caller.Id)
            levels.MarkPublished(level);
        samples.HearMessage(chat, caller.Id, chats.MembersOf(chat));
        return id;
    }

    /// <summary>
    /// One message for each chat; who is named themselves gets it in a chat of their own. Somebody who can't be written to any more
    /// doesn't keep it from the others.
    /// </summary>
    /// <returns>Null when all have got it.</returns>
    public MissedReceivers? Post(SendMessageToGroupsModel model)
    {
        var reached = new HashSet<long>();
        Refusal? refusal = null;
        var missed = new MissedReceivers
        {
            ChatIds = [.. (model.ChatIds ?? []).Where(chat => !TrySend(() => chat))],
            GroupIds = [.. (model.GroupIds ?? []).Where(person => !TrySend(() => OpenPrivate(person)))],
        };
        // The last refusal is thrown only if nobody was reached. If some were, the caller gets the
        // list of those missed instead.
        if (reached.Count == 0 && refusal is not null) throw refusal;

        return refusal is null ? null : missed;

        // Takes a function rather than an id so that a refusal from OpenPrivate is caught here as
        // well. Only a Refusal is caught; any other exception stops the whole sending.
        bool TrySend(Func<long> findChat)
        {
            try
            {
                var chat = findChat();
                // If chat 7 is listed and is also the private chat with a named person, it gets
                // the message once and both count as reached.
                if (reached.Contains(chat)) return true;

                Post(chat, new AddMessageModel { Text = model.Text, VideoId = model.VideoId });
                reached.Add(chat);
                return true;
            }
            catch (Refusal next)
            {
                refusal = next;
                return false;
            }
        }
    }

    public void Like(long chat, long message, bool likes)
    {
        chats.RequireMember(chat, caller.Id);
        if (likes)
        {
            // Selecting from messages means that a deleted message, or one from another chat, adds
            // no like.
            session.Run(
                $"""
                insert or ignore into message_likes select id, {caller.Id} from messages
                where id = {message} and chat = {chat} and not is_deleted
                """);
        }
        else session.Run($"delete from message_likes where message = {message} and person = {caller.Id}");
    }

    public void Delete(long chat, long message)
    {
        // Zero means that the caller wrote no such message in this chat. Deleting one again still
        // matches its row and passes.
        if (chats.Delete($"id = {message} and chat = {chat} and author = {caller.Id}") == 0) throw Refusal.NotFound("This message");
    }

    public void Mute(long chat, int length)
    {
        chats.RequireMember(chat, caller.Id);
        // Null ends the muting and MaxValue mutes without end. Code 3 at 10:00 gives 11:00.
        DateTimeOffset? until = length switch
        {
            0 => null,
            1 => DateTimeOffset.MaxValue,
            _ => clock.GetUtcNow() + MUTE_TIMES[length],
        };
        session.Run($"update chat_members set muted_until = {until} where chat = {chat} and person = {caller.Id}");
    }

    private string? TitleOf(SaveChatModel model)
    {
        TextLength.Require(model.Title, TextLength.NAME);
        if (!moderation.Passes(model.Title)) throw Refusal.Invalid("ModerationFailed", "Choose a friendlier title.");
        // A blank title becomes null, and ChatReader then names the chat after its other members.
        return string.IsNullOrWhiteSpace(model.Title) ? null : model.Title.Trim();
    }

    /// <summary>
    /// Answers false for an unknown person instead of throwing, which suits filtering a list;
    /// RequireReachable throws and says why.
    /// </summary>
    private bool IsReachable(long person) =>
        people.Find(person) is { } found && !relations.IsGoneFor(caller.Id, found);

    private void RequireReachable(long person)
    {
        if (people.Get(person).IsDeleted) throw Refusal.NotFound("This user");
        if (relations.IsBlockBetween(caller.Id, person)) throw Refusal.NotAllowed("You can't write to this user.");
    }

    private void RequireGroup(long chat)
    {
        chats.RequireMember(chat, caller.Id);
        if (chats.TypeOf(chat) != ChatType.Group) throw Refusal.NotAllowed("This works in group chats only.");
    }

    /// <summary>In a private chat the other one must want to hear from the caller.</summary>
    private void RequireRecipientAccepts(long chat)
    {
        // In a group PeopleIn counts present members only, so fewer than two leaves the caller
        // alone there.
        if (chats.TypeOf(chat) == ChatType.Group && chats.PeopleIn(chat).Count < 2) throw Refusal.NotFound("Anybody in this chat");
        if (chats.TypeOf(chat) != ChatType.Private) return;

        // Who has deleted his account is not even a former member.
        var other = people.Get(session.Value<long>($"select person from chat_members where chat = {chat} and person <> {caller.Id}"));
        RequireReachable(other.Id);
        // Without a ChatAvailableAfter the comparison is false and the message may go on.
        if (other.ChatAvailableAfter > clock.GetUtcNow().UtcDateTime) throw Refusal.NotAllowed("You can't write to this user yet.");

        // Brings the chat back for a recipient who had put it away. This must happen before the
        // message is written: AddMember then sets last_read to the latest message, and the new one
        // would otherwise count as read.
        chats.AddMember(chat, other.Id);
    }
}
