/*
 * Checks over HTTP what people on the server see of each other and do to each other: comments,
 * chats, crews, follows, blocks, news and suggestions. A test starts a server of its own, gets
 * tokens for new accounts or for people of the sample world, acts with one token and then reads
 * with another to see the effect. SendAsync is used where a test looks at the status of an answer,
 * while AskAsync and ReadAsync give its content. Local functions at the end of a test wrap the
 * requests that it repeats.
 */
using System.Net;
using LocalServer.Economy;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;

namespace LocalServer.Tests;

/// <summary>
/// The tests share no fields and no server, so they can't disturb each other. New accounts start
/// without a past, which allows exact counts. The sample user, who is group 2 and has the nickname
/// "sunny", comes with news and chats already, so tests with that account look for one certain item
/// or compare before and after.
/// </summary>
public class CommunityTests
{
    /// <summary>
    /// Builds five roots and, below "root 1", a chain of three answers, each to the one before. It
    /// then reads pages from the newest end, from the middle and from inside the thread.
    /// </summary>
    [Fact]
    public async Task Comments_form_threads_that_are_read_from_any_place()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var id = await server.PublishAsync(token);
        var roots = new List<CommentInfo>();
        for (var i = 0; i < 5; i++) roots.Add(await AddAsync($"root {i}", null));
        var reply = await AddAsync("reply", roots[1].Id);
        var deeper = await AddAsync("reply to the reply", reply.Id);
        var deepest = await AddAsync("third level", deeper.Id);

        // An empty key starts at the newest comment: of the roots 0 to 4, takeOlder=3 gives 4, 3
        // and 2.
        var newest = await ReadAsync("root?key=&takeNewer=0&takeOlder=3");
        // The comment with the key is part of the page and counts towards takeOlder: one newer (3)
        // and two older, of which the first is "root 2" itself.
        var around = await ReadAsync($"root?key={roots[2].Key}&takeNewer=1&takeOlder=2");
        // Even with both counts at zero, the comment with the key comes back.
        var alone = await ReadAsync($"root?key={roots[2].Key}&takeNewer=0&takeOlder=0");
        // A thread runs the other way round from the roots, oldest first, so it is read on with
        // takeNewer.
        var thread = await ReadAsync($"thread/{roots[1].Key}?takeNewer=2&takeOlder=0");
        // Goes on from the last comment already read, which is repeated as the first of the new
        // page. That leaves only "third level" as new, although three were asked for.
        var rest = await ReadAsync($"thread/{roots[1].Key}?takeNewer=3&takeOlder=0&key={thread[^1].Key}");

        Assert.Equal(["root 4", "root 3", "root 2"], Texts(newest));
        Assert.Equal(["root 3", "root 2", "root 1"], Texts(around));
        Assert.Equal(["root 2"], Texts(alone));
        Assert.Equal(["reply", "reply to the reply"], Texts(thread));
        Assert.Equal(["reply to the reply", "third level"], Texts(rest));
        // A key is the path to the comment: the key of its root and then the id of each answer on
        // the way down, joined by dots.
        Assert.Equal($"{roots[1].Key}.{reply.Id}.{deeper.Id}.{deepest.Id}", deepest.Key);
        // ReplyCount covers the whole thread: "root 1" has one direct answer but counts 3.
        Assert.Equal((3, true), ((await server.ReadAsync<CommentInfo>($"videos/video/{id}/comment/by-id/{roots[1].Id}", token)).ReplyCount, roots[1].IsRoot));

