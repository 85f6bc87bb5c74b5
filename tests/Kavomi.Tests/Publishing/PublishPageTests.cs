/*
 * Drives the publish page and its neighbours through a whole program whose backend is replaced by
 * prepared answers. Most tests open a page, tap and type as a user would, and then look at what
 * was handed to the publish callback, at what the page shows or at what DraftChoices has kept for
 * the draft. Open and Publish hold the common path: move to the page, leave the description with
 * Done, then tap Publish. The constructor's answers apply to all tests, and a test that needs
 * another one sets it before the step that asks for it. Each test has its own program, which
 * Dispose ends.
 */
using Engine.UI;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Navigation.Core;
using Ravura.ClientServer.Moderation;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Tests.Publishing;

public sealed class PublishPageTests : IDisposable
{
    /// <summary>
    /// NewLevel gives this id to every level it makes, so a test can keep choices with one instance
    /// and find them with another.
    /// </summary>
    private const long DRAFT = 7;

    private static readonly string TEN_MENTIONS = string.Concat(
        Enumerable.Range(1, 10).Select(id => $"""<link="mention:{id}"><style="Mention">@user{id}</style></link> """));

    /// <summary>
    /// Text checks and description updates succeed at once, while GetProfilesShortInfo gets a task
    /// that never ends. Names of selected users are therefore on their way for the whole test, and
    /// anything that waited for them would hang.
    /// </summary>
    private readonly OpenedProgram _program = new(backend => backend
        .On(nameof(IRavura.UpdateLevelDescription), _ => Task.FromResult<Result>(new SuccessResult()))
        .On(nameof(IRavura.ModerateTextContent), _ => Task.FromResult(ModeratedContentResult.Success(true, null)))
        .On(nameof(IRavura.GetProfiles), _ => Task.FromResult(new ProfilesResult<Profile>([])))
        .On(nameof(IRavura.GetProfilesShortInfo), _ => new TaskCompletionSource<ProfilesResult<GroupShortInfo>>().Task));

    /// <summary>
    /// Set by the callback that Open passes to the page, so null means that nothing has been
    /// published yet.
    /// </summary>
    private VideoUploadingSettings? _published;

    private static DescriptionPanel Description => World.Current.Scenes.FindComponent<DescriptionPanel>()!;

    public void Dispose() => _program.Dispose();

    [Fact]
    public void The_audience_from_before_a_preview_holds_while_its_names_are_still_on_their_way()
    {
        var earlier = new PublishInfo { Access = VideoAccess.ForTaggedGroups, SelectedUsers = [5, 6], IsFilledIn = true };

        // IsFilledIn marks the earlier choices as real ones, so the unset AllowComment and
        // AllowRemix must come out as false and not as a default of true. The ids 5 and 6 must
        // survive without their names.
        var info = Publish(earlier);

        Assert.Equal((VideoAccess.ForTaggedGroups, false, false), (info.Access, info.AllowComment, info.AllowRemix));
        Assert.Equal([5, 6], info.SelectedUsers);
    }

