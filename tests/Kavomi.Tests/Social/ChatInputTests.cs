/*
 * Tests writing, sending and reading in a ChatView inside an opened program whose server the test
 * plays by hand. Each PostMessage lands in _posts with an open answer, and Answer completes it by
 * its index, so a test decides what happens before a result arrives. The message requests read
 * _older and _newer when they come in, so assigning these fields is how other people write, delete
 * or like. The constructor opens chat 1; OpenChat switches the same view to another chat, while
 * LeavePage and OpenPage replace the view.
 */
using Engine.Device;
using Engine.Documents;
using Engine.Files;
using Modules.VideoStreaming.Feed;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Pages.Chats;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Social;

/// <summary>A chat view over a backend that takes its time.</summary>
public sealed class ChatInputTests : IDisposable
{
    private readonly OpenedProgram _program;
    private ChatView _view = null!;
    private RichInputField _field = null!;
    /// <summary>
    /// In the order of sending; the index is what Answer takes.
    /// </summary>
    private readonly List<(long ChatId, string Text, long? VideoId, TaskCompletionSource<Result> Answer)> _posts = [];
    private readonly List<long> _settledChats = [];
    /// <summary>
    /// Both arrays hold the newest message first, and the handler joins them in that order.
    /// </summary>
    private ChatMessage[] _older = [];
    private ChatMessage[] _newer = [];
    private ProfileKPI _counts = new();