        static IEnumerable<string> Texts(List<CommentInfo> comments) => comments.Select(comment => comment.Text);
        Task<CommentInfo> AddAsync(string text, long? answered) =>
            server.ReadAsync<CommentInfo>($"videos/video/{id}/comment", token, new { Text = text, ReplyToCommentId = answered });
        Task<List<CommentInfo>> ReadAsync(string path) => server.ReadAsync<List<CommentInfo>>($"videos/video/{id}/comment/{path}", token);
    }

    /// <summary>
    /// When an account is deleted, its comment goes, and so does the answer below it from the
    /// count. Of three comments only "More tomorrow" is left, so the video counts 1.
    /// </summary>
    [Fact]
    public async Task Only_comments_that_can_be_seen_are_counted_and_answered()
    {
        await using var server = await TestServer.StartAsync();
        var (owner, leaver) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var video = await server.PublishAsync(owner);
        var question = await AddAsync(leaver, "Where is this?", null);
        await AddAsync(owner, "In the park", question.Id);
        await AddAsync(owner, "More tomorrow", null);

        await server.AskAsync("DELETE", "client/api/me", credential: leaver);
        // The question's id was valid when the owner read it. Answering it after its author has
        // left must give NotFound and not hang a new comment below one that nobody sees.
        using var late = await server.SendAsync(
            "POST", $"videos/video/{video}/comment", new { Text = "Did you find it?", ReplyToCommentId = question.Id }, owner);

        Assert.Equal(1, (await server.ReadAsync<Video>($"videos/video/{video}", owner)).KPI.Comments);
        Assert.Equal(HttpStatusCode.NotFound, late.StatusCode);

        Task<CommentInfo> AddAsync(string author, string text, long? answered) =>
            server.ReadAsync<CommentInfo>($"videos/video/{video}/comment", author, new { Text = text, ReplyToCommentId = answered });
    }

    /// <summary>
    /// A client that gets no answer can't know whether its message arrived, so it sends it again
    /// with the same idempotency key. Both requests have to succeed, and the message must be there
    /// only once.
    /// </summary>
    [Fact]
    public async Task What_is_sent_to_chats_again_after_a_lost_answer_stands_there_once()
    {
        await using var server = await TestServer.StartAsync();
        var (author, reader) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var chat = await server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { server.OwnerOf(reader) } }, author);

        for (var time = 0; time < 2; time++)
        {
            // The key is the same in both rounds, which marks the second request as a repetition.
            // Without it, these would be two messages with equal texts.
            using var answer = await server.SendAsync(
                "POST", "chats/api/chat/message", new { ChatIds = new[] { chat }, Text = "Look" }, author, idempotencyKey: "one");
            Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        }

        // Read as the other member, and filtered by the text, so that any other message in the
        // chat doesn't matter.
        var messages = await server.AskAsync("GET", $"chats/api/chat/{chat}/message?takeOlder=9", credential: reader);
        Assert.Single(messages, message => (string?)message["Text"] == "Look");
    }

    /// <summary>
    /// A private video that answers a challenge must not give away, through the list of a person's
    /// challenges, that it exists. Its maker finds one challenge in that list, and the sample user,
    /// who asks for the same list, finds none.
    /// </summary>
    [Fact]
    public async Task A_challenge_that_one_has_answered_for_oneself_is_named_to_nobody_else()
    {
        await using var server = await TestServer.StartAsync();
        var (one, other) = (await server.MakeAccountAsync(), await server.SignInSampleUserAsync());
        var task = (long)(await server.AskAsync("GET", "client/api/task?takeNext=1&type=0", credential: one))[0]!["Id"]!;

        // The task's id is put on the level before it is published, which makes the video an
        // answer to that challenge.
        await server.PublishAsync(one, new { Access = VideoAccess.Private }, level => level.SchoolTaskId = task);

        Assert.Single(await ReadAsync(one));
        Assert.Empty(await ReadAsync(other));

        Task<JToken> ReadAsync(string reader) =>
            server.AskAsync("GET", $"client/api/task/by-group/{server.OwnerOf(one)}?takeNext=9", credential: reader);
    }

    /// <summary>
    /// The chain is owner, blocked, other. Once the owner has blocked the middle one, the thread
    /// must still have the last comment and show that it answers something, but without the name of
    /// whom it answers.
    /// </summary>
    [Fact]
    public async Task An_answer_to_somebody_who_is_blocked_still_reads_as_one_but_names_nobody()
    {
        await using var server = await TestServer.StartAsync();
        var (owner, blocked, other) = (await server.MakeAccountAsync(), await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var video = await server.PublishAsync(owner);
        var root = await AddAsync(owner, "Where is this?", null);
        var guess = await AddAsync(blocked, "In the park", root.Id);
        await AddAsync(other, "Never!", guess.Id);

        // Comes after all the comments have been written, so the test is about what is hidden
        // later and not about what is refused.
        await server.AskAsync("POST", $"client/api/group/block/{server.OwnerOf(blocked)}", credential: owner);

        var thread = await server.ReadAsync<List<CommentInfo>>($"videos/video/{video}/comment/thread/{root.Key}?takeNewer=9&takeOlder=0", owner);
        var answer = Assert.Single(thread);
        // The id of the answered comment stays, although that comment is no longer in the thread;
        // only the nickname is null.
        Assert.Equal(("Never!", guess.Id, null), (answer.Text, answer.ReplyToComment.CommentId, answer.ReplyToComment.GroupNickname));

        Task<CommentInfo> AddAsync(string author, string text, long? answered) =>
            server.ReadAsync<CommentInfo>($"videos/video/{video}/comment", author, new { Text = text, ReplyToCommentId = answered });
    }

    /// <summary>
    /// First leaves a trace of `one` in every place that the test looks at, then blocks, and then
    /// reads all these places as `other`. The traces have to be made before the block, because some
    /// of the requests, such as following, are refused after it.
    /// </summary>
    [Fact]
    public async Task Two_who_block_each_other_never_meet()
    {
        await using var server = await TestServer.StartAsync();
        var (one, other) = (await server.MakeAccountAsync(), await server.SignInSampleUserAsync());
        var me = (await server.ReadAsync<MyProfile>("client/api/me", one)).Nickname;
        var myId = (await server.ReadAsync<PublicProfile>($"client/api/group/public/{me}", one)).MainGroupId;
        var task = (long)(await server.AskAsync("GET", "client/api/task?takeNext=1&type=0", credential: one))[0]!["Id"]!;
        // One video carries three traces: a mention of group 2 in its description, a template with
        // a title that can be searched for, and an answer to a challenge.
        var video = await server.PublishAsync(
            one, new { Description = "@2", CreateTemplate = true, CreateTemplateWithName = "Blocked" }, level => level.SchoolTaskId = task);
        var scene = (await server.ReadAsync<Video>($"videos/video/{video}", one)).LevelId;
        // A third person remixes the scene and tags its maker. This video stays visible to
        // `other`, so it shows whether the name is left out of what others have published.
        var remix = await server.PublishAsync(
            await server.SignInAsAsync("robin"), new { TaggedFriendIds = new[] { myId } }, level => level.RemixedFromLevelId = scene);
        await server.AskAsync("POST", $"client/api/group/{myId}/follower", credential: other);
        await server.AskAsync("POST", "client/api/group/2/follower", credential: one);
        // `one` answers this question and also writes a comment of its own, so both a reply and a
        // root have to vanish.
        var question = await server.AskAsync("POST", "videos/video/1/comment", new { Text = "who is there?" }, other);
        await server.AskAsync("POST", "videos/video/1/comment", new { Text = "hello", ReplyToCommentId = question["Id"] }, one);
        await server.AskAsync("POST", "videos/video/1/comment", new { Text = "hello" }, one);
        var character = await server.AskAsync("POST", "client/api/character", new { Name = "Me", GenderId = 1 }, one);
        var chat = (long)await server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 2 } }, one);

        // Group 2 is `other`. The block is made by `one`, but everything below is read from the
        // side of the one who is blocked.
        await server.AskAsync("POST", "client/api/group/block/2", credential: one);

        // The lists are asked for with up to 100 items, so that a missing item is less likely to
        // be merely on a later page.
        Assert.DoesNotContain(await server.ReadAsync<List<Video>>("videos/video/new?&$takeNext=100", other), seen => seen.Id == video);
        // The question itself may stay, but its ReplyCount has to be 0, because its only answer
        // came from the blocked side. A count of 1 would tell of a comment that can't be read.
        Assert.DoesNotContain(await server.ReadAsync<List<CommentInfo>>("videos/video/1/comment/root?key=&takeNewer=0&takeOlder=100",
            other), comment => comment.GroupId == myId || comment.ReplyCount > 0 && comment.Text == "who is there?");
        Assert.DoesNotContain(myId, (await server.ReadAsync<VideoCommentAuthorsInfo>("videos/video/1/who-commented", other)).GroupIds);
        // The search is for the exact nickname; an answer that reads as null counts as an empty
        // list.
        Assert.DoesNotContain(await server.ReadAsync<List<Profile>>($"client/api/group/top?count=100&skip=0&sorting=ByLevel&nickname={me}", other) ?? [], person => person.MainGroupId == myId);
        Assert.DoesNotContain(await server.ReadAsync<List<Profile>>("client/api/group/2/follower?take=100&skip=0", other), person =>
            person.MainGroupId == myId);
        Assert.DoesNotContain(await server.ReadAsync<List<ChatShortInfo>>("chats/api/chat/my?skip=0&take=100", other), mine =>
            mine.Id == chat);
        // Looks for the nickname in the whole text of each notice, so it is found in whatever
        // field it stands.
        Assert.DoesNotContain(await server.AskAsync("GET", "notices/api/notifications", credential: other), notice =>
            notice.ToString().Contains(me));
        Assert.DoesNotContain(await server.AskAsync("GET", "client/api/template?top=100", credential: other), template =>
            (string?)template["Title"] == "Blocked");
        Assert.Empty(await server.AskAsync("GET", $"client/api/task/by-group/{myId}?takeNext=9", credential: other));
        // The remix can still be read, but the tagged maker's nickname must not occur anywhere in
        // it.
        Assert.DoesNotContain(me, (await server.AskAsync("GET", $"videos/video/{remix}", credential: other)).ToString());
        // Lists may hide somebody whose pages still open by their id, so these requests go
        // straight to each thing. The last two try to act, by following and by writing to the
        // chat, and must be refused as well.
        foreach (var (method, path, body) in new (string, string, object?)[]
        {
            ("GET", $"videos/video/{video}", null), ("GET", $"client/api/group/{myId}", null),
            ("GET", $"client/api/group/{myId}/follower?take=9&skip=0", null),
            ("GET", $"client/api/group/{myId}/friends?take=9&skip=0", null),
            ("GET", $"client/api/character/{character["Id"]}", null),
            ("POST", $"client/api/group/{myId}/follower", null),
            ("POST", $"chats/api/chat/{chat}/message", new { Text = "hello?" }),
        })
        {
            using var answer = await server.SendAsync(method, path, body, other);
            // Either status will do. The path is the assertion's message, as it tells which round
            // of the loop has failed.
            Assert.True(answer.StatusCode is HttpStatusCode.NotFound or HttpStatusCode.Forbidden, path);
        }
    }

    /// <summary>
    /// The answer to the follow request itself must hold the new state, without another read: from
    /// a count of n it gives n + 1 and says that the reader follows. A second request changes
    /// nothing, so the count stays at n + 1.
    /// </summary>
    [Fact]
    public async Task Following_shows_at_once_on_both_sides()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var before = await server.ReadAsync<Profile>("client/api/group/4", token);

        var followed = await server.ReadAsync<Profile>("client/api/group/4/follower", token, method: "POST");
        var again = await server.ReadAsync<Profile>("client/api/group/4/follower", token, method: "POST");

        Assert.Equal((before.KPI.FollowersCount + 1, true), (followed.KPI.FollowersCount, followed.YouFollowUser));
        Assert.Equal(followed.KPI.FollowersCount, again.KPI.FollowersCount);
    }

    /// <summary>
    /// Following, unfollowing and following again would make two notices if each follow made one.
    /// The followed account is new and has no other news, so its whole list can be checked for
    /// exactly one.
    /// </summary>
    [Fact]
    public async Task Who_follows_again_and_again_is_one_piece_of_news()
    {
        await using var server = await TestServer.StartAsync();
        var (fan, star) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var path = $"client/api/group/{server.OwnerOf(star)}/follower";

        foreach (var method in new[] { "POST", "DELETE", "POST" }) await server.AskAsync(method, path, credential: fan);

        Assert.Single(await server.AskAsync("GET", "notices/api/notifications", credential: star));
    }

    /// <summary>
    /// Covers how a private chat is found, how its pages are cut and what counts as unread. `one`
    /// writes twice and `other` once, all in the same chat.
    /// </summary>
    [Fact]
    public async Task Two_people_have_one_chat_and_reading_it_counts()
    {
        await using var server = await TestServer.StartAsync();
        var (one, other) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var otherId = server.OwnerOf(other);
        var first = (long)await server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { otherId } }, one);
        // Names the other person twice and the maker as well. Repetitions and oneself must not
        // turn it into a group, so the id is that of the first chat.
        var second = (long)await server.AskAsync("POST", "chats/api/chat",
            new { GroupIds = new[] { otherId, otherId, server.OwnerOf(one) } }, one);
        var own = (await server.ReadAsync<ChatInfo>($"chats/api/chat/private/{otherId}", one)).Id;
        // The message is addressed to the chat and also to the person with whom that chat is. Both
        // lead to the same place, where "once" must stand a single time.
        await server.AskAsync("POST", "chats/api/chat/message",
            new { ChatIds = new[] { first }, GroupIds = new[] { otherId }, Text = "once" }, one);
        await server.AskAsync("POST", $"chats/api/chat/{first}/message", new { Text = "and again" }, one);
        await server.AskAsync("POST", "chats/api/chat/message", new { ChatIds = new[] { first }, Text = "sent unseen" }, other);

        // Taken before `other` reads anything. Of three messages two are unread: one's own doesn't
        // count, and sending it doesn't mark the others as read.
        var unread = (int)await server.AskAsync("GET", "chats/api/chat/message/unread/count", credential: other);
        var messages = await server.ReadAsync<List<ChatMessage>>($"chats/api/chat/{first}/message?target=&takeOlder=20&takeNewer=0", other);
        // The target is the newest message and counts towards takeOlder, so 2 gives it and one
        // more. The five newer ones asked for don't exist.
        var older = await server.ReadAsync<List<ChatMessage>>(
            $"chats/api/chat/{first}/message?target={messages[0].Id}&takeOlder=2&takeNewer=5", other);
        // Without a target, takeNewer=1 gives the newest message and not the first one ever
        // written.
        var newest = await server.ReadAsync<List<ChatMessage>>($"chats/api/chat/{first}/message?target=&takeOlder=0&takeNewer=1", other);
        // Opens the chat at its oldest message. The count of unread ones must be 0 afterwards, so
        // going back to an old page must not make later messages unread again.
        await server.AskAsync("GET", $"chats/api/chat/{first}/message?target={messages[^1].Id}&takeOlder=1", credential: other);

        Assert.Equal((first, first), (second, own));
        Assert.Equal(["sent unseen", "and again", "once"], messages.Select(message => message.Text));
        Assert.Equal(["sent unseen", "and again"], older.Select(message => message.Text));
        Assert.Equal(["sent unseen"], newest.Select(message => message.Text));
        Assert.Equal((2, 0), (unread, (int)await server.AskAsync("GET", "chats/api/chat/message/unread/count", credential: other)));
        // An account outside the chat gets NotFound and not Forbidden, so the answer doesn't tell
        // that the chat exists.
        using var foreign = await server.SendAsync(
            "GET", $"chats/api/chat/{first}/message?takeOlder=20", credential: await server.MakeAccountAsync());
        Assert.Equal(HttpStatusCode.NotFound, foreign.StatusCode);
    }

    /// <summary>
    /// Follows a closed crew from its founding to its end. The refused requests are made in
    /// between, at the moments when they have to be refused, and their statuses are compared at the
    /// end.
    /// </summary>
    [Fact]
    public async Task A_crew_lives_from_its_first_member_to_its_last()
    {
        await using var server = await TestServer.StartAsync();
        var (leader, guest) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        var guestId = server.OwnerOf(guest);
        // The sample user is in crew 1 from the start and leaves it before founding another.
        await server.AskAsync("POST", "client/api/crew/leave", new { CrewId = 1 }, leader);
        var crew = (await server.AskAsync("POST", "client/api/crew", new { Name = "Test crew", IsPublic = false }, leader))
            .ToObject<CrewModel>()!;

        await server.AskAsync("POST", "client/api/crew/join", new { CrewId = crew.Id, UserPitch = "please" }, guest);
        // The request to join is still open here. Until it is approved, the crew's chat doesn't
        // exist for the guest.
        using var stranger = await server.SendAsync("GET", $"chats/api/chat/{crew.ChatId}", credential: guest);
        await server.AskAsync("POST", $"client/api/crew/{crew.Id}/request/{guestId}/approve", credential: leader);
        // The guest is now a member, but not of a rank that may set the message of the day, so
        // this is Forbidden and no longer NotFound.
        using var tooLow = await server.SendAsync("POST", $"client/api/crew/{crew.Id}/message-of-day", "\"hi\"", guest);
        // The leader can't go while nobody else leads the crew. After the guest has been given
        // role 1, the same request goes through.
        using var noHeir = await server.SendAsync("POST", "client/api/crew/leave", new { CrewId = crew.Id }, leader);
        await server.AskAsync("POST", $"client/api/crew/{crew.Id}/member/{guestId}/role/1", credential: leader);
        await server.AskAsync("POST", "client/api/crew/leave", new { CrewId = crew.Id }, leader);
        var chat = await server.ReadAsync<ChatInfo>($"chats/api/chat/{crew.ChatId}", guest);
        await server.AskAsync("POST", "client/api/crew/leave", new { CrewId = crew.Id }, guest);
        // The guest was the last member, so with that leaving the crew itself is gone.
        using var gone = await server.SendAsync("GET", $"client/api/crew/{crew.Id}", credential: guest);

        Assert.Equal([HttpStatusCode.NotFound, HttpStatusCode.Forbidden, HttpStatusCode.BadRequest, HttpStatusCode.NotFound],
            [stranger.StatusCode, tooLow.StatusCode, noHeir.StatusCode, gone.StatusCode]);
        // The chat follows the crew's membership: once the leader has left, only the guest is in
        // it.
        Assert.Equal([guestId], chat.Members.Select(member => member.Id));
    }

    /// <summary>
    /// The sample user has news already, so the test compares the number before and after robin
    /// asks to join crew 5 and expects no change.
    /// </summary>
    [Fact]
    public async Task Who_joins_another_crew_is_no_news_to_a_friend()
    {
        await using var server = await TestServer.StartAsync();
        var (token, friend) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var before = await server.AskAsync("GET", "notices/api/notifications", credential: token);

        await server.AskAsync("POST", "client/api/crew/join", new { CrewId = 5 }, friend);
        var after = await server.AskAsync("GET", "notices/api/notifications", credential: token);

        Assert.Equal(before.Count(), after.Count());
    }

    /// <summary>
    /// Deleting an account has to reach everything that others could still see of it: its token,
    /// its video, its messages and its entry among the people. The sample user looks for each of
    /// them afterwards.
    /// </summary>
    [Fact]
    public async Task Who_leaves_takes_their_words_along()
    {
        await using var server = await TestServer.StartAsync();
        var (leaver, friend) = (await server.MakeAccountAsync(), await server.SignInSampleUserAsync());
        var id = server.OwnerOf(leaver);
        var video = await server.PublishAsync(leaver);
        await server.AskAsync("POST", "chats/api/chat/message", new { GroupIds = new[] { 2 }, Text = "my secret" }, leaver);
        // The message to group 2 has just opened a chat, and the list begins with the latest, so
        // the first entry is that chat.
        var chat = (await server.ReadAsync<List<ChatShortInfo>>("chats/api/chat/my?skip=0&take=1", friend))[0].Id;

        await server.AskAsync("DELETE", "client/api/me", credential: leaver);

        using var profile = await server.SendAsync("GET", "client/api/me", credential: leaver);
        // The chat stays for the one who is left, but its title no longer gives the name.
        Assert.Equal("Unknown", (await server.ReadAsync<ChatInfo>($"chats/api/chat/{chat}", friend)).Title);
        using var watched = await server.SendAsync("GET", $"videos/video/{video}", credential: friend);
        Assert.Equal([HttpStatusCode.Unauthorized, HttpStatusCode.NotFound], [profile.StatusCode, watched.StatusCode]);
        Assert.Empty(await server.ReadAsync<List<ChatMessage>>($"chats/api/chat/{chat}/message?takeOlder=20", friend) ?? []);
        // Asking for the deleted person's id may still give an entry, as long as it has no
        // character.
        Assert.DoesNotContain(await server.ReadAsync<List<GroupShortInfo>>("client/api/group", friend, new[] { id }), person =>
            person.MainCharacterId is not null);
    }

    /// <summary>
    /// Leaving a private chat hides it from the leaver's list only until somebody writes again. The
    /// list is read in between, because otherwise the test couldn't tell a chat that came back from
    /// one that never went.
    /// </summary>
    [Fact]
    public async Task A_private_chat_that_one_has_left_is_back_with_the_next_message()
    {
        await using var server = await TestServer.StartAsync();
        var (leaver, friend) = (await server.MakeAccountAsync(), await server.SignInSampleUserAsync());
        var id = server.OwnerOf(leaver);
        var chat = (long)await server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { id } }, friend);
        await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "first" }, friend);

        await server.AskAsync("DELETE", $"chats/api/chat/{chat}", credential: leaver);
        var without = await ListAsync(leaver);
        await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "second" }, friend);

        Assert.Empty(without);
        // It is the same chat under its old id, not a new one, and it shows the second message.
        Assert.Equal([(chat, "second")], (await ListAsync(leaver)).Select(each => (each.Id, each.LastMessageText)));
        Assert.Equal(chat, (await ListAsync(friend))[0].Id);

        async Task<List<ChatShortInfo>> ListAsync(string token) =>
            await server.ReadAsync<List<ChatShortInfo>>("chats/api/chat/my?skip=0&take=20", token) ?? [];
    }

    /// <summary>
    /// A mention is stored as "@" and an id. For somebody in the chat it stays like that, while
    /// group 2 is not in this chat, so the server has to put in the name.
    /// </summary>
    [Fact]
    public async Task Whoever_is_mentioned_in_a_chat_of_others_has_a_name_in_the_inbox()
    {
        await using var server = await TestServer.StartAsync();
        var (writer, reader) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var readerId = server.OwnerOf(reader);
        var chat = (long)await server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { readerId } }, writer);

        await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = $"@{readerId}, do you know @2?" }, writer);
        var listed = await server.ReadAsync<List<ChatShortInfo>>("chats/api/chat/my?skip=0&take=9", reader);

        // Between the "@" and the name stands U+2060, a word joiner, which has no width. It is
        // easy to miss when the text is compared or copied.
        Assert.Equal($"@{readerId}, do you know @\u2060sunny?", Assert.Single(listed).LastMessageText);
    }

    /// <summary>
    /// A guest who is invited after three messages must not find those three as unread. The count
    /// is 1 and not 4: only the message about the joining itself is new.
    /// </summary>
    [Fact]
    public async Task Who_comes_to_a_chat_later_has_only_the_news_to_read()
    {
        await using var server = await TestServer.StartAsync();
        var (founder, guest) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        var guests = new[] { server.OwnerOf(guest) };
        var chat = (long)await server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3, 4 } }, founder);
        for (var i = 0; i < 3; i++) await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = $"{i}" }, founder);

        await server.AskAsync("POST", "chats/api/chat/invites", new { ChatId = chat, GroupIds = guests }, founder);

        // That they have joined.
        Assert.Equal(1, (int)await server.AskAsync("GET", "chats/api/chat/message/unread/count", credential: guest));
    }

    /// <summary>
    /// A request and an invitation for the same person can cross. The invitation takes the place of
    /// the request, the guest can accept it, and nothing is left over for the leader to decide.
    /// </summary>
    [Fact]
    public async Task Who_has_asked_to_join_a_crew_can_accept_its_invitation()
    {
        await using var server = await TestServer.StartAsync();
        var (leader, guest) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        var guestId = server.OwnerOf(guest);
        await server.AskAsync("POST", "client/api/crew/leave", new { CrewId = 1 }, leader);
        var crew = (long)(await server.AskAsync("POST", "client/api/crew", new { Name = "Quiet crew", IsPublic = false }, leader))["Id"]!;
        await server.AskAsync("POST", "client/api/crew/join", new { CrewId = crew, UserPitch = "please" }, guest);

        await server.AskAsync("POST", $"client/api/crew/{crew}/invitations", new[] { guestId }, leader);
        // Read between the invitation and its acceptance, the only time when the guest can be seen
        // as invited; the request is already gone then.
        var seen = await server.ReadAsync<CrewModel>($"client/api/crew/{crew}", guest);
        await server.AskAsync("POST", $"client/api/crew/{crew}/invitation/approve", credential: guest);
        // There is no open request any more, so ignoring it is a BadRequest and can't undo the
        // membership.
        using var late = await server.SendAsync("POST", $"client/api/crew/{crew}/request/{guestId}/ignore", credential: leader);

        Assert.Equal((true, false), (seen.IsInvited, seen.IsJoinRequested));
        Assert.Equal(HttpStatusCode.BadRequest, late.StatusCode);
    }

    /// <summary>
    /// One person who has blocked the maker doesn't spoil the chat for the rest: they are left out
    /// without an error. If nobody else was named, no chat is made and the answer is Forbidden.
    /// </summary>
    [Fact]
    public async Task A_group_begins_without_somebody_who_has_just_blocked_its_maker()
    {
        await using var server = await TestServer.StartAsync();
        var (maker, blocker) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var friends = new[] { await server.MakeAccountAsync(), await server.MakeAccountAsync() }.Select(server.OwnerOf).ToArray();
        await server.AskAsync("POST", $"client/api/group/block/{server.OwnerOf(maker)}", credential: blocker);

        var id = (long)await server.AskAsync("POST", "chats/api/chat", new { GroupIds = friends.Append(server.OwnerOf(blocker)) }, maker);
        using var alone = await server.SendAsync("POST", "chats/api/chat", new { GroupIds = new[] { server.OwnerOf(blocker) } }, maker);

        var chat = await server.ReadAsync<ChatInfo>($"chats/api/chat/{id}", maker);
        // Compares the order too: the members are listed as they were named, with the maker at the
        // end.
        Assert.Equal(friends.Append(server.OwnerOf(maker)), chat.Members.Select(member => member.Id));
        Assert.Equal(HttpStatusCode.Forbidden, alone.StatusCode);
    }

    /// <summary>
    /// A recommendation may give friends in common as its reason. For each of these the test reads
    /// the followers of the recommended person and checks that the friends named are really among
    /// them.
    /// </summary>
    [Fact]
    public async Task Whom_friends_are_said_to_follow_they_follow()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var recommended = (await server.ReadAsync<List<FollowRecommendation>>("client/api/group/follow-recommendations", token))
            .FindAll(item => item.Reason == RecommendationReason.CommonFriends);

        // Without this the loop would have nothing to check, and the test would pass if no such
        // recommendation were made.
        Assert.NotEmpty(recommended);
        foreach (var item in recommended)
        {
            // Reads up to 100 followers; a friend further back would be taken for one who doesn't
            // follow, so the sample world must stay below that.
            var followers = await server.ReadAsync<List<Profile>>($"client/api/group/{item.Group.Id}/follower?take=100&skip=0", token);
            Assert.Empty(item.CommonFriends.Select(friend => friend.Id).Except(followers.Select(follower => follower.MainGroupId)));
        }
    }

    /// <summary>
    /// The notice holds the video twice, as "Remix" and as "Event", and both must have the same id.
    /// It relies on the sample user's having a notice of this type from the start; First throws if
    /// there is none.
    /// </summary>
    [Fact]
    public async Task News_of_a_remix_shows_the_remix()
    {
        await using var server = await TestServer.StartAsync();

        var news = await server.AskAsync("GET", "notices/api/notifications", credential: await server.SignInSampleUserAsync());

        var remixed = news.First(notice => (string?)notice["notificationType"] == "YourVideoRemixed");
        Assert.Equal((long)remixed.SelectToken("Remix.Id")!, (long)remixed.SelectToken("Event.Id")!);
    }

    /// <summary>
    /// A message to several people is delivered to those who can get it, and the answer names those
    /// who couldn't. Only when nobody is left to get it is the whole request refused.
    /// </summary>
    [Fact]
    public async Task A_message_to_several_reaches_all_who_can_still_be_written_to()
    {
        await using var server = await TestServer.StartAsync();
        var (sender, blocker, friend) = (await server.MakeAccountAsync(), await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var (blockerId, friendId) = (server.OwnerOf(blocker), server.OwnerOf(friend));
        await server.AskAsync("POST", $"client/api/group/block/{server.OwnerOf(sender)}", credential: blocker);

        var some = await server.AskAsync(
            "POST", "chats/api/chat/message", new { GroupIds = new[] { blockerId, friendId }, Text = "hello" }, sender);
        using var alone = await server.SendAsync(
            "POST", "chats/api/chat/message", new { GroupIds = new[] { blockerId }, Text = "hello" }, sender);
        var chats = await server.ReadAsync<List<ChatShortInfo>>("chats/api/chat/my?skip=0&take=9", friend);

        Assert.Equal(["hello"], chats.Select(chat => chat.LastMessageText));
        // GroupIds in the answer are the people who were not reached: here the one who has blocked
        // the sender, and not the friend.
        Assert.Equal([blockerId], some["GroupIds"]!.Values<long>());
        Assert.Equal(HttpStatusCode.Forbidden, alone.StatusCode);
    }

    /// <summary>
    /// The app reads on from the last message that it has. If the author of just this message
    /// blocks the reader, the message is hidden, but its id must still work as a place to read
    /// from, in both directions.
    /// </summary>
    [Fact]
    public async Task An_open_chat_goes_on_when_the_author_of_its_last_message_blocks_the_reader()
    {
        await using var server = await TestServer.StartAsync();
        var (reader, blocker, friend) = (await server.MakeAccountAsync(), await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var readerId = server.OwnerOf(reader);
        var chat = (long)await server.AskAsync(
            "POST", "chats/api/chat", new { GroupIds = new[] { readerId, server.OwnerOf(blocker) } }, friend);
        await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "old" }, friend);
        await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "last" }, blocker);
        // The page of one holds the latest message, "last", which is the blocker's. Its id is kept
        // from before the block.
        var last = (await ReadAsync("takeOlder=1"))[0];

        await server.AskAsync("POST", $"client/api/group/block/{readerId}", credential: blocker);
        await server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "new" }, friend);

        Assert.Equal(["new"], (await ReadAsync($"target={last.Id}&takeOlder=0&takeNewer=20")).Select(message => message.Text));
        // Older messages also count from the hidden one. It would come first if it were shown, so
        // finding "old" in that place proves that it is left out.
        Assert.Equal("old", (await ReadAsync($"target={last.Id}&takeOlder=21&takeNewer=0"))[0].Text);

        async Task<List<ChatMessage>> ReadAsync(string page) =>
            await server.ReadAsync<List<ChatMessage>>($"chats/api/chat/{chat}/message?{page}", reader) ?? [];
    }

    /// <summary>
    /// Waving a suggestion away must bring up another person, not the same one again and not
    /// nothing. Single in the local function also checks that there is exactly one suggestion of
    /// this kind at a time.
    /// </summary>
    [Fact]
    public async Task The_next_suggestion_of_a_kind_follows_one_that_was_waved_away()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var first = await FindAsync();

        await server.AskAsync("DELETE", $"client/api/social-action/cancel/{first.RecommendationId}/{first.ActionId}", credential: token);

        Assert.NotEqual(first.TargetGroup.Id, (await FindAsync()).TargetGroup.Id);

        async Task<SocialActionFullInfo> FindAsync() =>
            (await server.ReadAsync<List<SocialActionFullInfo>>("client/api/social-action/personal?treatmentGroup=", token))
                .Single(action => action.ActionType == SocialActionType.PopularAccount);
    }

    /// <summary>
    /// The suggestion needs two permissions at once: the friend's video may be remixed, and the
    /// friend's character may be used by friends. The first case has both, and each of the other
    /// two takes one away.
    /// </summary>
    [Theory]
    [InlineData(true, CharacterAccess.ForFriends, true)]
    [InlineData(false, CharacterAccess.ForFriends, false)]
    [InlineData(true, CharacterAccess.Private, false)]
    public async Task A_video_with_a_friend_is_suggested_where_it_can_be_made(bool allowRemix, CharacterAccess access, bool isSuggested)
    {
        await using var server = await TestServer.StartAsync();
        var (reader, friend) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        // Both follow each other, which makes them friends; the access ForFriends depends on that.
        await server.AskAsync("POST", $"client/api/group/{server.OwnerOf(friend)}/follower", credential: reader);
        await server.AskAsync("POST", $"client/api/group/{server.OwnerOf(reader)}/follower", credential: friend);
        await server.AskAsync("PATCH", "client/api/me", new { CharacterAccess = access }, friend);
        await server.PublishAsync(friend, new { AllowRemix = allowRemix }, level =>
        {
            // Adds a second character to the first event, so that the video has two performers. It
            // borrows the animation and the voice of the first one, as only the number of
            // performers matters here.
            var cast = level.Event.First().CharacterController;
            cast.Add(new() { CharacterId = 1005, BodyAnimation = cast.First().BodyAnimation, FaceVoice = cast.First().FaceVoice });
        });

        var suggested = await server.ReadAsync<List<SocialActionFullInfo>>("client/api/social-action/personal?treatmentGroup=", reader);

        Assert.Equal(isSuggested, suggested.Exists(action => action.ActionType == SocialActionType.MutualVideo));
    }

    /// <summary>
    /// Two kinds of suggestion refer to something recent, and they have to disappear when it is no
    /// longer recent. The test moves the server's clock by two days and doesn't wait.
    /// </summary>
    [Fact]
    public async Task Suggestions_that_speak_of_news_end_with_them()
    {
        await using var server = await TestServer.StartAsync(settings => settings.SampleUsers.Active = false);
        var token = await server.SignInSampleUserAsync();
        SocialActionType[] news = [SocialActionType.LikeVideo, SocialActionType.MutualVideo];
        // Both kinds have to be there at first; otherwise their absence after the move would prove
        // nothing.
        Assert.Equal(news.Length, (await ReadAsync()).Intersect(news).Count());

        server.Clock.Move(TimeSpan.FromDays(2));

        Assert.Empty((await ReadAsync()).Intersect(news));

        async Task<IEnumerable<SocialActionType>> ReadAsync() =>
            (await server.ReadAsync<List<SocialActionFullInfo>>("client/api/social-action/personal?treatmentGroup=", token))
                .Select(action => action.ActionType);
    }

    /// <summary>
    /// What a score opens depends on the score itself and not on whether its rewards have been
    /// claimed. The score is written straight into the account's progress, no reward is claimed,
    /// and founding a crew has to be allowed all the same.
    /// </summary>
    [Fact]
    public async Task A_creator_score_opens_what_it_promises_also_before_its_rewards_are_claimed()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // Shows that a new account may not do it yet, so the later yes comes from the score.
        Assert.False(await MayFoundCrewAsync());

        await server.ChangeAsync<ProgressBook>(progress => progress.Change(server.OwnerOf(token), mine => mine.CreatorScore = 111));

        Assert.True(await MayFoundCrewAsync());

        async Task<bool> MayFoundCrewAsync() =>
            (await server.ReadAsync<MyProfile>("client/api/me", token)).FeatureSettings.CrewCreation.AllowFeature;
    }
}
