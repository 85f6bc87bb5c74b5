using System.Net;
using Common;
using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;
using Modules.UserScenarios.Implementation.LevelCreation.Scenarios;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;
using Modules.UserScenarios.Implementation.NonLevelVideoUploading;
using Modules.UserScenarios.Implementation.VotingFeed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;
using TaskPage = Ravura.Models.ClientServer.Tasks.Page;

namespace Kavomi.Tests.Levels;

public sealed class LevelFlowTests : IDisposable
{
    private static readonly ChatShortInfo CREW_CHAT = new() { Type = ChatType.Crew };

    /// <summary>
    /// Each entry pairs a change to a fresh context with the exit that it must lead to.
    /// GetSituations uses the same changes, so a new entry is also tried on the transitions of
    /// every flow. The key names the way in a failed comparison.
    /// </summary>
    private static readonly Dictionary<string, (Action<LevelCreationScenarioContext> Choose, ScenarioState Exit)> PUBLICATIONS = new()
    {
        ["public"] = (_ => { }, ScenarioState.FeedExit),
        ["for followers"] = (context => Info(context).Access = VideoAccess.ForFollowers, ScenarioState.FeedExit),
        ["for friends"] = (context => Info(context).Access = VideoAccess.ForFriends, ScenarioState.ProfileExit),
        ["a remix"] = (context => context.LevelData!.RemixedFromLevelId = 3, ScenarioState.ProfileExit),
        ["from a chat"] = (context => context.OpenedFromChat = new() { Type = ChatType.Private }, ScenarioState.ChatPageExit),
        ["to a crew"] = (context => SendTo(context, new([CREW_CHAT], null)), ScenarioState.CrewPageExit),
        ["to one user"] = (context => SendTo(context, new(null, [new()])), ScenarioState.ChatPageExit),
        ["to several"] = (context => SendTo(context, new([CREW_CHAT], [new()])), ScenarioState.InboxPageExit),
        ["to nobody"] = (context => SendTo(context, default), ScenarioState.FeedExit),
    };

    private readonly OpenedProgram _program;
    /// <summary>
    /// The backend's handler reads this field at each request, so a test can change the answer even
    /// after a flow has been set up.
    /// </summary>
    private Result<TaskFullInfo> _taskAnswer = Result<TaskFullInfo>.Success(new TaskFullInfo());

    /// <summary>
    /// These are the answers for tests that don't care: a level can't be fetched, and an upload is
    /// refused with status 400. A test that needs another answer sets it under the same name.
    /// </summary>
    public LevelFlowTests() => _program = new OpenedProgram(backend => backend
        .On(nameof(IRavura.ClearCacheAsync), _ => Task.FromResult<Result>(new SuccessResult()))
        .On(nameof(IRavura.GetTaskFullInfoAsync), _ => Task.FromResult(_taskAnswer))
        .On(nameof(IRavura.GetLevel), _ => Task.FromResult(Result<LevelFullData>.Error("")))
        .On(nameof(IRavura.UploadLevelVideoAsync), _ => Task.FromResult(new VideoUploadResult(HttpStatusCode.BadRequest, ""))));

    private ILevelCreationStatesSetupProvider Setups => _program.Get<ILevelCreationStatesSetupProvider>();

    public void Dispose() => _program.Dispose();

    [Fact]
    public void Whoever_has_chosen_a_locked_character_reads_its_name_as_it_was_typed()
    {
        _program.Backend.On(nameof(IRavura.GetCharacters), _ => Task.FromResult(ArrayResult<CharacterFullInfo>.Success([])));
        foreach (var list in new[] { nameof(IRavura.GetMyCharacters), nameof(IRavura.GetFriendsMainCharacters), nameof(IRavura.GetStarCharacters) })
            _program.Backend.On(list, _ => Task.FromResult(ArrayResult<CharacterInfo>.Success([])));
        // The race in the catalogue has the same id, 1, as the one in the context below.
        _program.LoadCatalogue(new MetadataStartPack { Universes = [new() { Races = [new() { RaceId = 1 }] }] });
        var (state, context) = (_program.Get<CharacterSelectionState>(), new LevelCreationScenarioContext());
        (context.CharacterSelection.Race, context.CharacterSelection.CharacterToReplaceIds) = (new Race { Id = 1 }, [2]);
        state.SetContext(context);
        state.Run();
        var popup = World.Current.Scenes.FindComponent<CharacterSelectionPopup>()!;
        // The name holds an opening tag, which a text field with markup would swallow.
        popup.SelectedCharacterManager.TryToggle(new CharacterInfo { Id = 5, Name = "<b>Al", Files = [] });

        _program.Rest(1);
        _program.Tap("Next");

        // A word joiner, an invisible character, is expected after the bracket. It breaks the tag,
        // so that the name is shown with its brackets and not in bold.
        _program.WaitForText("User <\u2060b>Al doesn't allow anyone to use their character");
    }

