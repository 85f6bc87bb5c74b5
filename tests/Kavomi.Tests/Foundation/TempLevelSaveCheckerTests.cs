using Common;
using Common.RavuraAdapter;
using Kavomi.Tests.UI;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Authorization;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Foundation;

public sealed class TempLevelSaveCheckerTests : IDisposable
{
    /// <summary>
    /// The scenes and popups exist only as these documents. The order of the two buttons in the
    /// dialog matters, since Press tells them apart by it.
    /// </summary>
    private readonly AppWorld _app = AppWorld.WithDocuments(
        ("app/scenes/Main", """
            <scene name="Main">
              <object is="SampleInstaller" />
              <object is="CheckerInstaller" />
              <object is="PageManager">
                <set field="_pageInfo"><item scene-path="app/scenes/Pages" page-ids="Inbox Feed HomePage" load-scene-synchronously="true" /></set>
              </object>
              <canvas is="PopupManager PopupFactory" />
              <object is="TempLevelSaveChecker" />
            </scene>
            """),
        ("app/scenes/Pages", """
            <scene name="Pages">
              <object is="ScenePagesRegister">
                <rect is="SamplePage" field="_scenePages" id-number="Inbox" />
                <rect is="SamplePage" field="_scenePages" id-number="Feed" />
                <rect is="SamplePage" field="_scenePages" id-number="HomePage" />
              </object>
            </scene>
            """),
        ("app/templates/UnfinishedVideoPopup", """
            <template><rect is="DialogPopup"><button field="_yesButton" /><button field="_noButton" /></rect></template>
            """),
        ("app/templates/SeasonPopup", """<template><rect is="InformationPopup" /></template>"""));

    /// <summary>
    /// GetMyCrewChat returns this chat, while the list from GetMyChats lacks it, so it has to be
    /// looked up separately.
    /// </summary>
    private const long CREW_CHAT = 4;

    /// <summary>
    /// Separate from the instance in the container but working on the same data folder, so what it
    /// saves looks like work left behind on disk.
    /// </summary>
    private readonly TempFileManager _files = new();
    private readonly Scene _main;

    public TempLevelSaveCheckerTests()
    {
        // Loading the scene runs InstallBindings, which reads the fields set here.
        CheckerInstaller.Reset();
        _main = World.Current.Scenes.Load("app/scenes/Main");
        _main.Find<PageManager>()!.Init(_ => new SampleArgs(PageId.HomePage));
        _app.Step();
    }

    private StandIn<IRavura> Server => (StandIn<IRavura>)(object)_main.Container!.Resolve<IRavura>();

    private UnfinishedVideos Videos => _main.Container!.Resolve<UnfinishedVideos>();

    private UnsentVideoMessages Messages => _main.Container!.Resolve<UnsentVideoMessages>();

    /// <summary>
    /// Null while no dialog is open. SingleOrDefault throws if there are two, so asking twice at
    /// once fails a test as well.
    /// </summary>
    private DialogPopup? Dialog => _main.Roots.SelectMany(root => root.GetComponentsInChildren<DialogPopup>()).SingleOrDefault();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Who_does_not_answer_is_asked_once_on_the_first_home_or_feed_page()
    {
        Save(new Level { Id = -3 });

        // The inbox is not a page on which the question is asked, so the video has to wait.
        Open(PageId.Inbox);
        Assert.Null(Dialog);
        Open(PageId.Feed);
        Assert.NotNull(Dialog);
        // Closing the popup without pressing a button is the missing answer; the question must not
        // return on the home page.
        _main.Find<PopupManager>()!.CloseAllPopups();
        Open(PageId.HomePage);

        Assert.Null(Dialog);
    }