    [Fact]
    public void A_private_video_stays_private_when_a_friend_deletes_the_character_that_plays_in_it()
    {
        var level = NewLevel("");
        // The controller has just the id 5 and no character object, which is how the deleted
        // character appears in the level.
        var actor = new CharacterController { CharacterId = 5, CharacterControllerBodyAnimation = [] };
        level.Event = [new Event { CharacterController = [actor], SetLocationController = [new() { SetLocation = new() }] }];

        Open(new PublishInfo { Access = VideoAccess.Private, IsFilledIn = true }, level);
        _program.Tap("Done");
        _program.Rest(0.5f);
        _program.Tap("Publish");

        // A null here would also fail the test, so it proves that the video was published at all
        // and not merely that its audience is unchanged.
        Assert.Equal(VideoAccess.Private, _published?.PublishInfo.Access);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_who_first_comes_to_the_page_finds_the_description_open(bool hasSeenPreview)
    {
        // Open has no parameter for Backed, so the page is entered directly. Backed tells it that
        // the user returns from the preview; then the field must not take the focus.
        _program.Pages.MoveNext(new PublishPageArgs
        {
            LevelData = NewLevel(""), VideoUploadingSettings = new(PublishingType.Post, new PublishInfo(), null), Backed = hasSeenPreview,
        });
        _program.WaitForPage(PageId.PublishPage);
        _program.Rest(0.5f);

        Assert.Equal(!hasSeenPreview, Description.Input.IsFocused);
    }

    [Fact]
    public void Nobody_waits_for_names_to_make_a_video_private()
    {
        // The draft starts with an audience of two users whose names never arrive. The switch to
        // Private has to work in that state, with no answer from GetProfilesShortInfo.
        Open(new PublishInfo { Access = VideoAccess.ForTaggedGroups, SelectedUsers = [5, 6], IsFilledIn = true }, "");
        _program.Tap("Done");
        _program.Rest(0.5f);
        _program.Tap("Options");
        _program.Rest(0.5f);

        _program.Tap("Who can watch");
        _program.WaitForText("Only me");
        _program.Rest(0.5f);
        _program.Tap("Only me");
        _program.Rest(0.5f);

        // Read from the panel while the options are still open, so the choice must show there
        // before anything is published.
        Assert.Equal(VideoAccess.Private, World.Current.Scenes.FindComponent<LevelVideoPostSettingsPanel>()!.Access);
    }

    /// <summary>The program may end before the options are closed.</summary>
    [Fact]
    public void A_draft_is_private_as_soon_as_that_is_chosen()
    {
        Open(new PublishInfo(), "");
        _program.Tap("Done");
        _program.Rest(0.5f);
        _program.Tap("Options");
        _program.Rest(0.5f);

        _program.Tap("Who can watch");
        _program.WaitForText("Only me");
        _program.Rest(0.5f);
        _program.Tap("Only me");

        _program.Rest(0.5f);

        // Nothing is closed or published before this lookup. It uses a fresh level with the same
        // id, so the choice must have reached DraftChoices and not just the page.
        Assert.Equal(VideoAccess.Private, _program.Get<DraftChoices>().Find(NewLevel(""))?.PublishInfo.Access);
    }

    [Fact]
    public void A_description_reaches_the_draft_while_its_field_is_still_in_use()
    {
        var received = "";
        // Replaces the constructor's answer to record the text, which is the second argument of
        // the call. It must be set before typing starts.
        _program.Backend.On(nameof(IRavura.UpdateLevelDescription), args =>
        {
            received = (string)args[1]!;
            return Task.FromResult<Result>(new SuccessResult());
        });
        Open(new PublishInfo(), "");

        _program.Type("On the roof");

        // Neither Done nor a change of focus comes before this, so the update has to be sent from
        // the typing itself. It may come with a delay, hence the wait instead of an immediate
        // check.
        _program.WaitUntil(() => received == "On the roof");
    }

    [Fact]
    public void A_message_takes_along_all_that_was_written_for_it()
    {
        // The message text was written elsewhere, before the page opened, and the description is
        // the level's own text. Both must arrive joined: description first, then a line break,
        // then the earlier text.
        var earlier = new MessagePublishInfo { MessageText = "See you", ShareDestination = new(null, [new Profile { NickName = "robin" }]) };
        Open(new PublishInfo(), "Good morning", PublishingType.VideoMessage, earlier);
        _program.Tap("Done");
        _program.Rest(0.5f);

        _program.Tap("Send");

        _program.WaitUntil(() => _published is not null);
        Assert.Equal("Good morning\nSee you", _published?.MessagePublishInfo?.MessageText);
    }

    [Fact]
    public void Whoever_goes_back_while_the_text_is_being_checked_does_not_publish()
    {
        // Left open so that the test decides when the check ends, which creates the moment between
        // the tap on Publish and the answer.
        var check = new TaskCompletionSource<ModeratedContentResult>();
        _program.Backend.On(nameof(IRavura.ModerateTextContent), _ => check.Task);
        Open(new PublishInfo(), "On the roof");
        _program.Tap("Done");
        _program.Rest(0.5f);

        _program.Tap("Publish");
        _program.GoBack();
        // The check succeeds only after the user has gone back. The rest that follows gives a late
        // publication time to show itself; without it the assertion could pass too early.
        check.SetResult(ModeratedContentResult.Success(true, null));
        _program.Rest(0.5f);

        Assert.Null(_published);
    }

    /// <summary>
    /// The earlier choices ask for landscape without saving to the device, and the published ones
    /// must have dropped landscape.
    /// </summary>
    [Fact]
    public void A_film_is_broad_only_for_a_copy_on_the_device() =>
        Assert.False(Publish(new PublishInfo { IsFilledIn = true, SaveToDevice = false, IsLandscapeMode = true }).IsLandscapeMode);

    /// <summary>The next start has nothing but the file.</summary>
    [Fact]
    public void A_draft_keeps_its_audience_when_its_page_is_left()
    {
        Open(new PublishInfo { Access = VideoAccess.ForTaggedGroups, SelectedUsers = [5, 6], IsFilledIn = true }, "");

        // Opening another page leaves the publish page without a tap on Publish, so the choices
        // must be kept on leaving.
        _program.Open(new ExternalLinksPageArgs());

        var info = _program.Get<DraftChoices>().Find(NewLevel(""))?.PublishInfo;
        // IsFilledIn has to be kept along with the rest: without it, a later visit could take the
        // false in AllowComment for an empty choice, as the test of a new flow shows.
        Assert.Equal((VideoAccess.ForTaggedGroups, false, true), (info?.Access, info?.AllowComment, info?.IsFilledIn));
        Assert.Equal([5, 6], info!.SelectedUsers);
    }

    [Fact]
    public void For_whom_a_draft_is_outlives_a_logout_and_stays_its_makers_secret()
    {
        // The profile answer reads this captured variable at each call, so assigning another
        // number changes who is signed in without a real login.
        var (user, drafts) = (8L, _program.Get<DraftChoices>());
        _program.Backend.OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: user));
        var message = new MessagePublishInfo { MessageText = "Hi", ShareDestination = new(null, [new Profile { NickName = "robin" }]) };
        drafts.Keep(NewLevel(""), new(PublishingType.VideoMessage, new PublishInfo(), message));