    public ChatInputTests()
    {
        // Without a starting message the request gets _older, with a fourth argument above zero
        // _newer, and otherwise both. The handlers read the fields at each call, so a test can
        // change the server's content without registering anything again.
        _program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetChatMessages), args => Task.FromResult(new ArrayResult<ChatMessage>(
                args[1] is null ? _older : (int)args[3]! > 0 ? _newer : [.. _newer, .. _older])))
            .On(nameof(IRavura.PostMessage), args =>
            {
                // Left open until the test calls Answer, so the message stays on its way
                // meanwhile.
                var answer = new TaskCompletionSource<Result>();
                var message = (AddMessageModel)args[1]!;
                _posts.Add(((long)args[0]!, message.Text, message.VideoId, answer));
                return answer.Task;
            })
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { KPI = _counts })))
            .On(nameof(IRavura.SettleMessage), args =>
            {
                _settledChats.Add((long)args[0]!);
                return null;
            }));
        OpenPage();
    }

    /// <summary>
    /// Null while there is no thumbnail panel or no image in it. The tests compare textures by
    /// reference to tell one attached photo from another.
    /// </summary>
    private Texture? AttachedPicture =>
        _view.GetComponentInChildren<CrewChatThumbnailsPanel>()?.GetComponentInChildren<RawImage>()?.Texture;

    public void Dispose() => _program.Dispose();

    [Fact]
    public void What_is_typed_while_a_message_is_on_its_way_stays_and_is_sent_by_itself()
    {
        _program.Enter("one");
        _program.Type(" two");
        // Only "one" may leave the field. The rest keeps its leading space there but is sent as
        // "two".
        Answer(0, new SuccessResult());
        Assert.Equal(" two", _field.Text);

        _program.Enter("");
        Assert.Equal([(1, "one"), (1, "two")], _posts.Select(post => (post.ChatId, post.Text)));
    }

    [Fact]
    public void Messages_that_are_sent_in_haste_follow_each_other()
    {
        foreach (var text in new[] { "one", "two", "three" }) _program.Enter(text);
        Answer(0, new SuccessResult());
        // "two" is being sent and "three" waits behind it, and both are still in the field. Each
        // goes out as a post of its own when the one before it is answered, which is why index 1
        // can be answered next.
        Assert.Equal("twothree", _field.Text);

        Answer(1, new SuccessResult());
        // The last one fails, so its text alone stays for another try.
        Answer(2, new ErrorResult("Connection refused"));

        Assert.Equal(["one", "two", "three"], _posts.Select(post => post.Text));
        Assert.Equal("three", _field.Text);
    }

    [Fact]
    public void What_still_waits_when_its_writer_logs_out_is_not_sent_for_the_next_user()
    {
        foreach (var text in new[] { "one", "two" }) _program.Enter(text);

        // A cancelled answer must stop the queue: "two" stays unsent and _posts keeps its single
        // entry.
        Answer(0, new CanceledResult());

        Assert.Single(_posts);
    }

    [Fact]
    public void Messages_that_did_not_come_are_asked_for_again()
    {
        var isOnline = false;
        // Online, a request whose third argument is 0 gets nothing; the others get twenty messages
        // downwards from the given id, or from 40 when there is none: 40 to 21 first, then from
        // where the list ends.
        _program.Backend.On(nameof(IRavura.GetChatMessages), args => Task.FromResult(
            !isOnline ? new ArrayResult<ChatMessage>("no connection", 0)
            : (int)args[2]! == 0 ? new ArrayResult<ChatMessage>([])
            : new ArrayResult<ChatMessage>([.. Enumerable.Range(1, (int)((long?)args[1] ?? 40)).Reverse().Take(20).Select(id => MakeMessage(id, "Hello"))])));
        OpenChat(3);
        _program.WaitForText("Try again");
        // Nobody presses anything after this: the view has to ask again by itself.
        isOnline = true;
        var list = _view.GetComponentInChildren<MessagesListAdapter>(includeInactive: true)!;
        _program.WaitUntil(() => list.Items.Count == 20);

        isOnline = false;
        // Moving to the start of the list calls for older messages, which fails while offline. The
        // failure must not pass for the end of the history, so more have to come once the line is
        // back.
        list.ScrollPosition = 0;
        _program.Rest(0.5f);
        Assert.Equal(20, list.Items.Count);

        isOnline = true;
        _program.WaitUntil(() => list.Items.Count > 20);
    }

    [Fact]
    public void What_others_write_comes_into_view_in_a_chat_that_was_just_opened()
    {
        _older = [.. Enumerable.Range(1, 20).Reverse().Select(id => MakeMessage(id, "Hello"))];
        OpenChat(3);
        var list = _view.GetComponentInChildren<MessagesListAdapter>()!;
        Assert.True(list.IsAtEnd);

        foreach (var id in new[] { 21, 22 })
        {
            // Fifteen lines make the message tall, so it comes into view only if the list really
            // scrolls.
            _newer = [MakeMessage(id, string.Join('\n', Enumerable.Repeat("A long story.", 15)))];
            // The ids run from 1 without gaps, so the newest id equals the number of items and its
            // index is one less.
            _program.WaitUntil(() => list.Items.Count == id);
            (_older, _newer) = ([.. _newer, .. _older], []);
            _program.Rest(1);
            Assert.Equal(id - 1, list.LastVisibleIndex);
        }
    }

    [Fact]
    public void The_newest_message_stays_in_view_when_the_field_gets_smaller()
    {
        _older = [.. Enumerable.Range(1, 20).Reverse().Select(id => MakeMessage(id, "Hello"))];
        OpenChat(3);
        // A long text makes the field grow. When the message is taken the field empties and
        // shrinks, and the list must still be at its end in the changed room.
        _program.Enter(string.Join(' ', Enumerable.Repeat("A long story.", 10)));
        _program.Rest(1);

        Answer(0, new SuccessResult());
        _program.Rest(1);

        Assert.True(_view.GetComponentInChildren<MessagesListAdapter>()!.IsAtEnd);
    }

    [Fact]
    public void A_chat_opens_at_its_newest_message_however_long_the_last_ones_are()
    {
        var story = string.Join('\n', Enumerable.Repeat("A long story.", 21));
        // Messages 18 to 20 get 21 lines each, the others one, so the heights near the end differ
        // greatly from the rest.
        _older = [.. Enumerable.Range(1, 20).Reverse().Select(id => MakeMessage(id, id > 17 ? story : "Hello"))];
        // The view from the constructor goes, so that the new one meets the long messages when it
        // first opens.
        _view.SceneObject.Destroy();

        OpenPage();

        Assert.True(_view.GetComponentInChildren<MessagesListAdapter>()!.IsAtEnd);
    }

    [Fact]
    public void What_others_delete_and_like_changes_in_an_open_chat()
    {
        _older = [MakeMessage(3, "third"), MakeMessage(2, "second"), MakeMessage(1, "first")];
        OpenChat(3);
        _program.WaitForText("second");

        var liked = MakeMessage(1, "first");
        liked.LikeCount = 7;
        // Messages 3 and 2 are missing from the server's list and message 1 has seven likes. The
        // open chat has to find out both without being opened again.
        _older = [liked];

        _program.WaitUntil(() => !_program.Shows("third") && !_program.Shows("second") && _program.Shows("7"));
        Assert.True(_program.Shows("first"));
    }

    [Fact]
    public void A_message_that_was_not_taken_waits_in_its_own_chat()
    {
        _program.Enter("for the first");
        OpenChat(2);
        Assert.Equal("", _field.Text);

        // The failure arrives while chat 2 is open. The text must not turn up there but wait for
        // chat 1.
        Answer(0, new ErrorResult("Connection refused"));
        Assert.Equal("", _field.Text);

        OpenChat(1);
        Assert.Equal("for the first", _field.Text);
    }

    [Theory]
    [InlineData("NotFound", "You can't write to this person")]
    [InlineData("VideoNotFound", "Video was deleted or set to private. Can't share")]
    public void What_keeps_a_message_from_being_sent_is_told(string code, string told)
    {
        _program.Enter("look");
        // The view has to read the code out of JSON in the error text, such as
        // {"ErrorCode":"NotFound"}, to choose what to tell.
        Answer(0, new ErrorResult($$"""{"ErrorCode":"{{code}}"}"""));

        _program.WaitForText(told);
    }

    [Fact]
    public void A_message_that_the_chat_shows_need_not_be_sent_again_although_its_answer_got_lost()
    {
        // Somebody else has written the same text before. It must not be taken for the lost
        // message, so the field keeps "one" after the failure.
        _older = [MakeMessage(1, "one")];
        OpenChat(3);
        _program.Enter("one");
        Answer(0, new ErrorResult("no answer"));
        Assert.Equal("one", _field.Text);

        // Now the text appears as the user's own and newer message, which proves that it arrived:
        // the field is cleared and the message is settled in chat 3.
        _newer = [MakeMessage(2, "one", isOwn: true)];

        _program.WaitUntil(() => _field.Text == "");
        Assert.Equal([3], _settledChats);
    }

    [Fact]
    public void What_has_arrived_after_all_is_gone_from_the_field_when_its_writer_comes_back()
    {
        _program.Enter("one");
        OpenChat(2);
        Answer(0, new ErrorResult("no answer"));
        OpenChat(1);
        Assert.Equal("one", _field.Text);

        // The message shows up only after the writer has returned and his text is back in the
        // field, so the comparison must go on while the chat is open.
        _older = [MakeMessage(2, "one", isOwn: true)];

        _program.WaitUntil(() => _field.Text == "");
    }

    [Fact]
    public void Whoever_comes_back_finds_the_message_that_could_not_be_sent()
    {
        _program.Enter("one");
        LeavePage();
        OpenPage();
        // The first message is still unanswered although its page is gone, so this one has to wait
        // and nothing new is posted.
        _program.Enter(" two");
        Assert.Single(_posts);

        Answer(0, new ErrorResult("Connection refused"));
        // The failed text goes before what was written later, parted by a line break.
        Assert.Equal("one\n two", _field.Text);

        LeavePage();
        OpenPage();
        // The new view has nothing from the old one, so the text must have been kept outside it.
        Assert.Equal("one\n two", _field.Text);
    }

    [Fact]
    public void Of_two_equal_messages_the_second_is_not_taken_for_the_first()
    {
        // An equal message of his own is there from the start, and two more are sent. None of
        // those already accounted for may stand for the one that failed.
        _older = [MakeMessage(1, "ok", isOwn: true)];
        OpenChat(3);
        _program.Enter("ok");
        _program.Enter("ok");
        // The answer names message 2 as the first "ok". When message 2 appears in the chat it is
        // therefore already taken, and the second "ok" stays in the field unsettled.
        Answer(0, Result<ChatMessage>.Success(MakeMessage(2, "ok", isOwn: true)));
        Answer(1, new ErrorResult("no answer"));

        _newer = [MakeMessage(2, "ok", isOwn: true)];
        _program.WaitUntil(() => _view.GetComponentInChildren<MessagesListAdapter>()!.Items.Count == 2);
        // Gives the view time to draw a wrong conclusion from the new message before the field is
        // checked.
        _program.Rest(0.1f);

        Assert.Equal("ok", _field.Text);
        Assert.Empty(_settledChats);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_photo_that_could_not_be_sent_waits_and_is_not_taken_for_another(bool isAnother)
    {
        AttachPhoto();
        _program.Enter("");
        LeavePage();
        Answer(0, new ErrorResult("no answer"));

        OpenPage();
        // Without a new choice the failed photo is sent once more.
        if (isAnother) AttachPhoto();
        _program.Enter("");

        Assert.Equal(2, _posts.Count);
        // Sending the same photo is another try and settles nothing; sending a different one
        // settles the failed message.
        Assert.Equal(isAnother, _settledChats.Count > 0);
    }

    [Fact]
    public void Of_two_photos_that_could_not_be_sent_the_second_comes_when_the_first_has_gone()
    {
        var sent = new List<Texture?>();
        foreach (var _ in new[] { 1, 2 })
        {
            AttachPhoto();
            sent.Add(AttachedPicture);
            // Only the first photo is posted here. The second waits, since the first has no answer
            // yet.
            _program.Enter("");
        }

        Answer(0, new ErrorResult("no answer"));
        foreach (var photo in sent)
        {
            Assert.Same(photo, AttachedPicture);
            _program.Enter("");
            // Answers the newest post, at index 1 for the repeated first photo and at index 2 for
            // the second, which moves up after that.
            Answer(_posts.Count - 1, new SuccessResult());
        }

        Assert.Null(AttachedPicture);
    }

    [Fact]
    public void A_photo_chosen_while_another_could_not_be_sent_waits_behind_it()
    {
        AttachPhoto();
        var sent = AttachedPicture;
        _program.Enter("");
        // Chosen but not sent, unlike the first photo. When that one fails it must come back in
        // front without this one being lost.
        AttachPhoto();
        var chosen = AttachedPicture;

        Answer(0, new ErrorResult("no answer"));
        Assert.Same(sent, AttachedPicture);

        _program.Enter("");
        Answer(1, new SuccessResult());
        Assert.Same(chosen, AttachedPicture);
    }

    [Theory]
    [InlineData(true, " two")]
    [InlineData(false, "one\n two")]
    public void Whoever_types_on_and_leaves_finds_what_was_not_sent(bool isTaken, string expected)
    {
        _program.Enter("one");
        _program.Type(" two");
        // The chat is left with "one" unanswered and " two" merely typed. The answer comes while
        // chat 2 is shown and still has to decide what chat 1 holds.
        OpenChat(2);
        Answer(0, isTaken ? new SuccessResult() : new ErrorResult("Connection refused"));

        OpenChat(1);
        Assert.Equal(expected, _field.Text);
    }

    [Fact]
    public void A_long_draft_takes_less_room_while_nobody_writes_it()
    {
        // Six lines, enough for the field to grow beyond its resting height.
        _program.Type(string.Join("\n", Enumerable.Range(0, 6)));
        _program.Rest(0.5f);
        var height = ((RectTransform)_field.Transform).Height;

        _field.Deselect();
        _program.Rest(0.5f);
        Assert.True(((RectTransform)_field.Transform).Height < height);

        LeavePage();
        // Opened without selecting the field, so the kept draft must appear in the smaller size
        // from the start.
        OpenPage(isWriting: false);
        _program.Rest(0.5f);
        Assert.True(_field.Text.Length > 0 && ((RectTransform)_field.Transform).Height < height);
    }

    [Fact]
    public void A_long_message_keeps_its_room_while_it_is_sent()
    {
        _program.Type(string.Join("\n", Enumerable.Range(0, 6)));
        _program.Rest(0.5f);
        var heights = new List<float>();
        // Started before the message is entered, so the heights during sending are recorded too.
        RoutineSource.Instance.StartRoutine(Watch());

        _program.Enter("");

        Assert.True(_field.IsFocused);
        // One distinct height means that the field neither shrank nor jumped at any moment
        // watched.
        Assert.Single(heights.Distinct());

        IEnumerator<Wait?> Watch()
        {
            // Has no end of its own and takes one sample each time the routine is resumed.
            while (true)
            {
                heights.Add(((RectTransform)_field.Transform).Height);
                yield return null;
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // somebody has removed him while he looks at it
    public void A_chat_that_one_has_left_says_so(bool wasOpen)
    {
        if (wasOpen) OpenChat(5);
        // An open chat meets this answer at its next request, a chat that is opened afterwards at
        // its first.
        _program.Backend.On(nameof(IRavura.GetChatMessages), _ =>
            Task.FromResult(new ArrayResult<ChatMessage>("""{"ErrorCode":"NotFound"}""", 404)));

        if (!wasOpen) OpenChat(5);

        _program.WaitForText("You are no longer in this chat");

        var tries = 0;
        // A failure without an error code follows. It says nothing about membership, so it must
        // not replace the notice.
        _program.Backend.On(nameof(IRavura.GetChatMessages), _ =>
        {
            tries++;
            return Task.FromResult(new ArrayResult<ChatMessage>("the line is broken"));
        });
        // Waits for a request that really got the new failure, and the rest after it lets the view
        // react. Otherwise the check could pass before anything was tried.
        _program.WaitUntil(() => tries > 0);
        _program.Rest(0.5f);

        Assert.True(_program.Shows("You are no longer in this chat"));
    }

    [Fact]
    public void One_s_videos_are_read_again_each_time_they_are_offered()
    {
        Video[] videos = [new Video { Id = 5 }];
        // The lambda reads the variable at each call, so assigning videos later changes what the
        // server offers.
        _program.Backend.On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>(videos)));
        var panel = _view.GetComponentInChildren<CrewChatVideoSelectionPanel>(includeInactive: true)!;
        panel.Show((_, _) => { });
        _program.WaitUntil(() => Shown() == 1);
        panel.Hide();
        _program.Rest(1);
        videos = [new Video { Id = 7 }, new Video { Id = 6 }]; // the one of before was deleted on another device
        _counts = new ProfileKPI { TotalVideoCount = 2 };

        // The panel must drop video 5, show the two new ones and take the count from the profile
        // read anew, seen as a label ending in " 2".
        panel.Show((_, _) => { });

        _program.WaitUntil(() => Shown() == 2);
        _program.WaitUntil(() => panel.GetComponentsInChildren<Label>().Any(count => count.Text.EndsWith(" 2")));

        int Shown() => panel.GetComponentsInChildren<VideoListItem>().Length;
    }

    [Fact]
    public void A_video_without_a_picture_can_be_chosen_also_by_an_impatient_finger()
    {
        // The level stays open, so both taps fall into the time in which the first is still being
        // handled.
        var level = new TaskCompletionSource<Result<LevelFullData>>();
        _program.Backend
            .On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([new Video { Id = 5, LevelId = 6 }])))
            .On(nameof(IRavura.GetLevel), _ => level.Task)
            .On(nameof(IRavura.GetLevelThumbnailInfo), _ => Task.FromResult(Result<LevelShortInfo>.Error("none")));
        var panel = _view.GetComponentInChildren<CrewChatVideoSelectionPanel>(includeInactive: true)!;
        var chosen = new List<long>();
        panel.Show((video, _) => chosen.Add(video.Id));
        _program.WaitUntil(() => panel.GetComponentInChildren<VideoListItem>() is not null);

        var item = panel.GetComponentInChildren<VideoListItem>()!.ContextData!;
        item.OnInteracted();
        item.OnInteracted();
        level.SetResult(Result<LevelFullData>.Success(new LevelFullData { Level = new LevelFullInfo { Event = [] } }));
        _program.Rest(0.1f);

        Assert.Equal([5], chosen);
        // The second tap must neither choose again nor ask for the level again.
        Assert.Single(_program.Backend.Calls, nameof(IRavura.GetLevel));
    }

    [Fact]
    public void A_chosen_video_goes_with_the_message_and_its_picture_follows()
    {
        var (level, picture) = (new TaskCompletionSource<Result<LevelFullData>>(), new Texture(1, 1));
        _program.Backend
            .On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([new Video { Id = 5, LevelId = 6 }])))
            .On(nameof(IRavura.GetLevel), _ => level.Task)
            .On(nameof(IRavura.GetLevelThumbnailInfo), _ => Task.FromResult(Result<LevelShortInfo>.Success(new LevelShortInfo())))
            .On(nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(new GetAssetResult(picture, null, null, null)));
        var panel = OfferVideos();
        panel.GetComponentInChildren<VideoListItem>()!.ContextData!.OnInteracted();
        _program.Rest(1);
        // The panel closes on the choice without waiting for the level, which is still open.
        Assert.False(panel.SceneObject.IsActive);

        // Opening and closing the panel without a choice must leave the chosen video attached.
        OfferVideos().Hide(); // he looks at the others once more
        _program.Rest(1);
        _field.Select();
        _program.Enter("");
        // The message goes out with the video's id although its picture is not there yet.
        Assert.Equal([5], _posts.Select(post => post.VideoId));

        level.SetResult(Result<LevelFullData>.Success(new LevelFullData { Level = new LevelFullInfo { Event = [] } }));
        // The picture arrives after the sending and must still find its place, then stay with the
        // message when that fails.
        _program.WaitUntil(() => AttachedPicture == picture);
        Answer(0, new ErrorResult("no answer"));
        Assert.Same(picture, AttachedPicture);
    }

    /// <summary>
    /// Own messages carry the group id of the local user, the others 9. That is how the tests make
    /// a message that may or may not match a lost one.
    /// </summary>
    private ChatMessage MakeMessage(int id, string text, bool isOwn = false) => new()
    {
        Id = id,
        Text = text,
        MessageTypeId = (long)MessageType.User,
        Group = new GroupShortInfo { Id = isOwn ? _program.Get<LocalUserDataHolder>().GroupId : 9, Nickname = "ann" },
    };

    /// <summary>
    /// Puts a new view below the popup layer and opens chat 1. With isWriting false the field stays
    /// unselected, as for somebody who only reads.
    /// </summary>
    private void OpenPage(bool isWriting = true)
    {
        var layer = World.Current.Scenes.FindComponent<PopupManager>()!;
        var copy = World.Current.Get<DocumentStore>().GetTemplate("ChatView").Copy(layer.Transform);
        copy.Rect!.Stretch();
        _view = copy.GetComponent<ChatView>()!;
        _field = copy.GetComponentInChildren<RichInputField>()!;
        OpenChat(1);
        if (isWriting) _field.Select();
    }

    /// <summary>
    /// Lets the picker return a file at once and presses the photo button. It waits for a picture
    /// other than the present one, because a photo may be attached already, then selects the field
    /// so that the next Enter goes there.
    /// </summary>
    private void AttachPhoto()
    {
        MediaGallery.Current.ShowPicker = (_, _) => Task.FromResult<string?>(ContentFolder.PathOf("storage/CrewBannerBackground.jpg"));
        var photo = AttachedPicture;
        _view.GetComponentInChildren<CrewMediaButtonsHandler>()!.OnPhotoButtonClick();
        _program.WaitUntil(() => AttachedPicture != photo);
        _field.Select();
    }

    /// <summary>
    /// Returns once at least one video is listed, so callers can use an item straight away. The
    /// test must have set up the list on the backend before.
    /// </summary>
    private CrewChatVideoSelectionPanel OfferVideos()
    {
        _view.GetComponentInChildren<CrewMediaButtonsHandler>()!.OnVideoButtonClick();
        var panel = _view.GetComponentInChildren<CrewChatVideoSelectionPanel>()!;
        _program.WaitUntil(() => panel.GetComponentInChildren<VideoListItem>() is not null);
        return panel;
    }

    private void LeavePage()
    {
        // The view is cleaned up before its object is destroyed. Posts that are still open stay in
        // _posts and can be answered afterwards.
        _view.CleanUp();
        _view.SceneObject.Destroy();
        _program.Rest(0.1f);
    }

    private void OpenChat(long id)
    {
        // Initializing the same view again is how a test changes chats; the former chat is not
        // cleaned up here.
        _view.Initialize(new MessagesListLoader(_program.Backend.Object, id, "", ChatType.Crew, []));
        _program.Rest(0.1f);
    }

    private void Answer(int post, Result result)
    {
        // Each post can be answered once only, as a second SetResult would throw. The rest
        // afterwards lets the view handle the result, and post what was waiting, before the test
        // looks.
        _posts[post].Answer.SetResult(result);
        _program.Rest(0.1f);
    }
}