    [Fact]
    public void Another_popup_is_answered_before_the_question_comes()
    {
        var popups = _main.Find<PopupManager>()!;
        Save(new Level { Id = -3 });
        popups.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SeasonPopup });

        Open(PageId.Feed);
        Assert.Null(Dialog);
        popups.CloseAllPopups();
        // The question does not follow at once; it needs some frames after the other popup has
        // gone.
        _app.Step(5);

        Assert.NotNull(Dialog);
    }

    [Fact]
    public void What_nobody_deleted_becomes_a_draft_whatever_is_made_meanwhile()
    {
        var (saved, videos) = (0, _main.Container!.Resolve<UnfinishedVideos>());
        // saved++ yields the count before the call, so the first attempt gets 0 and fails, and
        // later ones succeed.
        CheckerInstaller.Levels.On(nameof(ILevelService.SaveLevelAsync), _ =>
            Task.FromResult(saved++ == 0 ? new LevelResult { ErrorMessage = "offline" } : new LevelResult { IsSuccess = true, Level = new Level() }));
        Save(new Level { Id = -3 });
        Open(PageId.Feed);

        _main.Find<PopupManager>()!.CloseAllPopups();
        _app.StepUntil(() => saved == 1);
        // The new video takes over the temporary file while the first one is still no draft, so
        // the files must not be deleted yet.
        Save(new Level { Id = -4 });
        Assert.False(videos.TryDeleteFiles());

        // Changing the page leads to the second attempt. Once that has succeeded, the first video
        // no longer holds the files back.
        Open(PageId.Inbox);
        _app.StepUntil(() => saved == 2);
        Assert.True(videos.TryDeleteFiles());
    }

    [Fact]
    public void What_a_logout_has_kept_from_being_saved_does_not_become_a_draft_of_the_next_user()
    {
        var (attempts, answer, user) = (0, new TaskCompletionSource<LevelResult>(), new UserProfile());
        typeof(UserProfile).GetProperty(nameof(UserProfile.GroupId))!.SetValue(user, 9);
        // The lambda reads the variable at each call, so assigning another profile to user later
        // changes who is logged in.
        Server.OnGet(nameof(IRavura.Profile), () => user);
        CheckerInstaller.Levels.On(nameof(ILevelService.SaveLevelAsync), _ =>
        {
            attempts++;
            // The shared task stays open, which keeps the attempt under way until the user has
            // changed.
            return answer.Task;
        });
        Save(new Level { Id = -3, GroupId = 9 });
        Open(PageId.Feed);
        _main.Find<PopupManager>()!.CloseAllPopups();
        _app.StepUntil(() => attempts == 1);

        // The new profile is in place before the cancelled answer arrives. From then on the level
        // of group 9 belongs to somebody else, and neither page may cause a second attempt.
        user = new UserProfile();
        answer.SetResult(new LevelResult { IsCancelled = true });
        _app.Step();
        Open(PageId.Inbox);
        Open(PageId.Feed);

        Assert.Equal(1, attempts);
    }

    [Fact]
    public void What_could_not_be_saved_is_offered_again_at_the_next_start()
    {
        CheckerInstaller.Levels.On(nameof(ILevelService.SaveLevelAsync), _ => Task.FromResult(new LevelResult { ErrorMessage = "offline" }));
        Save(new Level { Id = -3 });
        Open(PageId.Feed);
        _main.Find<PopupManager>()!.CloseAllPopups();

        // The attempt that followed the closed question has failed, so the level must still be
        // found.
        Assert.Equal(-3, _main.Container!.Resolve<UnfinishedVideos>().Find()?.Id);
    }

    [Fact]
    public void What_was_set_aside_and_is_safe_now_is_not_offered_again()
    {
        var videos = _main.Container!.Resolve<UnfinishedVideos>();
        var safe = new Level { Id = -3 };
        videos.SetAside(safe);
        videos.SetAside(new Level { Id = -4 });

        // Only the given level goes; -4 stays on offer until Forget removes it too.
        videos.ForgetSetAside(safe);

        Assert.Equal(-4, videos.Find()?.Id);
        videos.Forget();
        Assert.Null(videos.Find());
    }

    [Fact]
    public void What_was_set_aside_is_offered_until_it_is_forgotten()
    {
        _main.Container!.Resolve<UnfinishedVideos>().SetAside(new Level { Id = -3 });
        // A second instance over the same folder plays the next start: what it finds can only have
        // been read from disk.
        var nextRun = new UnfinishedVideos(_files, _main.Container!.Resolve<IRavura>(), Messages);
        Assert.Equal(-3, nextRun.Find()?.Id);

        nextRun.Forget();

        Assert.Null(nextRun.Find());
    }

    /// <summary>It may have become a draft before the program ended, without an answer.</summary>
    [Fact]
    public void A_video_goes_on_as_the_same_draft_after_each_start()
    {
        Save(new Level { Id = -3 }); // as former versions of the program did
        // The level was saved without a draft key, and Find supplies one. It must stay the same
        // through another instance and through SetAside, or one video could end up as two drafts.
        var key = Videos.Find()!.DraftKey;
        var nextRun = new UnfinishedVideos(_files, _main.Container!.Resolve<IRavura>(), Messages);
        nextRun.SetAside(nextRun.Find()!);

        Assert.NotNull(key);
        Assert.Equal(key, Videos.Find()!.DraftKey);
    }

    [Fact]
    public void What_could_not_be_offered_in_time_is_kept_beside_the_next_video()
    {
        var popups = _main.Find<PopupManager>()!;
        // This popup stays open throughout, so the question about -3 is never put before -4
        // replaces it.
        popups.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SeasonPopup });
        Save(new Level { Id = -3 });
        Open(PageId.Feed);

        Save(new Level { Id = -4 });
        // Forget drops the newest video, -4. That -3 turns up afterwards shows it was set aside
        // and not overwritten.
        Videos.Forget();

        Assert.Null(Dialog);
        Assert.Equal(-3, Videos.Find()?.Id);
    }

    [Fact]
    public void Somebody_else_s_video_is_not_offered()
    {
        // The level belongs to group 9, and nobody with that group is logged in.
        Save(new Level { Id = -3, GroupId = 9 });

        Open(PageId.Feed);

        Assert.Null(Dialog);
    }

    /// <summary>
    /// The arrived message is recognised in three ways: by the user's own video list (null), in an
    /// ordinary chat (2) or in the crew's chat.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData(2L)]
    [InlineData(CREW_CHAT)]
    public void A_message_that_has_arrived_before_the_program_ended_is_not_offered(long? chat)
    {
        // Video 9 was made from level 5. Chats name the video and the kept message names the
        // level, so GetVideoAsync is needed to connect them.
        var (server, video, read) = (_main.Container!.Resolve<IRavura>(), new Video { Id = 9, LevelId = 5 }, new List<long>());
        ((StandIn<IRavura>)(object)server)
            .On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>(chat is null ? [video] : [])))
            .On(nameof(IRavura.GetMyChats), _ => Task.FromResult(
                ArrayResult<ChatShortInfo>.Success([new() { Id = 2 }, new() { Id = 3, NewMessagesCount = 1 }])))
            .On(nameof(IRavura.GetMyCrewChat), _ => Task.FromResult(Result<ChatShortInfo>.Success(new() { Id = CREW_CHAT })))
            .On(nameof(IRavura.GetChatMessages), args =>
            {
                // Notes which chats are fetched. Chat 3 has an unread message and must stay out of
                // this list.
                read.Add((long)args[0]!);
                return Task.FromResult(ArrayResult<ChatMessage>.Success(
                    [new() { Group = new() { Id = server.Profile?.GroupId ?? 0 }, VideoId = (long)args[0]! == chat ? 9 : null }]));
            })
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(video)));
        // Written through an instance of its own, as by an earlier run; the container's instance
        // has to find it on disk.
        new UnsentVideoMessages(_files, server).Keep(new Level { Id = 5 }, 5);

        Open(PageId.Feed);
        // The lookup takes several server calls, so the test waits until the message is recognised
        // as sent and dropped.
        _app.StepUntil(() => !Messages.Holds(5));

        Assert.Null(Dialog);
        Assert.DoesNotContain(3, read); // its new message would count as read
    }

    [Fact]
    public void What_is_unfinished_or_on_its_way_at_a_logout_waits_for_its_maker()
    {
        var videos = _main.Container!.Resolve<UnfinishedVideos>();
        LogIn(9);
        videos.Keep(new Level { Id = -3 });
        Messages.Keep(new Level { Id = 5 }, 5);
        Messages.Keep(new Level { Id = -4 }, -4); // has not left this device
        // Uses up the local id -1, so that -2 further down proves the counter was not reset.
        LocalStorageManager.GetNextLocalId("Level");
        // Messages kept in this run count as being on their way and are not offered; after the
        // logout they are.
        Assert.Null(Messages.Find());

        LogOut();
        // Group 9 has left already, so this late call must not delete the message that now waits
        // for its return.
        Messages.Forget(5); // what was being sent is given up only now

        LogIn(8);
        Assert.Null(Messages.Find());
        videos.Keep(new Level { Id = -6 }); // before anybody has looked for an earlier one
        Assert.Equal(-6, videos.Find()?.Id);
        // Group 8 is logged in, but the files may belong to what group 9 has left.
        Assert.False(videos.TryDeleteFiles());
        LogOut();

        LogIn(9);
        // The message with id 5 comes first although its sending was given up; -4 follows once 5
        // is forgotten.
        Assert.Equal((-3, 5), (videos.Find()?.Id, Messages.Find()?.Id));
        Assert.Equal(-2, LocalStorageManager.GetNextLocalId("Level")); // their files are there, too
        Messages.Forget(5);
        Assert.Equal(-4, Messages.Find()?.Id);
    }

    /// <summary>The program may end, or the disk be full, at any line.</summary>
    [Fact]
    public void A_message_lies_on_this_device_also_while_a_later_state_of_it_is_written()
    {
        var (wasGone, user) = (false, new UserProfile());
        Messages.Keep(new Level { Id = -4 }, -4);
        // Keep asks for the profile while it works, which lets the test look at the disk in the
        // middle of it. The |= remembers even a single moment without the file.
        Server.OnGet(nameof(IRavura.Profile), () =>
        {
            wasGone |= !_files.FileExists("Save/UnsentMessages.txt");
            return user;
        });

        // Keeps the same message a second time, now with its file already there, so replacing it
        // is what gets observed.
        Messages.Keep(new Level { Id = -4 }, -4);

        Assert.False(wasGone);
    }

    [Fact]
    public void What_was_left_by_somebody_whose_login_was_ended_elsewhere_waits_for_him()
    {
        var videos = _main.Container!.Resolve<UnfinishedVideos>();
        LogIn(9);
        videos.Keep(new Level { Id = -3 });

        // There is no LogOut in between, so nothing was handed over beforehand: Find itself must
        // see that the video on disk is not this user's and put it away for its maker.
        LogIn(8);
        Assert.Null(videos.Find());
        videos.Keep(new Level { Id = -4 });

        LogIn(9);
        Assert.Equal(-3, videos.Find()?.Id);
        LogIn(8);
        Assert.Equal(-4, videos.Find()?.Id);
    }

    [Fact]
    public void Somebody_else_s_video_is_not_lost_when_it_cannot_be_set_aside()
    {
        var videos = _main.Container!.Resolve<UnfinishedVideos>();
        LogIn(9);
        videos.Keep(new Level { Id = -3 });
        // A folder with the file's name makes writing that file fail.
        var obstacle = Directory.CreateDirectory(Path.Combine(World.Current.Settings.DataFolder, "Save/VideosSetAside.txt"));

        LogIn(8);
        // Find would have to set the video of group 9 aside and cannot. It throws instead of
        // giving the video up, so group 9 finds it again below.
        Assert.ThrowsAny<SystemException>(videos.Find);
        obstacle.Delete();

        LogIn(9);
        Assert.Equal(-3, videos.Find()?.Id);
    }

    /// <summary>
    /// Level -4 exists on this device alone. Level 5 is on the server, but its photo -1 is not, so
    /// in both cases local files are still needed.
    /// </summary>
    [Theory]
    [InlineData(-4, null)]
    [InlineData(5, -1L)]
    public void Files_stay_while_a_message_that_was_not_shared_needs_them(long id, long? photo)
    {
        var videos = _main.Container!.Resolve<UnfinishedVideos>();
        var place = new SetLocationController { Photo = photo is { } photoId ? new PhotoFullInfo { Id = photoId } : null };
        Messages.Keep(new Level { Id = id, Event = [new Event { SetLocationController = [place] }] }, id);
        Assert.False(videos.TryDeleteFiles());

        Messages.Forget(id);

        Assert.True(videos.TryDeleteFiles());
    }

    [Fact]
    public void Only_the_files_of_what_waits_stay()
    {
        var videos = _main.Container!.Resolve<UnfinishedVideos>();
        // All three files lie in the same event folder, so deleting cannot go by folder: the first
        // two are referred to by the waiting work, the third by nothing.
        var (ofVideo, ofMessage, unneeded) = (MakeFile("thumbnail.png"), MakeFile("photo.png"), MakeFile("face.txt"));
        LogIn(9);
        LocalStorageManager.GetNextLocalId("Level");
        videos.Keep(LevelWith(-3, new Event { Files = [new(ofVideo, FileType.Thumbnail, FileExtension.Png)] }));
        var photo = new PhotoFullInfo { Id = -1, Files = [new(ofMessage, FileType.MainFile, FileExtension.Png)] };
        Messages.Keep(LevelWith(-4, new Event { SetLocationController = [new() { Photo = photo }] }), -4);
        LogOut();

        LogIn(8);
        // False means that something had to stay; the unneeded file is deleted all the same.
        Assert.False(videos.TryDeleteFiles());

        Assert.Equal((true, true, false), (File.Exists(ofVideo), File.Exists(ofMessage), File.Exists(unneeded)));
        // The id -1 was taken above, and the counter goes on because files under local ids remain.
        Assert.Equal(-2, LocalStorageManager.GetNextLocalId("Level"));

        static Level LevelWith(long id, Event take) => new() { Id = id, Event = [take] };

        static string MakeFile(string name)
        {
            var folder = LocalStorageManager.GetEventPath(-3, -1);
            Directory.CreateDirectory(folder);
            File.WriteAllText($"{folder}/{name}", "");
            return $"{folder}/{name}";
        }
    }

    [Fact]
    public void Going_on_takes_the_server_s_level_along()
    {
        Save(new Level { Id = 7 });
        Open(PageId.HomePage);

        Press("_yesButton");

        Assert.Equal([(7, 7)], CheckerInstaller.Edited);
    }

    [Fact]
    public void Who_comes_back_before_the_editor_has_opened_is_asked_again()
    {
        Save(new Level { Id = -3 });
        Open(PageId.Feed);
        Press("_yesButton");
        Open(PageId.Inbox);

        Open(PageId.Feed);

        Assert.NotNull(Dialog);
    }

    [Fact]
    public void What_no_editor_has_opened_with_is_kept_beside_the_next_video()
    {
        Save(new Level { Id = -3 });
        Open(PageId.Feed);
        Press("_yesButton");
        Save(new Level { Id = -4 }); // some editors keep theirs before their page is displayed

        // Leaving the page is the point at which -3, accepted but never opened, must have been put
        // in safety although -4 now fills the temporary file.
        Open(PageId.Inbox);

        Assert.Equal(-4, Videos.Find()?.Id);
        Videos.Forget();
        Assert.Equal(-3, Videos.Find()?.Id);
    }

    [Fact]
    public void Declining_leaves_nothing_of_the_video()
    {
        Save(new Level { Id = -3 });
        // Uses up -1. Getting -1 once more at the end shows that declining also resets the
        // counter.
        LocalStorageManager.GetNextLocalId("Level");
        Open(PageId.HomePage);

        Press("_noButton");

        Assert.False(_files.FileExists(Constants.FileDefaultPaths.LEVEL_TEMP_PATH));
        Assert.Equal(-1, LocalStorageManager.GetNextLocalId("Level"));
    }

    /// <summary>
    /// Exchanges only the profile the server reports and tidies up nothing of the previous user.
    /// GroupId is set through reflection, and 0 stands for nobody.
    /// </summary>
    private void LogIn(long groupId)
    {
        var user = new UserProfile();
        typeof(UserProfile).GetProperty(nameof(UserProfile.GroupId))!.SetValue(user, groupId);
        Server.OnGet(nameof(IRavura.Profile), () => user);
    }

    /// <summary>
    /// The profile is emptied first, so LeaveToMaker and ClearUserData have to manage without the
    /// user who has just left.
    /// </summary>
    private void LogOut()
    {
        LogIn(0);
        _main.Container!.Resolve<UnfinishedVideos>().LeaveToMaker();
        Messages.ClearUserData();
    }

    private void Save(Level level) => _files.SaveDataLocally(level, Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

    /// <summary>
    /// Waits until the page is current and then adds one frame, in which the checker can react
    /// before the test looks.
    /// </summary>
    private void Open(PageId page)
    {
        var pages = _main.Find<PageManager>()!;
        pages.MoveNext(new SampleArgs(page));
        _app.StepUntil(() => pages.IsCurrentPage(page));
        _app.Step();
    }

    /// <summary>
    /// Needs an open dialog. Any name but "_yesButton" presses the second button, as the order in
    /// the template decides.
    /// </summary>
    private void Press(string button)
    {
        var buttons = Dialog!.GetComponentsInChildren<Engine.UI.Button>();
        buttons[button == "_yesButton" ? 0 : 1].OnClick.Invoke();
        _app.Step();
    }
}

