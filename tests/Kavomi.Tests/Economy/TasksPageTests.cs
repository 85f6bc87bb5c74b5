/*
 * Drives the tasks page and the joining of a challenge through a whole opened program whose server
 * calls are answered by handlers set up in each test. A test opens a page or calls the scenario
 * manager, then waits for a text or a component state, since the answers reach the page
 * asynchronously. The handlers are closures over local counters and flags, so a test changes what
 * the server says by changing a local. The two battle tests share OpenBattle, which puts the user
 * into battle 1 and leaves the answer about the user's own videos to the caller.
 */
using Common;
using Modules.FeaturesOpening;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks;

namespace Kavomi.Tests.Economy;

public class TasksPageTests
{
    [Fact]
    public async Task Who_has_published_enough_hears_that_the_editor_is_open()
    {
        // The handler of GetCurrentUserInfo reads this local on each call, so setting it to true
        // later changes the next profile answer without a new backend.
        var isOpen = false;
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetTasksAsync), _ => Task.FromResult(ArrayResult<TaskInfo>.Success([])))
            .On(nameof(IRavura.GetJoinedVotingTasksCount), _ => Task.FromResult(CountResult.Success(0)))
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.FetchImageAsync), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(
                new MyProfile { FeatureSettings = new FeatureSettings { AllowCreatingNewLevel = isOpen } }))));
        await program.Get<IAppFeaturesManager>().Initialize();
        program.Open(new TasksPageArgs());
        Assert.False(program.Shows("The editor is yours!"));

        // The tasks page is left before the right to create levels is granted and opened again
        // afterwards. The refresh has to be awaited in between, because the user data read at the
        // start still says that the editor is closed.
        program.Open(new VerificationCodeArgs());
        isOpen = true;
        await program.Get<LocalUserDataHolder>().RefreshUserInfoAsync();
        program.Open(new TasksPageArgs());
        program.WaitForText("The editor is yours!");
    }

    [Fact]
    public void A_battle_shows_what_the_user_has_sent_in_as_soon_as_that_can_be_had()
    {
        // Counts the reads: the first gets an error and later ones get both entries, so entry 30
        // can only appear if the page asks again after the failure.
        var requests = 0;
        Video[] own = [MakeEntry(31, task: 2), MakeEntry(30, task: 1)];
        using var program = OpenBattle(() =>
            requests++ == 0 ? new EntitiesResult<Video>("no connection") : new EntitiesResult<Video>(own));

        var list = World.Current.Scenes.FindComponent<TasksPage>()!;
        // Entry 30 is the one with task 1, the id of the opened battle. Entry 31 belongs to task
        // 2, so its appearance would prove nothing.
        program.WaitUntil(() => list.GetComponentsInChildren<VideoListItem>().Any(item => item.ContextData?.Video?.Id == 30));
    }

    [Fact]
    public void The_search_for_an_entry_that_is_gone_ends_though_the_server_begins_its_list_anew()
    {
        // Bounds the test itself. Reads 1 to 19 return the same nine entries of task 2, none of
        // which fits battle 1, and read 20 returns an empty list. A search that stops only at an
        // empty list thus ends too, but with 20 requests, which the range of 1 to 19 rejects.
        const int ENOUGH = 20;
        var requests = 0;
        Video[] others = [.. Enumerable.Range(1, 9).Select(id => MakeEntry(id, task: 2))];
        using var program = OpenBattle(() => new EntitiesResult<Video>(++requests < ENOUGH ? others : []));

        Assert.InRange(requests, 1, ENOUGH - 1);
    }

    [Theory]
    [InlineData(TaskType.Daily)]
    [InlineData(TaskType.Voting)]
    public void What_has_ended_while_one_looked_at_it_can_not_be_joined(TaskType type)
    {
        using var program = new OpenedProgram();
        var (scenarios, hasFailed) = (program.Get<IScenarioManager>(), false);
        scenarios.StartFailed += () => hasFailed = true;
        // The deadline is one second in the past, so it has already passed when the scenario
        // starts, whatever the speed of the test.
        var task = new TaskFullInfo { TaskType = type, Deadline = DateTime.UtcNow.AddSeconds(-1) };

        if (type == TaskType.Voting) scenarios.ExecuteVotingFeed(new Universe(), task);
        else scenarios.ExecuteTask(new Universe(), task);

        program.WaitForText("Sorry, deadline for this challenge has passed");
        Assert.True(hasFailed);
    }

    [Fact]
    public void Joining_shows_that_it_works_until_something_comes_of_it()
    {
        // Holds back the answer about the editor settings, so that the join stays under way until
        // the test completes it.
        var settings = new TaskCompletionSource<Result<EditorsSettings>>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetSettingForTask), _ => settings.Task));
        program.LoadCatalogue(
            new MetadataStartPack { Universes = [new() { Races = [new() { Settings = new() { CanUseCharacters = true } }] }] });
        program.Open(new TaskDetailsPageArgs(new TaskFullInfo
        {
            Name = "Space picnic", TaskType = TaskType.Voting, SoftCurrencyPayout = 50, Deadline = DateTime.UtcNow.AddDays(1),
        }));

        program.Tap("Join the challenge");
        program.Rest(1);
        // The button is kept in a local because the same instance is checked twice: its wheel must
        // turn while the settings are awaited and stop once an answer is there.
        var button = program.Pages.CurrentPage!.GetComponentInChildren<ProgressButton>()!;
        Assert.True(button.Wheel.IsActive);

        // An error is an answer too: the wheel must stop even though no editor can be opened with
        // it.
        settings.SetResult(Result<EditorsSettings>.Error("no answer"));
        program.WaitUntil(() => !button.Wheel.IsActive);
    }

    /// <summary>The user is in the battle with the id 1.</summary>
    private static OpenedProgram OpenBattle(Func<EntitiesResult<Video>> readOwnVideos)
    {
        var battle = new TaskInfo { Id = 1, Name = "Space picnic" };
        // The delegate readOwnVideos runs anew for each list request, which lets the callers count
        // requests and vary the answers. The caller has to dispose the returned program.
        var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetJoinedVotingTasks), _ => Task.FromResult(ArrayResult<TaskInfo>.Success([battle])))
            .On(nameof(IRavura.GetJoinedVotingTasksCount), _ => Task.FromResult(CountResult.Success(1)))
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetUserTasksVideoListAsync), _ => Task.FromResult(readOwnVideos())));
        program.Open(new TasksPageArgs(tabIndex: Constants.TasksPageTabs.IN_VOTING));
        // Waiting for the name makes sure that the joined battle has arrived and is shown before a
        // test looks for its entries.
        program.WaitForText(battle.Name);
        return program;
    }

    private static Video MakeEntry(long id, long task) => new() { Id = id, Key = $"{id}", TaskId = task, ThumbnailUrl = "" };
}