    [Fact]
    public void Every_way_of_every_flow_leads_to_one_of_its_states()
    {
        // The setup for video messages is added by hand, as it comes from the program itself and
        // not through LevelCreationSetup.
        var setups = Enum.GetValues<LevelCreationSetup>().Select(Setups.GetStatesSetup).Append(_program.Get<VideoMessageStatesSetup>());

        // Each transition of a setup is tried in each situation. Where it leads must be the type
        // of a state in the same setup, or else the flow would have nowhere to go on. What is
        // selected names setup, transition and destination, so a failure can be read without
        // debugging.
        var deadEnds =
            from setup in setups
            from transition in setup.States.SelectMany(state => state.Transitions).Distinct()
            from context in GetSituations(setup.States)
            let to = GetDestination(transition, context)
            where !setup.States.Any(state => state.Type == to)
            select $"{setup.GetType().Name}: {transition.GetType().Name} to {to}";

        // Several situations can end in the same dead end, which is then listed once.
        Assert.Empty(deadEnds.Distinct());
    }

    [Fact]
    public void A_published_video_leads_to_where_it_can_be_seen()
    {
        // Both sides walk the same unchanged dictionary, so the pairs line up and a difference
        // shows the key of the way that went wrong.
        var exits = PUBLICATIONS.Select(way =>
            (way.Key, GetDestination(_program.Get<ExitScenarioFromPublish>(), Create(way.Value.Choose))));

        Assert.Equal(PUBLICATIONS.Select(way => (way.Key, way.Value.Exit)), exits);
    }

    [Fact]
    public void A_remix_that_outlived_a_crash_still_names_its_video()
    {
        var remix = new Level { RemixedFromLevelId = 3 };
        var editing = new LevelCreationScenarioContext { VideoId = 8 }.BeginEditing(remix);
        _program.WaitUntil(() => editing.IsCompleted);

        // Resume works with a context of its own, so the 8 can't have come over in the one used
        // above.
        Assert.Equal(8, Resume(remix).Context.VideoId);
    }

    /// <summary>In another one he could change what the challenge has settled.</summary>
    [Theory]
    [InlineData(ScenarioState.LevelEditor, TaskPage.LevelEditor, TaskPage.PostRecordEditor)]
    [InlineData(ScenarioState.PostRecordEditor, TaskPage.PostRecordEditor, TaskPage.LevelEditor)]
    [InlineData(ScenarioState.PostRecordEditor, TaskPage.CharacterEditor, TaskPage.PostRecordEditor)]
    public void Whoever_goes_on_with_a_video_for_a_challenge_does_so_in_its_editor(ScenarioState editor, params TaskPage[] pages)
    {
        // The first editor among the pages decides: with LevelEditor before PostRecordEditor it is
        // LevelEditor, and a CharacterEditor in front is passed over. The answer is set before
        // Resume, which reads the task.
        _taskAnswer = Result<TaskFullInfo>.Success(new TaskFullInfo { Id = 4, Pages = [.. pages] });

        var (scenario, _) = Resume(new Level { SchoolTaskId = 4 });

        Assert.Equal(editor, scenario.Entry.To);
        Assert.Contains(scenario.States, state => state.Type == editor);
    }

    [Fact]
    public void Without_a_clip_of_the_original_a_video_is_no_remix()
    {
        // Clips 1 and 2 are of the original and 3 is the user's own. After 1 is deleted, 2 still
        // makes it a remix; after 2 only the own clip is left, and it is one no longer.
        var level = new Level { RemixedFromLevelId = 3, Event = [new() { Id = 1 }, new() { Id = 2 }, new() { Id = 3, IsOwn = true }] };
        var deleter = _program.Get<EventDeleter>();

        deleter.DeleteEvent(1, level);
        Assert.True(level.IsRemix());

        deleter.DeleteEvent(2, level);
        Assert.False(level.IsRemix());
    }

    /// <summary>Over a slow line he may have begun something else before he could be told of a video that the last run has not published.</summary>
    [Theory]
    [InlineData(4, new long[0])]
    [InlineData(5, new[] { 4L })]
    public void Only_whoever_leaves_a_video_need_not_hear_that_it_is_not_published(long left, long[] expected)
    {
        _program.Backend.On(nameof(IRavura.GetDefaultSettings), _ => Task.FromResult(Result<EditorsSettings>.Success(new())));
        var (note, scenario) = (_program.Get<PublicationNote>(), _program.Get<IEditLocallySavedLevelScenario>());
        // Video 4 is noted before the user data is cleared. The second case expects it afterwards,
        // so the note has to outlast the clearing.
        note.Add(new(4));
        note.ClearUserData();
        // The video that is left has id 4 or 5. Leaving 4 takes it off the note, while leaving 5
        // says nothing about 4, which stays.
        scenario.SetArgs(new() { LocallySavedLevel = new Level { Id = left } });
        var setup = scenario.Setup();
        _program.WaitUntil(() => setup.IsCompleted);
        var entering = scenario.Entry.RunSilently();
        _program.WaitUntil(() => entering.IsCompleted);

        scenario.OnExit();

        Assert.Equal(expected, note.Interrupted.Select(video => video.LevelId!.Value));
    }