public sealed class CheckerInstaller : Installer
{
    [ThreadStatic] private static StandIn<ILevelService>? t_levels;
    [ThreadStatic] private static List<(long Local, long? Server)>? t_edited;

    public static StandIn<ILevelService> Levels => t_levels!;

    public static List<(long Local, long? Server)> Edited => t_edited!;

    public static void Reset()
    {
        // By default each requested level exists on the server under the id asked for; tests add
        // their own answer for SaveLevelAsync.
        t_levels = StandIn<ILevelService>.Create()
            .On(nameof(ILevelService.GetLevelAsync), arguments => Task.FromResult(new LevelResult { IsSuccess = true, Level = new Level { Id = (long)arguments[0]! } }));
        t_edited = [];
    }

    public override void InstallBindings()
    {
        // Fetched once, so the handler below keeps writing to this list whatever thread calls it.
        var edited = Edited;
        Container.BindInstance(Levels.Object);
        Container.BindInstance(StandIn<IScenarioManager>.Create().On(nameof(IScenarioManager.ExecuteLocalSavedLevelEditing), arguments =>
        {
            // The server's level may be missing, in which case the second half of the pair is
            // null.
            edited.Add((((Level)arguments[0]!).Id, (arguments[1] as Level)?.Id));
            return null;
        }).Object);
        Container.BindInstance(new SnackBarHelper(new SnackBarManager()));
        // Only the container is supplied, so these tests must not reach anything that uses the
        // other three arguments.
        Container.BindInstance(new UserAccountManager(null!, null!, null!, Container));
        Container.Bind<TempFileManager>();
        Container.Bind<UnfinishedVideos>();
        Container.Bind<UnsentVideoMessages>();
        Container.Bind<LevelSaver>();
        Container.Bind<DraftChoices>();
        Container.BindInstance(StandIn<IDefaultThumbnailService>.Create()
            .On(nameof(IDefaultThumbnailService.FillMissedEventThumbnailsByDefault), _ => null).Object);
        Container.BindInstance(StandIn<IMetadataProvider>.Create().Object);
        // These two come from the loaded scene, so the Main document has to contain them.
        Container.Bind<PageManager>().FromScene();
        Container.Bind<PopupManager>().FromScene();
    }
}
