using Kavomi.Tests.UI;
using Modules.Chat;
using Modules.VideoStreaming.Feed.Metrics;
using Navigation.Args;
using Ravura.ClientServer.Moderation;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Chats;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups.ChatSettings;

namespace Kavomi.Tests.Social;

/// <summary>The server answers the newest first; older pages begin with the message that was asked for, if it is still there.</summary>
public sealed class ChatTests
{
    /// <summary>
    /// Ids stand in ascending order, oldest first. Answer relies on that when it reverses and cuts,
    /// so a new message has to be added at the end.
    /// </summary>
    private readonly List<long> _onServer = [.. Enumerable.Range(1, 50).Select(id => (long)id)];
    private readonly MessagesListLoader _chat;
    /// <summary>
    /// Read by Answer at each request; while it is false, a page comes back as an error result, not
    /// as an exception.
    /// </summary>
    private bool _isOnline = true;

    public ChatTests()
    {
        // Answer reads _onServer and _isOnline at the time of the request, so tests can change
        // both between two pages. The casts follow the parameter order of GetChatMessages: index 1
        // is the target id, which may be null, 2 the number of older messages and 3 the number of
        // newer ones.
        _chat = new MessagesListLoader(StandIn<IChatRavura>.Create().On(
            nameof(IChatRavura.GetChatMessages),
            args => Answer((long?)args[1], (int)args[2]!, (int)args[3]!)).Object, 1, "", ChatType.Group, []);
    }

    private IEnumerable<long> Loaded => _chat.Messages.Select(message => message.Id);

    [Fact]
    public async Task All_messages_come_once_while_others_are_written_and_deleted()
    {
        // Brings the newest twenty, 50 down to 31, which makes 31 the oldest message loaded.
        Assert.True(await _chat.DownloadPrevPage());
        _onServer.Remove(31); // where the next page would begin
        _onServer.Add(51);
        Assert.True(await _chat.DownloadNextPage());
        // Goes on until no older page is reported. With 31 gone the server's next page begins at
        // 30, so a loader that took the first message of a page for a repeat without comparing ids
        // would lose 30.
        while (await _chat.DownloadPrevPage())
        {
        }

        // 31 is still expected although the server no longer has it, because it was loaded before
        // it was removed; 51 came with the newer page.
        Assert.Equal(Enumerable.Range(1, 51).Reverse().Select(id => (long)id), Loaded);
    }