        user = 9;
        // User 9 asks the same instance for the same draft id and must get nothing, although the
        // choices of user 8 are still kept.
        Assert.Null(drafts.Find(NewLevel("")));

        user = 8;
        // Asks an instance made by Create and not the one that kept the choices, so the message
        // must come from what was stored.
        Assert.Equal("Hi", _program.Get<Container>().Create<DraftChoices>().Find(NewLevel(""))?.MessagePublishInfo?.MessageText);
    }

    /// <summary>Former versions of the program did not note whose the choices are.</summary>
    [Fact]
    public void A_draft_from_before_an_update_stays_private_and_can_be_opened_to_friends()
    {
        _program.Backend.OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: 8));
        // Writes the stored form by hand: a draft id with its access and no user. It must be in
        // place before DraftChoices is created below, which then has to read it.
        _program.Get<TempFileManager>().SaveDataLocally(
            new Dictionary<long, object> { [DRAFT] = new { PublishInfo = new { Access = VideoAccess.Private } } }, "Save/DraftChoices.txt");
        var drafts = _program.Get<Container>().Create<DraftChoices>();
        Assert.Equal(VideoAccess.Private, drafts.Find(NewLevel(""))?.PublishInfo.Access);

        // An entry without an owner must not block its replacement: after Keep, the same user
        // finds ForFriends and no longer the old Private.
        drafts.Keep(NewLevel(""), new(PublishingType.Post, new PublishInfo { Access = VideoAccess.ForFriends }, null));
        Assert.Equal(VideoAccess.ForFriends, drafts.Find(NewLevel(""))?.PublishInfo.Access);
    }

    [Fact]
    public void A_video_that_was_begun_for_a_friend_is_for_him_as_a_draft_too()
    {
        // The server's answer gives the saved level the id DRAFT, while the level that is saved
        // starts with -1 and a DraftKey.
        _program.Backend.On(nameof(IRavura.SaveLevel), _ =>
            Task.FromResult(Result<LevelFullData>.Success(new() { Level = new() { Id = DRAFT, Event = [] } })));
        var (drafts, level) = (_program.Get<DraftChoices>(), new Level { Id = -1, DraftKey = "new", Event = [] });
        var friend = new Profile { NickName = "robin" };
        // The choices are begun under the unsaved level. The lookup at the end uses the id DRAFT,
        // so saving must carry them over from the old identity to the new one.
        drafts.Begin(level, new() { PublishingType = PublishingType.VideoMessage, MessagePublishInfo = new() { ShareDestination = new(null, [friend]) } });

        var saving = _program.Get<LevelSaver>().Save(level);
        _program.WaitUntil(() => saving.IsCompleted);

        Assert.Equal([friend], drafts.Find(NewLevel(""))?.MessagePublishInfo?.ShareDestination.Users);
    }

    [Fact]
    public void The_draft_that_a_deleted_video_leaves_is_for_those_who_could_watch_the_video()
    {
        var drafts = _program.Get<DraftChoices>();

        // This form of Keep takes the draft's id and a video, and turns the video's rights into
        // choices: the tagged group 5 becomes the selected user 5, and IsFilledIn is set so that
        // they count as made.
        drafts.Keep(DRAFT, new Video
        {
            Access = VideoAccess.ForTaggedGroups, AllowComment = true, NonCharacterTaggedGroups = [new TaggedGroup { GroupId = 5 }],
        });

        var info = drafts.Find(NewLevel(""))?.PublishInfo;
        Assert.Equal((VideoAccess.ForTaggedGroups, true, true), (info?.Access, info?.AllowComment, info?.IsFilledIn));
        Assert.Equal([5], info!.SelectedUsers);
    }

    /// <summary>
    /// The counterpart of the first test: here IsFilledIn is not set, so the false values in
    /// AllowComment and AllowRemix are no decisions and must come out as true. The link type
    /// Invalid passes through unchanged.
    /// </summary>
    [Fact]
    public void The_empty_choices_of_a_new_flow_forbid_nothing()
    {
        var info = Publish(new PublishInfo { ExternalLinkType = ExternalLinkType.Invalid });

        Assert.True(info is { AllowComment: true, AllowRemix: true, ExternalLinkType: ExternalLinkType.Invalid });
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void An_eleventh_mention_is_undone(int selectedLetters)
    {
        Open(new PublishInfo(), TEN_MENTIONS);
        var input = Description.Input;
        // With 0 the caret stands behind the last space; with 1 that space is selected and the
        // typed @ replaces it. Undoing must bring the space back as well, which is why the
        // expected text ends with one.
        input.SelectRange(input.Text.Length - selectedLetters, input.Text.Length);

        _program.Type("@");

        _program.WaitForText("Mention users reach limit.");
        Assert.Equal("@1 @2 @3 @4 @5 @6 @7 @8 @9 @10 ", Description.GetParsedText());
    }

    [Fact]
    public void A_text_that_no_server_would_take_is_cut_as_soon_as_it_is_pasted()
    {
        Open(new PublishInfo(), "", PublishingType.VideoMessage);

        // Pastes 3000 letters in one step, so the limit cannot rely on single key presses. For a
        // message 1000 of them stay.
        Description.Input.ReplaceSelectedText(new string('a', 3000));

        _program.WaitForText("Reached text limitation");
        Assert.Equal(1000, Description.Input.Text.Length);
    }

    [Fact]
    public void A_description_with_all_its_mentions_comes_back_whole()
    {
        Open(new PublishInfo(), TEN_MENTIONS + "@friends");

        Assert.Equal("@1 @2 @3 @4 @5 @6 @7 @8 @9 @10 @friends", Description.GetParsedText());
    }

    [Fact]
    public void A_description_reaches_the_draft_although_the_line_was_down()
    {
        var (isDown, received) = (true, "");
        _program.Backend.On(nameof(IRavura.UpdateLevelDescription), args =>
        {
            // Records the text only while the line is up, so a failed attempt cannot satisfy the
            // wait at the end.
            if (!isDown) received = (string)args[1]!;
            return Task.FromResult<Result>(isDown ? new ErrorResult("No connection") : new SuccessResult());
        });
        Open(new PublishInfo(), "On the roof");
        // Takes the focus from the field while the line is still down. No input follows once it is
        // back, so the page must repeat the failed update by itself.
        EventSystem.Current.Select(null);
        _program.Rest(0.5f);

        isDown = false;

        _program.WaitUntil(() => received == "On the roof");
    }

    [Fact]
    public void A_link_is_handed_over_only_when_it_is_one()
    {
        var saved = new List<(ExternalLinkType, string)>();
        _program.Pages.MoveNext(new ExternalLinksPageArgs { IsActive = true, OnSave = (type, link) => saved.Add((type, link)) });
        _program.WaitForPage(PageId.ExternalLinks);

        _program.Tap("Save");
        _program.WaitForText("URL can not be empty");
        _program.Select<ExternalLinksPage>();
        _program.Type("example.com/me");
        _program.Tap("Save");

        Assert.Equal([(ExternalLinkType.OtherLink, "https://example.com/me")], saved);
    }

    [Fact]
    public void A_newcomers_first_video_is_a_private_post()
    {
        // This flow has its own page and arguments. The test makes no choice before Publish, so
        // Private and Post have to come from the flow itself, and the text Hello from the
        // arguments.
        var args = OnboardingPublishPageArgs.PrivacySettingsOnly(NewLevel(""), "Hello", chosen => _published = chosen, _ => { });
        _program.Pages.MoveNext(args);
        _program.WaitForPage(PageId.OnboardingPublishPage);

        _program.Tap("Publish");

        Assert.Equal(PublishingType.Post, _published?.PublishingType);
        Assert.True(_published?.PublishInfo is { Access: VideoAccess.Private, DescriptionText: "Hello" });
    }

    /// <summary>
    /// Makes a new instance on each call. Event is set to an empty list, so the level has no
    /// characters unless a test adds them.
    /// </summary>
    private static Level NewLevel(string description) => new() { Id = DRAFT, Event = [], Description = description };

    private void Open(
        PublishInfo info, string description, PublishingType type = PublishingType.Post, MessagePublishInfo? message = null) =>
        Open(info, NewLevel(description), type, message);

    /// <summary>
    /// Passes the same type to the page and to its settings, so the two cannot disagree, and
    /// collects the result in _published. Returns after the page is open and has had half a second.
    /// </summary>
    private void Open(PublishInfo info, Level level, PublishingType type = PublishingType.Post, MessagePublishInfo? message = null)
    {
        _program.Pages.MoveNext(new PublishPageArgs
        {
            LevelData = level,
            PublishingType = type,
            VideoUploadingSettings = new(type, info, message),
            OnPublishRequested = chosen => _published = chosen,
        });
        _program.WaitForPage(PageId.PublishPage);
        _program.Rest(0.5f);
    }

    /// <summary>
    /// Opens a level without a description and returns what was published. It doesn't wait after
    /// the last tap, so the text check must answer at once, as the constructor arranges; if nothing
    /// was published, reading the value throws.
    /// </summary>
    private PublishInfo Publish(PublishInfo earlier)
    {
        Open(earlier, "");
        _program.Tap("Done");
        _program.Rest(0.5f);
        _program.Tap("Publish");
        return _published!.Value.PublishInfo;
    }
}