    [Fact]
    public void A_task_that_cannot_be_read_again_gets_its_video_all_the_same()
    {
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.LevelEditor, TaskPage.PostRecordEditor] });
        // The answer turns bad only now, when the setup has been made from a task at hand, so what
        // fails is reading it again.
        _taskAnswer = Result<TaskFullInfo>.Error("");

        var to = GetDestination(setup.States.OfType<PublishState>().Single().MoveNextPublic!, Create(c =>
            c.UploadContext.UploadOnExit = true));

        Assert.Equal(ScenarioState.PreviousPageExit, to);
        // The upload is answered with status 400 here. What counts is that it was tried although
        // the task could not be read.
        Assert.Contains(nameof(IRavura.UploadLevelVideoAsync), _program.Backend.Calls);
    }

    [Fact]
    public void Videos_that_are_published_during_a_rating_are_announced_after_it_each_once()
    {
        var (uploads, announced, popups) = (0, 0, _program.Get<PopupManager>());
        popups.PopupShown += type => announced += type == PopupType.PublishSuccess ? 1 : 0;
        // The list of videos to rate never arrives, so the rating stays open for as long as the
        // test needs. Each upload gets an id of its own, 1 and then 2, so the two videos can be
        // told apart.
        _program.Backend
            .On(nameof(IRavura.GetVideoToRateListAsync), _ => new TaskCompletionSource<EntitiesResult<Video>>().Task)
            .On(nameof(IRavura.UploadLevelVideoAsync), _ => Task.FromResult(new VideoUploadResult(++uploads)))
            .On(nameof(IRavura.GetVideoFileUlr), _ => Task.FromResult(VideoUrlResult.Success("https://videos.example/1")))
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(new Video { Owner = new GroupInfo() })))
            .On(nameof(IRavura.GetVideoSharingInfo), _ => Task.FromResult(Result<VideoSharingInfo>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("")));
        var transition = _program.Get<PublishToRatingFeedTransition>();
        ((IContextDependant<ILevelCreationScenarioContext>)transition).SetContext(Create(context => context.Task = null));

        _program.Open(new RatingFeedPageArgs { LevelData = new Level() });
        // The two runs are not awaited; their progress is followed through the calls to the
        // backend.
        _ = transition.RunSilently();
        _ = transition.RunSilently();
        _program.WaitUntil(() => _program.Backend.Calls.Count(call => call == nameof(IRavura.GetVideoSharingInfo)) == 2);
        // Both videos have got as far as their sharing info. This pause leaves time for an
        // announcement that would come too early.
        _program.Rest(1);
        Assert.Equal(0, announced);

        UnsavedWork.Current.Release();
        _program.Open(new OnBoardingPageArgs());
        // The announcements must come one by one: the count may be 1 only until the first popup
        // has been closed, and 2 after that.
        foreach (var count in new[] { 1, 2 })
        {
            _program.WaitUntil(() => announced == count && _program.Shows("Your video is live!"));
            _program.Rest(1);
            popups.CloseAllPopups();
        }

        // A repeated announcement would show up during this pause and raise the count to 3.
        _program.Rest(1);
        Assert.Equal(2, announced);
    }

    [Fact]
    public void A_level_that_was_given_up_is_not_offered_again()
    {
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.PostRecordEditor] });
        var way = setup.States.OfType<PostRecordEditorState>().Single().MoveBack!;

        // The same way back is taken twice. An ordinary return gives the level up, while one from
        // a cancelled loading keeps it for the next start.
        Assert.False(IsKeptAfter(way, Create(_ => { })));
        Assert.True(IsKeptAfter(way, Create(context => context.LevelEditor.IsLoadingCancelled = true)));
    }

    [Fact]
    public void Who_stops_waiting_for_the_editor_gets_out_though_his_takes_cannot_be_set_aside()
    {
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.PostRecordEditor] });
        _program.Get<TempFileManager>().SaveDataLocally(new Level(), Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
        // A folder in the place of the file makes writing to it fail.
        Directory.CreateDirectory(Path.Combine(World.Current.Settings.DataFolder, "Save/VideosSetAside.txt"));

        // Run also checks that the transition ends without an exception, which is half of what is
        // tested here; the other half is that the takes can still be found.
        Run(setup.States.OfType<PostRecordEditorState>().Single().MoveBack!, Create(context => context.LevelEditor.IsLoadingCancelled = true));

        Assert.NotNull(_program.Get<UnfinishedVideos>().Find());
    }

    [Fact]
    public void Who_starts_over_gets_his_first_takes_though_they_cannot_be_kept()
    {
        LevelEditorArgs? opened = null;
        // The cast gives null for any other page, so opened always tells about the latest switch
        // only. It goes back to null when the onboarding page comes up again.
        _program.Pages.PageSwitchingBegan += (_, page) => opened = page.PageArgs as LevelEditorArgs;
        var editor = Setups.GetStatesSetup(LevelCreationSetup.DefaultLevelCreation).States.OfType<LevelEditorState>().First();
        var start = new Level { Id = 5, Event = [new Event()] };
        editor.SetContext(Create(context => context.History.Resume(start, draft: null)));
        _program.WaitForPage(PageId.OnBoardingPage);
        editor.Run();
        _program.WaitUntil(() => opened is not null);
        // The arguments are kept apart, as the next switch of pages overwrites opened.
        var args = opened!;
        _program.Pages.MoveNext(new OnBoardingPageArgs());
        _program.WaitForPage(PageId.OnBoardingPage);
        // A folder at the path of the saved level makes saving it fail, so the first takes have to
        // come from memory.
        Directory.CreateDirectory(Path.Combine(World.Current.Settings.DataFolder, Constants.FileDefaultPaths.LEVEL_TEMP_PATH));

        args.OnStartOverRequested!();

        _program.WaitUntil(() => opened?.LevelData?.Id == start.Id);
    }

    [Fact]
    public void Who_stops_waiting_for_the_wardrobe_gives_up_no_entry_to_a_battle()
    {
        var dressing = _program.Get<VotingFeedStatesSetup>().States.OfType<VotingFeedCharacterEditorState>().Single();
        var context = Create(_ => { });
        // State and way back need the same context, as the button that stops the waiting goes
        // through MoveBack.
        dressing.SetContext(context);
        _program.WaitForPage(PageId.OnBoardingPage);

        ((IContextDependant<ILevelCreationScenarioContext>)dressing.MoveBack!).SetContext(context);
        dressing.Run();
        // The button is still hidden at this point, so inactive objects have to be searched as
        // well.
        var stopWaiting = World.Current.Scenes.FindComponent<SimulatedPageLoadingPopup>()!.GetComponentsInChildren<Button>(includeInactive: true);
        stopWaiting.Single().SceneObject.SetActive(true); // as it is after five seconds
        stopWaiting.Single().Click();

        Assert.True(IsKeptAfter(dressing.MoveBack, context));
    }

    [Fact]
    public void Who_keeps_a_recorded_answer_to_a_task_as_a_draft_is_out_of_the_editors()
    {
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.LevelEditor, TaskPage.PostRecordEditor] });
        var way = setup.States.OfType<PostRecordEditorState>().Single().MoveBack!;

        // The setup has a level editor too, to which the way back could lead. Once a draft has
        // been saved it must go to the profile instead.
        Assert.Equal(ScenarioState.ProfileExit, GetDestination(way, Create(context => context.SavedAsDraft = true)));
    }

    /// <summary>Else he would have to do so a second time, in the next editor.</summary>
    [Fact]
    public void Who_stops_waiting_for_the_first_editor_of_a_task_is_out()
    {
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.PostRecordEditor, TaskPage.LevelEditor] });
        var way = setup.States.OfType<LevelEditorState>().Single().LeaveOpening!;

        // The recorded scene comes first in this task and the level editor second. Leaving while
        // the latter opens must not lead back to the former.
        Assert.Equal(ScenarioState.PreviousPageExit, GetDestination(way, Create(_ => { })));
    }

    [Fact]
    public void Who_stops_waiting_for_a_video_message_can_go_on_with_it_at_once()
    {
        VideoMessagePageArgs? opened = null;
        _program.Pages.PageSwitchingBegan += (_, page) => opened = page.PageArgs as VideoMessagePageArgs;
        var editor = _program.Get<VideoMessageStatesSetup>().States.OfType<VideoMessageEditorState>().Single();
        editor.SetContext(Create(context => context.LevelData!.Id = -1));
        _program.WaitForPage(PageId.OnBoardingPage);
        editor.Run();
        _program.WaitUntil(() => opened is not null);
        var messages = _program.Get<UnsentVideoMessages>();
        // While the editor is still loading, a reported change must not store a message, so
        // nothing is found yet. Only the cancelling stores it.
        opened!.OnChanged!(opened.Level);
        Assert.Null(messages.Find());

        opened.CancelLoadingAction!();

        Assert.NotNull(messages.Find());
    }

    [Fact]
    public void A_wardrobe_leads_back_to_the_editor_from_which_it_was_opened()
    {
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.CharacterEditor, TaskPage.PostRecordEditor] });
        var way = setup.States.OfType<CharacterEditorState>().Single().MoveBack!;

        // An empty context does not say from where the wardrobe was opened, so the way leads out.
        // Create sets PostRecordEditor as the origin, and then the way leads there.
        Assert.Equal(ScenarioState.PreviousPageExit, GetDestination(way, new LevelCreationScenarioContext()));
        Assert.Equal(ScenarioState.PostRecordEditor, GetDestination(way, Create(_ => { })));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_look_at_the_publish_page_leaves_what_undoing_goes_back_to(int clipsBeforeEditing)
    {
        // The level in the context has one clip, while the history is given one or two. With two,
        // a history that was overwritten on the way would show by its count.
        var context = Create(context =>
        {
            context.LevelData = new Level { Event = [new Event { Id = -1 }] };
            context.History.EndRecording(new Level { Event = [.. Enumerable.Range(1, clipsBeforeEditing).Select(i => new Event { Id = -i })] });
        });
        _program.Get<ILevelManager>().CurrentLevel = new Level { Id = 7, Event = [new Event { Id = 8 }] };

        Run(_program.Get<PostRecordEditorToPublishTransition>(), context);
        Run(_program.Get<BackFromPublishToPostRecordEditorTransition>(), context);

        // The id comes from the level manager's current level, but the clips must still be as many
        // as before editing.
        Assert.Equal((7, clipsBeforeEditing), (context.OriginalLevelData!.Id, context.OriginalLevelData.Event.Count));
    }

    /// <summary>An id of 7 is that of the draft with which the flow began, if any. Another device may have saved it since.</summary>
    [Theory]
    [InlineData(0, 8L, new[] { "delete 8" })]
    [InlineData(0, null, new[] { "delete 0" })]
    [InlineData(7, 7L, new[] { "save first" })]
    [InlineData(7, null, new[] { "save first", "delete 8" })]
    [InlineData(7, 8L, new[] { "save first", "delete 8" })]
    public void What_is_given_up_is_in_no_draft(long firstDraft, long? answered, string[] expected)
    {
        // Requests are written down in the order in which they arrive, since the former draft has
        // to be saved before another one is deleted.
        var (history, requests) = (new LevelHistory(), new List<string>());
        _program.Backend
            .On(nameof(IRavura.SaveLevel), arguments =>
            {
                Assert.Equal("key", arguments[1]);
                requests.Add("save " + ((LevelFullInfo)arguments[0]!).Description);
                // Without an answered id the server reports 8. That stands for a save whose answer
                // was lost on its way to the device although the draft was made.
                return Task.FromResult(Result<LevelFullData>.Success(new() { Level = new() { Id = answered ?? 8, Event = [] } }));
            })
            .On(nameof(IRavura.DeleteLevel), arguments =>
            {
                Assert.Equal("key", arguments[1]);
                requests.Add("delete " + arguments[0]);
                return Task.FromResult<Result>(new SuccessResult());
            });
        _program.WaitForPage(PageId.OnBoardingPage);
        var first = new Level { Id = firstDraft, Description = "first" };
        history.Resume(first, draft: firstDraft > 0 ? first : null);
        // With an id the save is answered by that draft; without one it counts as lost. In the
        // case (7, null) the former draft is saved again, the server answers with 8 and not 7, and
        // so 8 is deleted as well. In the case (0, null) no id is known, and the request goes out
        // with id 0 and the draft key.
        history.Send(new Level { DraftKey = "key" }).Answer(answered is { } id ? Saved(id) : new() { IsLost = true });

        _program.Get<GivenUpDraft>().TakeBack(history);
        // TakeBack does not wait for the server, so the test does. The comparison below also
        // checks the order.
        _program.WaitUntil(() => requests.Count == expected.Length);

        Assert.Equal(expected, requests);
    }

    [Theory]
    [InlineData(true, 8L)]
    [InlineData(false, null)]
    public void A_refused_video_is_given_up_with_the_draft_that_it_was_before(bool wasDraft, long? expected)
    {
        var (history, deleted) = (new LevelHistory(), (long?)null);
        _program.Backend.On(nameof(IRavura.DeleteLevel), arguments =>
        {
            deleted = (long)arguments[0]!;
            return Task.FromResult<Result>(new SuccessResult());
        });
        _program.WaitForPage(PageId.OnBoardingPage);
        if (wasDraft) history.Send(new Level()).Answer(Saved(8));
        // This answer has neither a level nor the mark of a lost one, which makes it a refusal.
        history.Send(new Level()).Answer(new());

        // The result tells whether there was a draft to take back. The id is compared right after
        // it, without waiting, so the request has to be sent before TakeBack returns.
        Assert.Equal(wasDraft, _program.Get<GivenUpDraft>().TakeBack(history));

        Assert.Equal(expected, deleted);
    }

    /// <summary>
    /// Its takes lay on this device only when the flow began, and go with the editor. Another device may have deleted it before it was saved.
    /// </summary>
    [Theory]
    [InlineData(7, null)]
    [InlineData(8, 8L)]
    public void A_draft_of_which_nobody_knows_how_it_was_stays_as_it_is(long saved, long? expected)
    {
        var (history, deleted) = (new LevelHistory(), (long?)null);
        _program.Backend.On(nameof(IRavura.DeleteLevel), arguments =>
        {
            deleted = (long)arguments[0]!;
            return Task.FromResult<Result>(new SuccessResult());
        });
        // Without a draft, the history has no former state that could be saved again.
        history.Resume(new Level { Id = 7 }, draft: null);
        // An answer with id 7 means that the flow saved over the draft it began with, which must
        // then stay. An answer with 8 means that a new draft was made, and that one goes.
        history.Send(new Level { Id = 7 }).Answer(Saved(saved));
        _program.WaitForPage(PageId.OnBoardingPage);

        _program.Get<GivenUpDraft>().TakeBack(history);
        // In the first case there is nothing to wait for, so a fixed pause gives an unwanted
        // request time to show up.
        _program.Rest(1);

        Assert.Equal(expected, deleted);
        Assert.DoesNotContain(nameof(IRavura.SaveLevel), _program.Backend.Calls);
    }

    /// <summary>
    /// An error without a status means that nobody answered, so a second request is due at the next
    /// start. Status 400 is an answer, and then the first request stays the only one.
    /// </summary>
    [Theory]
    [InlineData(null, 2)]
    [InlineData(HttpStatusCode.BadRequest, 1)]
    public void A_former_draft_waits_for_the_next_start_when_the_server_does_not_answer(HttpStatusCode? answer, int expected)
    {
        var (history, requests) = (new LevelHistory(), 0);
        _program.Backend.On(nameof(IRavura.SaveLevel), _ =>
        {
            requests++;
            return Task.FromResult(Result<LevelFullData>.Error("", (int?)answer));
        });
        _program.WaitForPage(PageId.OnBoardingPage);
        history.Resume(new Level { Id = 7 }, new Level { Id = 7 });
        history.Send(new Level { DraftKey = "key" }).Answer(Saved(7));
        var drafts = _program.Get<GivenUpDraft>();

        drafts.TakeBack(history);
        // The first attempt must be over before the start is played through, or else the two could
        // not be told apart.
        _program.WaitUntil(() => requests == 1);
        ((IStartupPrefetch)drafts).OnCriticalDataLoaded();
        _program.WaitUntil(() => requests == expected);
        // A request beyond the expected number would arrive during this pause.
        _program.Rest(1);

        Assert.Equal(expected, requests);
    }

    [Fact]
    public void Who_begins_anew_makes_another_draft_unless_he_had_one_before()
    {
        _program.Backend.On(nameof(IRavura.DeleteLevel), _ => Task.FromResult<Result>(new SuccessResult()));

        // With id 0 the flow began without a draft, so the saved one, 9, is new and may be
        // deleted. With id 7 there was one before, and it stays.
        Assert.Equal((true, false), (BeginAnew(0), BeginAnew(7)));

        bool BeginAnew(long id)
        {
            var (history, start) = (new LevelHistory(), new Level { Id = id, DraftKey = "key" });
            history.Resume(start, draft: null);
            history.Send(start).Answer(Saved(9));
            // Both must hold: the draft was deleted, and the start has another key. With the old
            // key the next save could be taken for the deleted draft. If nothing was deleted, the
            // key is not looked at.
            return _program.Get<GivenUpDraft>().DeleteIfNew(history) && history.Start!.DraftKey != "key";
        }
    }

    [Fact]
    public void Who_records_his_only_clip_anew_means_it_for_the_same_people()
    {
        LevelEditorArgs? opened = null;
        _program.Pages.PageSwitchingBegan += (_, page) => opened = page.PageArgs as LevelEditorArgs;
        _program.Backend.On(nameof(IRavura.DeleteLevel), _ => Task.FromResult<Result>(new SuccessResult()));
        var (level, former, choices) = (new Level { Id = 7 }, new Level { Id = 7 }, _program.Get<DraftChoices>());
        // The choice is kept under the former level, not under the one that the editor hands over
        // below.
        choices.Keep(former, new(PublishingType.Post, new PublishInfo { Access = VideoAccess.Private }, null));
        var editor = Setups.GetStatesSetup(LevelCreationSetup.DefaultLevelCreation).States.OfType<LevelEditorState>().Single();
        editor.SetContext(Create(context => context.History.Send(former).Answer(Saved(former.Id))));
        _program.WaitForPage(PageId.OnBoardingPage);
        editor.Run();
        _program.WaitUntil(() => opened is not null);

        opened!.OnLevelEmptied!(level);
        // The choice has to move: it can no longer be found by the former level, yet the emptied
        // one still gives Private.
        _program.WaitUntil(() => choices.Find(former) is null);

        Assert.Equal(VideoAccess.Private, choices.Find(level)?.PublishInfo.Access);
    }

    [Fact]
    public void Who_saves_what_he_has_made_of_a_ready_made_scene_finds_it_among_his_drafts()
    {
        PostRecordEditorArgs? opened = null;
        _program.Pages.PageSwitchingBegan += (_, page) => opened = page.PageArgs as PostRecordEditorArgs;
        var setup = Setups.GetStatesSetupForTask(new TaskFullInfo { Pages = [TaskPage.PostRecordEditor] });
        var editor = setup.States.OfType<PostRecordEditorState>().Single();
        // The scene already has a draft, 7, when the editor opens, so giving it up would mean a
        // request to delete it.
        editor.SetContext(Create(context => context.History.Send(context.LevelData!).Answer(Saved(7))));
        _program.WaitForPage(PageId.OnBoardingPage);
        editor.Run();
        _program.WaitUntil(() => opened is not null);

        opened!.OnMovingBackRequested!(new MovingBackData { LevelData = new Level { Id = 7 }, SavedAsDraft = true });
        // The assert is about something that must not happen, so it needs a pause before it.
        _program.Rest(1);

        Assert.DoesNotContain(nameof(IRavura.DeleteLevel), _program.Backend.Calls);
    }

    [Fact]
    public void Starting_over_forgets_what_was_chosen_since_but_not_for_whom_the_video_was_begun()
    {
        var (step, friends) = (new PublishContext(), new ShareDestination(null, [new()]));
        step.Begin(friends, chat: null, PublishingType.VideoMessage);
        // This is what the user chose later. It differs in type from what Begin was given, so it
        // shows which of the two is left after starting over.
        step.VideoPublishSettings = new(PublishingType.Post, new PublishInfo(), null);

        step.StartOver();

        Assert.Equal((PublishingType.VideoMessage, friends), (step.PublishingType, step.ShareDestination));
    }

    [Fact]
    public void Who_leaves_the_editor_for_the_template_s_videos_begins_anew_there()
    {
        var setup = Setups.GetStatesSetup(LevelCreationSetup.TemplateActionSetup);
        var context = Create(c => c.InitialTemplateId = 5);

        Assert.False(IsKeptAfter(setup.States.OfType<LevelEditorState>().Single().MoveBack!, context));

        // The transition has worked on this same context. The level is gone, but the template is
        // set again from InitialTemplateId, so that the editor can begin anew with it.
        Assert.Null(context.LevelData);
        Assert.Equal(5, context.LevelEditor.TemplateId);
    }

    [Fact]
    public void Who_has_sent_a_video_message_is_not_kept_waiting_for_its_chat()
    {
        // The user has no chats at hand, so the exit has to ask for the right one, and that answer
        // does not come.
        _program.Backend
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetMyChats), _ => Task.FromResult(new ArrayResult<ChatShortInfo>([])))
            .On(nameof(IRavura.GetDirectMessageChatByGroupId), arguments => FindChat((CancellationToken)arguments[1]!));
        var exit = _program.Get<ChatPageExitState>();
        exit.SetContext(Create(context => SendTo(context, new(null, [new()]))));
        _program.WaitForPage(PageId.OnBoardingPage);

        exit.Run();

        // The exit must give up by itself and show the inbox instead.
        _program.WaitForPage(new InboxPageArgs().TargetPage);

        static async Task<Result<ChatInfo>> FindChat(CancellationToken token)
        {
            // The delay has no end of its own; the token of the caller is what ends the search.
            await Task.Delay(Timeout.Infinite, CancellationToken.None).WaitWithoutThrowing(token);
            return Result<ChatInfo>.Cancelled();
        }
    }

    [Fact]
    public void Who_uses_a_suggested_template_need_not_tap_twice_and_hears_when_it_does_not_come()
    {
        // The answer is held back until the test gives it, so both taps fall into the time of
        // waiting.
        var answer = new TaskCompletionSource<Result<LevelFullData>>();
        _program.Backend.On(nameof(IRavura.GetEventForEventTemplate), _ => answer.Task);
        OpenTemplateGrid();

        _program.Tap<UseTemplateButton>();
        _program.Rest(0.5f);
        _program.Tap<UseTemplateButton>();
        _program.Rest(0.5f);
        // The second tap must not have sent a second request.
        Assert.Single(_program.Backend.Calls, nameof(IRavura.GetEventForEventTemplate));

        // Only now does the request fail, and the user has to be told.
        answer.SetResult(Result<LevelFullData>.Error("Status:504", 504));
        _program.WaitForText("That didn't work. Check your connection, then try again.");
    }

    [Fact]
    public void A_suggested_template_that_comes_while_the_user_leaves_opens_no_editor()
    {
        var useTemplate = OpenTemplateGrid();
        CharacterController[] cast = [new() { CharacterId = 1 }, new() { CharacterId = 2 }];
        // The template is in the container beforehand, so the transition need not wait for the
        // server, and only the leaving can stop it.
        _program.Get<ITemplatesContainer>().Add(5, new Event { CharacterController = cast });

        _program.Pages.MoveNext(new OnBoardingPageArgs());

        // The page is already being left when the transition starts. It has to be cancelled by the
        // time RunSilently returns, as nothing is awaited here.
        Assert.True(useTemplate.RunSilently().IsCanceled);
        _program.WaitForPage(PageId.OnBoardingPage);
    }

    /// <summary>
    /// Goes through the scenario up to the end of its entry: arguments first, then the setup, then
    /// the context for the entry, and at last its run. The entry is touched only after the setup is
    /// complete. The context that is returned is the one the entry has worked on.
    /// </summary>
    private (IScenario Scenario, ILevelCreationScenarioContext Context) Resume(Level kept)
    {
        _program.Backend
            .On(nameof(IRavura.GetDefaultSettings), _ => Task.FromResult(Result<EditorsSettings>.Success(new())))
            .On(nameof(IRavura.GetSettingForTask), _ => Task.FromResult(Result<EditorsSettings>.Success(new())));
        var (scenario, context) = (_program.Get<IEditLocallySavedLevelScenario>(), new LevelCreationScenarioContext());
        scenario.SetArgs(new() { LocallySavedLevel = kept });
        var setup = scenario.Setup();
        _program.WaitUntil(() => setup.IsCompleted);
        ((IContextDependant<ILevelCreationScenarioContext>)scenario.Entry).SetContext(context);
        var entering = scenario.Entry.RunSilently();
        _program.WaitUntil(() => entering.IsCompleted);
        return (scenario, context);
    }

    /// <summary>The way on from the videos of template 5.</summary>
    private ITransition OpenTemplateGrid()
    {
        // The template is known but has no video, and the request for the other videos fails, so
        // the page opens with nothing but its button to use.
        _program.Backend
            .On(nameof(IRavura.GetEventTemplate), _ => Task.FromResult(Result<TemplateInfo>.Success(new TemplateInfo { Id = 5 })))
            .On(nameof(IRavura.GetTemplateVideoUrl), _ => "")
            .On(nameof(IRavura.GetVideoForTemplate), _ => Task.FromResult(new EntitiesResult<Video>("")));
        var grid = Setups.GetStatesSetup(LevelCreationSetup.TemplateActionSetup).States.OfType<TemplateGridState>().Single();
        var context = Create(c => c.InitialTemplateId = 5);
        grid.SetContext(context);
        ((IContextDependant<ILevelCreationScenarioContext>)grid.MoveNext!).SetContext(context);
        _program.WaitForPage(PageId.OnBoardingPage);
        grid.Run();
        _program.WaitForPage(PageId.VideosBasedOnTemplatePage);
        // The page gets half a second to settle before a test taps on it or leaves it.
        _program.Rest(0.5f);
        return grid.MoveNext;
    }

    /// <summary>
    /// Gives one context for each publication and for each other choice that can change a
    /// destination.
    /// </summary>
    private static IEnumerable<LevelCreationScenarioContext> GetSituations(IScenarioState[] states)
    {
        // A wardrobe can be opened from the level editor only where one of its states has a way to
        // it; otherwise PostRecordEditor is taken as the origin. A fixed origin would report dead
        // ends in flows that lack that editor.
        var editor = states.OfType<LevelEditorState>().Any(state => state.OutfitCreationTransition is not null)
            ? ScenarioState.LevelEditor
            : ScenarioState.PostRecordEditor;
        Action<LevelCreationScenarioContext>[] choices =
        [
            .. PUBLICATIONS.Values.Select(way => way.Choose),
            context => context.SavedAsDraft = true,
            context => context.LevelEditor.OnMoveBack = ScenarioState.FeedExit,
            context => context.CharacterEditor.OpenedFrom = editor,
            context => context.CharacterSelection.CharacterToReplaceIds = [1, 2],
        ];
        // The contexts are made while they are enumerated, and the query enumerates them anew for
        // each transition. What one transition changes by running can therefore not reach the
        // next.
        return choices.Select(Create);
    }

    /// <summary>Whether the level is on the device for the next start.</summary>
    private bool IsKeptAfter(ITransition way, LevelCreationScenarioContext context)
    {
        var files = _program.Get<TempFileManager>();
        // A level has to lie on the device first, or there would be nothing for the transition to
        // keep or to drop.
        files.SaveDataLocally(new Level(), Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
        GetDestination(way, context);
        files.SaveDataLocally(new Level(), Constants.FileDefaultPaths.LEVEL_TEMP_PATH); // the next video
        // Forgetting drops the level just saved for the next video, so whatever is still found
        // must have been set aside by the transition.
        _program.Get<UnfinishedVideos>().Forget();
        return _program.Get<UnfinishedVideos>().Find() is not null;
    }

    /// <summary>Some transitions know their destination only when they have run.</summary>
    private ScenarioState GetDestination(ITransition transition, LevelCreationScenarioContext context)
    {
        (transition as IContextDependant<ILevelCreationScenarioContext>)?.SetContext(context);
        (transition as IContextDependant<IPublishingContext>)?.SetContext(context);
        // For the types listed here To is set while running, so they are run first; for others it
        // is read at once. A new transition that decides during its run has to be added here, or
        // the tests would read its destination too early.
        if (transition is ExitScenarioFromPublishBase or ExitScenarioFromEditor or SwitchTransitionBase<ILevelCreationScenarioContext>)
            Run(transition, context);
        return transition.To;
    }

    private void Run(ITransition transition, LevelCreationScenarioContext context)
    {
        (transition as IContextDependant<ILevelCreationScenarioContext>)?.SetContext(context);
        var running = transition.RunSilently();
        // A task that failed or was cancelled counts as completed too, so the exception is checked
        // next. It is null for a cancelled one, which therefore passes.
        _program.WaitUntil(() => running.IsCompleted);
        Assert.Null(running.Exception);
    }

    private static LevelCreationScenarioContext Create(Action<LevelCreationScenarioContext> choose)
    {
        var context = new LevelCreationScenarioContext { LevelData = new Level { Event = [new Event()] }, Task = new TaskFullInfo() };
        // These defaults come before the choice, so that a test can override each of them.
        // Uploading is off, so that a transition under test does not upload unless the test asks
        // for it.
        context.UploadContext.UploadOnExit = false;
        context.LevelEditor.OnMoveBack = ScenarioState.PreviousPageExit;
        context.CharacterEditor.OpenedFrom = ScenarioState.PostRecordEditor;
        context.PublishContext.VideoPublishSettings = new(PublishingType.Post, new PublishInfo(), null);
        choose(context);
        return context;
    }

    /// <summary>
    /// Stands for the answer to a save, of which only the draft's id matters here.
    /// </summary>
    private static LevelResult Saved(long id) => new() { Level = new Level { Id = id } };

    /// <summary>
    /// Hands out the object in the context itself, so setting a value on it changes the context.
    /// </summary>
    private static PublishInfo Info(LevelCreationScenarioContext context) => context.PublishContext.VideoPublishSettings.PublishInfo;

    /// <summary>
    /// Replaces the settings that Create has made, together with their publish info. A default
    /// destination has neither chats nor users, which is the case "to nobody".
    /// </summary>
    private static void SendTo(LevelCreationScenarioContext context, ShareDestination destination) =>
        context.PublishContext.VideoPublishSettings = new(PublishingType.VideoMessage, new(), new() { ShareDestination = destination });
}