    [Fact]
    public async Task A_lost_connection_is_neither_an_end_nor_a_start_of_the_chat()
    {
        // Both events raise the same counter, so zero at the end rules out either of them, for the
        // first successful page as well as for the two failed ones.
        var ends = 0;
        _chat.StartPageLoaded += () => ends++;
        _chat.EndPageLoaded += () => ends++;
        await _chat.DownloadPrevPage();

        _isOnline = false;
        Assert.False(await _chat.DownloadPrevPage());
        Assert.False(await _chat.DownloadNextPage());
        Assert.Equal((0, false, 20), (ends, _chat.IsAwaitingData, _chat.Messages.Count));

        _isOnline = true;
        // A failed request must leave the loader able to ask again: had it taken the error for the
        // last page or stayed in its waiting state, this would be false.
        Assert.True(await _chat.DownloadPrevPage());
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public async Task Open_chats_hear_of_a_post_only_when_the_server_has_taken_it(bool isTaken, int expected)
    {
        // The type argument of FromResult is needed because Task<T> is not covariant: a
        // Task<SuccessResult> can't stand in for a Task<Result>.
        var posts = new ChatService(StandIn<IRavura>.Create().On(
            nameof(IRavura.PostMessage), _ => Task.FromResult<Result>(isTaken ? new SuccessResult() : new ErrorResult("refused"))).Object);
        var heard = 0;
        posts.MessagePosted += () => heard++;

        // One post goes to two chats, yet the event is expected once, so it is counted per
        // accepted post and not per chat.
        await posts.PostMessage(new SendMessageToGroupsModel { ChatIds = [1, 2] });

        Assert.Equal(expected, heard);
    }

    [Fact]
    public void A_chat_that_slips_down_while_one_scrolls_is_listed_once()
    {
        List<long> chats = [.. Enumerable.Range(1, 12).Select(id => (long)id)];
        // The tasks are complete when they are returned, so awaiting them doesn't yield; the test
        // counts on the list being filled as soon as DownloadNextPage returns.
        var list = new ChatListModel(StandIn<IChatRavura>.Create().On(nameof(IChatRavura.GetMyChats), args => Task.FromResult(
            new ArrayResult<ChatShortInfo>([.. chats.Skip((int)args[0]!).Take((int)args[1]!).Select(id => new ChatShortInfo { Id = id })]))).Object);

        list.DownloadNextPage();
        // Moves chat 11 to the top, as a new message would. With pages of ten, for instance, the
        // second page then holds 10 and 12: 10 is a repeat and must be dropped, while 11 has
        // slipped above the part being read and is missing from the expected list.
        chats.Remove(11);
        chats.Insert(0, 11);
        list.DownloadNextPage();

        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12], list.Models.Select(chat => chat.Id));
    }

    /// <summary>Behind such a chat lies the editor of a flow that is over.</summary>
    [Fact]
    public void A_chat_that_leads_to_the_inbox_still_does_after_its_settings_have_opened_it_anew()
    {
        var chat = MakeChat(1);
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Success(chat)))
            .On(nameof(IRavura.ReportMessage), _ => Task.FromResult<Result>(new SuccessResult())));
        program.Open(new ChatPageArgs(chat, openInboxPageOnExit: true));

        World.Current.Scenes.FindComponent<ChatPage>()!.OnOptionsButton();
        foreach (var button in new[] { "Report chat", "Report", "Ok" })
        {
            // Each text appears only as a result of the step before it, so it has to be waited for
            // before it is tapped. The last tap, on "Ok", precedes the check of the page's
            // arguments.
            program.WaitForText(button);
            program.Rest(1);
            program.Tap(button);
        }

        // The pattern fails on null and on any other kind of page arguments too, so it checks both
        // that the way back leads to a chat and that the flag has survived.
        Assert.True(program.Pages.CurrentPage!.GetBackToPageArgs() is ChatPageArgs { OpenInboxPageOnExit: true });
    }

    [Theory]
    [InlineData(ChatType.Group, true)]
    [InlineData(ChatType.Crew, false)]
    public void Nobody_writes_to_a_chat_in_which_he_is_alone(ChatType type, bool isLeftAlone)
    {
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([]))));
        // Made after the program because the only member has to be the local user, whose group id
        // comes from the running program.
        var chat = MakeChat(1);
        (chat.Type, chat.Members) = (type, [new GroupShortInfo { Id = program.Get<LocalUserDataHolder>().GroupId, Nickname = "sunny" }]);

        program.Open(new ChatPageArgs(chat));

        Assert.Equal(isLeftAlone, program.Shows("Nobody else is in this chat any more"));
        // The notice and the input exclude each other: a group left with one member shows the
        // notice, a crew chat with the same single member keeps the input.
        Assert.Equal(!isLeftAlone, World.Current.Scenes.FindComponent<ChatTabInputHandler>()!.SceneObject.IsActiveInHierarchy);
    }

    [Fact]
    public void Who_was_alone_in_a_chat_writes_again_once_somebody_has_joined()
    {
        ChatMessage[] messages = [];
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>(messages))));
        var chat = MakeChat(1);
        chat.Members = [new GroupShortInfo { Id = program.Get<LocalUserDataHolder>().GroupId, Nickname = "sunny" }];
        program.Open(new ChatPageArgs(chat));
        Assert.True(program.Shows("Nobody else is in this chat any more"));

        // The lambda captures the variable, so the next request for messages gets this array.
        // chat.Members stays as it was; the system message is all that this test changes, and the
        // page has to ask again by itself to see it.
        messages = [new ChatMessage { Id = 5, MessageTypeId = (int)MessageType.System, Text = "mila joined the chat" }];

        program.WaitUntil(() => World.Current.Scenes.FindComponent<ChatTabInputHandler>()!.SceneObject.IsActiveInHierarchy);
    }

    [Fact]
    public void A_chat_that_one_has_left_elsewhere_says_so_instead_of_opening()
    {
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetMyChats), _ => Task.FromResult(new ArrayResult<ChatShortInfo>([new ChatShortInfo { Id = 9, Title = "Picnic" }])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("""{"ErrorCode":"NotFound"}""", 404))));
        program.Open(new InboxPageArgs());

        // The inbox still lists the chat, while asking for it by id gives a 404; the tap is what
        // brings the two together.
        TapInTurn(program, "Picnic");

        program.WaitForText("You are no longer in this chat");
    }

    [Fact]
    public void Two_quick_taps_that_both_get_lost_leave_no_heart_on_a_message()
    {
        var sent = new List<TaskCompletionSource<Result>>();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>(
                [new ChatMessage { Id = 5, MessageTypeId = (int)MessageType.User, Text = "Look at that!", LikeCount = 1 }])))
            .On(nameof(IRavura.LikeMessage), _ => Send())
            .On(nameof(IRavura.UnlikeMessage), _ => Send()));
        program.Open(new ChatPageArgs(MakeChat(1)));
        program.WaitForText("Look at that!");

        program.Tap<FeedLikeToggle>();
        program.Tap<FeedLikeToggle>();
        // Both requests must be under way before either fails; otherwise the second tap would
        // start from a state already rolled back.
        program.WaitUntil(() => sent.Count == 2);
        // Fails them in the order they were sent: first the like, then the unlike. Undoing each
        // one by going back to the state just before it would end with the heart on, since the
        // unlike began from a liked message.
        foreach (var change in sent) change.SetResult(new ErrorResult("no connection"));
        program.Rest(0.1f);

        Assert.False(World.Current.Scenes.FindComponent<FeedLikeToggle>()!.IsOn);

        // Serves both liking and unliking, so sent keeps the requests in the order of the taps,
        // each pending until the test sets its result.
        Task<Result> Send()
        {
            sent.Add(new TaskCompletionSource<Result>());
            return sent[^1].Task;
        }
    }

    [Fact]
    public void Who_has_gone_on_to_another_chat_stays_there_when_his_report_arrives()
    {
        var (reported, next, answer) = (MakeChat(1), MakeChat(2), new TaskCompletionSource<Result>());
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Success(reported)))
            .On(nameof(IRavura.ReportMessage), _ => answer.Task));
        program.Open(new ChatPageArgs(reported));
        World.Current.Scenes.FindComponent<ChatPage>()!.OnOptionsButton();
        foreach (var button in new[] { "Report chat", "Report" })
        {
            program.WaitForText(button);
            program.Rest(1);
            program.Tap(button);
        }

        // The other chat has to be opened while the report is still unanswered, so the result is
        // released only afterwards.
        program.Open(new ChatPageArgs(next));
        answer.SetResult(new SuccessResult());
        // "Ok" shows that the answer has reached the program. It is not tapped; the rest after it
        // leaves time for an unwanted change of page to show itself.
        program.WaitForText("Ok");
        program.Rest(1);

        // Compares references, since both chats come from MakeChat and differ in nothing but their
        // ids.
        Assert.Same(next, ((ChatPageArgs)program.Pages.CurrentPage!.GetBackToPageArgs()!).ChatInfo);
    }

    [Fact]
    public void Impatient_taps_ask_for_the_options_once()
    {
        // The task for GetChatById never completes, so the second tap is sure to come while the
        // first request is still open.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.GetChatById), _ => new TaskCompletionSource<Result<ChatInfo>>().Task));
        program.Open(new ChatPageArgs(MakeChat(1)));

        for (var tap = 0; tap < 2; tap++) World.Current.Scenes.FindComponent<ChatPage>()!.OnOptionsButton();

        Assert.Single(program.Backend.Calls, nameof(IRavura.GetChatById));
    }

    [Fact]
    public async Task The_inbox_stays_as_it_is_when_nothing_is_new_and_keeps_a_page_that_came_meanwhile()
    {
        var chats = Enumerable.Range(1, 30).Select(id => new ChatShortInfo { Id = id }).ToArray();
        var line = Task.CompletedTask;
        var list = new ChatListModel(StandIn<IChatRavura>.Create().On(nameof(IChatRavura.GetMyChats), args => Read((int)args[0]!, (int)args[1]!)).Object);
        list.DownloadNextPage();
        Assert.Null(await list.ReadAgain());

        // Read awaits the task that line holds at the moment of the call. The repeated read
        // therefore stays blocked on held, even though line is set back right after, and the next
        // page overtakes it.
        var held = new TaskCompletionSource();
        line = held.Task;
        var late = list.ReadAgain();
        line = Task.CompletedTask;
        list.DownloadNextPage();
        chats = [new ChatShortInfo { Id = 31 }, .. chats];
        held.SetResult();

        // The late answer does contain chat 31, because Read looks at chats only after its wait.
        // It is still given up with null, as applying it would undo the page that came meanwhile;
        // the next call then reports 31 at the top.
        Assert.Null(await late);
        Assert.Equal(31, (await list.ReadAgain())![0].Id);

        async Task<ArrayResult<ChatShortInfo>> Read(int skip, int take)
        {
            await line;
            return new ArrayResult<ChatShortInfo>([.. chats.Skip(skip).Take(take)]);
        }
    }

    [Fact]
    public void Who_no_longer_waits_for_a_group_finds_it_in_the_inbox_and_makes_no_second_one()
    {
        var (answer, chats) = (new TaskCompletionSource<ChatCreationResult>(), new List<ChatShortInfo>());
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetMyChats), _ => Task.FromResult(new ArrayResult<ChatShortInfo>([.. chats])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("NotFound", 404)))
            .On(nameof(IRavura.GetFriends), _ => Task.FromResult(new ProfilesResult<Profile>([PieceBench.Person(2), PieceBench.Person(3)])))
            .On(nameof(IRavura.CreateChat), _ => answer.Task));
        program.Open(new InboxPageArgs());

        Start("person 2", "person 3");
        program.GoBack();
        program.Rest(1);
        // Going back must not close the selection while the creation is unanswered; the people are
        // still shown.
        Assert.True(program.Shows("person 2"));

        program.WaitForText("Stop waiting");
        program.Rest(0.5f);
        program.Tap("Stop waiting");
        program.WaitUntil(() => !program.Shows("person 2"));
        // The chat is put on the server before the creation succeeds, so that an inbox read set
        // off by the answer already finds it.
        chats.Add(new ChatShortInfo { Id = 9, Title = "Picnic" });
        answer.SetResult(ChatCreationResult.Success(9));
        program.WaitForText("Picnic");

        // The same two people in reverse order, so recognising the group must not depend on the
        // order in which they were chosen.
        Start("person 3", "person 2");
        // Waiting for this call comes first: counting CreateChat straight away could pass before
        // the second attempt had done anything.
        program.WaitUntil(() => program.Backend.Calls.Contains(nameof(IRavura.GetChatById)));
        Assert.Single(program.Backend.Calls, nameof(IRavura.CreateChat));

        void Start(params string[] people)
        {
            World.Current.Scenes.FindComponent<InboxPage>()!.OnStartChat();
            program.WaitForText(people[0]);
            program.Rest(1);
            foreach (var person in people) program.Tap(person);
            program.Rest(0.5f);
            program.Tap("Start chat");
            program.Rest(0.5f);
        }
    }

    [Fact]
    public void Who_can_t_come_along_into_a_new_chat_is_named()
    {
        // former is the chat whose settings are open, next the one the server hands out after
        // creation. mila is a member of the first only, and that difference is what the final
        // message has to name.
        var (former, next) = (MakeChat(1), MakeChat(9));
        former.Members!.Add(new GroupShortInfo { Id = 3, Nickname = "mila" });
        next.Members!.Add(new GroupShortInfo { Id = 2, Nickname = "person 2" });
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetFriends), _ => Task.FromResult(new ProfilesResult<Profile>([PieceBench.Person(2)])))
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Success(next)))
            .On(nameof(IRavura.CreateChat), _ => Task.FromResult(ChatCreationResult.Success(9))));
        program.Get<PopupManager>().ShowPopup(new ChatSettingsPopupConfiguration(former, 20, onMuted: null));
        program.Rest(1);
        World.Current.Scenes.FindComponent<ChatSettingsPopup>()!.AddMembers();
        TapInTurn(program, "person 2", "Add", "Start a new chat");

        program.WaitForText("Not in this chat: mila can't be reached");
    }

    [Fact]
    public void Whoever_has_blocked_the_user_can_be_blocked_back_from_their_chat()
    {
        // The profile request fails with a 404, so blocking has to work from the id and nickname
        // passed to the popup.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("""{"ErrorCode":"NotFound"}""", 404)))
            .On(nameof(IRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult())));
        var isBlocked = false;
        program.Get<PopupManager>().ShowPopup(
            new ChatUserInfoPopupConfiguration(new GroupShortInfo { Id = 2, Nickname = "mila" }, wasBlocked => isBlocked = wasBlocked));
        program.Rest(1);

        program.Tap("Block");
        // The button and its confirmation share the text "Block", so the question is what tells
        // that the second tap will meet the confirmation.
        program.WaitForText("Block this person?");
        program.Rest(1);
        program.Tap("Block");

        program.WaitUntil(() => isBlocked);
    }

    [Fact]
    public void Who_no_longer_waits_for_new_members_sees_them_in_the_chat_s_settings_once_they_are_there()
    {
        var (answer, chat) = (new TaskCompletionSource<Result>(), MakeChat(1));
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetFriends), _ => Task.FromResult(new ProfilesResult<Profile>([PieceBench.Person(2)])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Success(chat)))
            .On(nameof(IRavura.InviteChatMembers), _ => answer.Task));
        program.Get<PopupManager>().ShowPopup(new ChatSettingsPopupConfiguration(chat, 20, onMuted: null));
        program.WaitForText("0/20");
        program.Rest(1);
        World.Current.Scenes.FindComponent<ChatSettingsPopup>()!.AddMembers();
        TapInTurn(program, "person 2", "Add", "Add to this chat", "Stop waiting");

        // A new object replaces the old one instead of the old one being changed, so the popup,
        // which holds the old one, can reach "1/20" only by asking the server again. This happens
        // before the invitation succeeds, so a read that follows the success finds the new member.
        chat = MakeChat(1);
        chat.Members!.Add(new GroupShortInfo { Id = 2, Nickname = "person 2" });
        answer.SetResult(new SuccessResult());

        program.WaitForText("1/20");
    }

    [Fact]
    public void Enter_gives_a_chat_the_name_that_was_typed_and_takes_none_away()
    {
        var names = new List<string?>();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.ModerateTextContent), _ => Task.FromResult(ModeratedContentResult.Success(true, null)))
            .On(nameof(IRavura.UpdateChat), args =>
            {
                names.Add(((SaveChatModel)args[1]!).Title);
                return Task.FromResult<Result>(new SuccessResult());
            }));
        program.Get<PopupManager>().ShowPopup(new ChatChangeNamePopupConfiguration(1, [], onClose: null));
        program.Rest(1);

        // Confirms an empty field. No request may follow, or names would hold an entry before
        // "Picnic".
        program.Enter("");
        program.Select<ChatChangeNamePopup>();
        program.Enter("Picnic");

        Assert.Equal(["Picnic"], names);
    }

    [Theory]
    [InlineData(true, "Picnic", "Picnics")]
    [InlineData(false, "Picnic")]
    public void Whoever_goes_on_typing_while_a_chat_s_name_is_saved_can_save_that_too(bool isSavedToo, params string[] expected)
    {
        // answer serves every save: the first waits for it, while a second one, sent after it is
        // set, gets a completed task and succeeds at once.
        var (names, answer, results) = (new List<string?>(), new TaskCompletionSource<Result>(), new List<object?>());
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.ModerateTextContent), _ => Task.FromResult(ModeratedContentResult.Success(true, null)))
            .On(nameof(IRavura.UpdateChat), args =>
            {
                names.Add(((SaveChatModel)args[1]!).Title);
                return answer.Task;
            }));
        program.Get<PopupManager>().ShowPopup(new ChatChangeNamePopupConfiguration(1, [], results.Add));
        program.Rest(1);
        program.Select<ChatChangeNamePopup>();
        program.Enter("Picnic");
        program.Select<ChatChangeNamePopup>();
        program.Type("s");

        answer.SetResult(new SuccessResult());
        program.Rest(1);
        // The save has succeeded, but the field now reads "Picnics", so the popup must stay open
        // and not yet call its close callback.
        Assert.Empty(results);

        // Enter with no further text submits what is in the field, giving a second save with
        // "Picnics"; Cancel leaves "Picnic" as the only one.
        if (isSavedToo) program.Enter("");
        else program.Tap("Cancel");
        program.Rest(1);

        Assert.Equal(expected, names);
        Assert.Equal([true], results); // the chat has another name, whatever became of the last letter
    }

    /// <summary>
    /// Taps the texts strictly in the given order, each of which may appear only through the tap
    /// before it.
    /// </summary>
    private static void TapInTurn(OpenedProgram program, params string[] texts)
    {
        foreach (var text in texts)
        {
            program.WaitForText(text);
            program.Rest(1);
            program.Tap(text);
        }
    }

    /// <summary>
    /// Each call makes its own empty member list, so a test can add members to one chat without
    /// changing another.
    /// </summary>
    private static ChatInfo MakeChat(long id) =>
        new() { Id = id, Title = "Rooftop plans", Type = ChatType.Group, Members = [], LastReadMessageId = 5 };

    /// <summary>
    /// Plays the server's paging. Newer messages are the ones closest above the target, turned
    /// round to stand newest first. Older ones begin with the target itself; if it has been
    /// deleted, one fewer is returned: for target 31 and older 21 that is 31 to 11 while 31 exists,
    /// and 30 to 11 once it is gone. A null target gives the newest messages.
    /// </summary>
    private Task<ArrayResult<ChatMessage>> Answer(long? target, int older, int newer)
    {
        if (!_isOnline) return Task.FromResult(ArrayResult<ChatMessage>.Error("Connection refused"));

        var page = newer > 0
            ? _onServer.Where(id => id > target).Take(newer).Reverse()
            : _onServer.Where(id => target is null || id <= target).Reverse().Take(
                target is null || _onServer.Contains(target.Value) ? older : older - 1);
        return Task.FromResult(new ArrayResult<ChatMessage>([.. page.Select(id => new ChatMessage { Id = id })]));
    }
}
