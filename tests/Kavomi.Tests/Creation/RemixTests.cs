using Common.RavuraAdapter;
using Kavomi.Tests.UI;
using Models;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.LevelEditor;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Creation;

public sealed class RemixTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Theory]
    [InlineData("connection refused", null, "That didn't work. Check your connection, then try again.")]
    [InlineData("gone", 404, "Video was deleted or set to private. Can't remix")]
    public void Who_cannot_remix_learns_why_and_can_try_again(string error, int? status, string message)
    {
        // Set by the callback given to Setup, which has to run after a failure too, or the button
        // would stay dead.
        var canTapAgain = false;
        // The status comes from this request only, since the level's answer carries just a text.
        // Status 404 leads to the notice that the video is gone, while no status at all leads to
        // the advice to check the connection.
        _bench.Backend.On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(error, status)));
        var levels = StandIn<ILevelService>.Create()
            .On(nameof(ILevelService.GetLevelAsync), _ => Task.FromResult(new LevelResult { ErrorMessage = error }));
        var setup = Create(levels, StandIn<IScenarioManager>.Create(), Task.FromResult<EditorsSettings?>(null));

        setup.Setup(new Video { Id = 1, LevelId = 2 }, () => canTapAgain = true);

        _bench.StepUntil(() => canTapAgain);
        // Looks through the labels of all scenes, so the test does not depend on where the notice
        // appears. The text must match in full.
        _bench.StepUntil(() => World.Current.Scenes.All.SelectMany(scene => scene.Roots)
            .SelectMany(root => root.GetComponentsInChildren<Label>()).Any(label => label.Text == message));
    }

    [Fact]
    public void Nobody_turns_to_another_video_while_the_remix_still_waits_for_what_it_needs()
    {
        // The editor settings are the one thing held back; level and universe are there at once.
        var (settings, popups, hasBegun) = (new TaskCompletionSource<EditorsSettings?>(), _bench.Services.Resolve<PopupManager>(), false);
        var levels = StandIn<ILevelService>.Create()
            .On(nameof(ILevelService.GetLevelAsync), _ => Task.FromResult(new LevelResult { IsSuccess = true, Level = new Level() }));
        var scenarios = StandIn<IScenarioManager>.Create().On(nameof(IScenarioManager.ExecuteLevelRemixing), _ =>
        {
            hasBegun = true;
            return null;
        });

        Create(levels, scenarios, settings.Task).Setup(new Video { Id = 1, LevelId = 2 });
        // Gives the setup time to get as far as it can without the settings. By then the loading
        // popup must cover the feed, and the scenario must not have begun.
        _bench.Step(5);
        Assert.Equal((true, false), (popups.IsPopupOpen(PopupType.Loading), hasBegun));

        settings.SetResult(new EditorsSettings());
        _bench.StepUntil(() => hasBegun);
    }

    [Fact]
    public void A_character_that_was_locked_since_it_was_listed_leaves_its_slot_and_is_no_longer_offered()
    {
        var friend = new CharacterInfo { Id = 5, Access = CharacterAccess.ForFriends, Files = [] };
        // The other two lists are empty, which leaves the friend as the only character on offer.
        _bench.Backend.OnGet(nameof(IRavura.Environment), () => QMEnvironment.Develop)
            .On(nameof(IRavura.GetMyCharacters), _ => List()).On(nameof(IRavura.GetStarCharacters), _ => List())
            .On(nameof(IRavura.GetFriendsMainCharacters), _ => List(friend));
        var popup = new CharacterSelectionPopupConfiguration([1], null, null, "", null, universeId: 1, _ => { }, null);
        _bench.Services.Resolve<PopupManager>().ShowPopup(popup);
        var slots = World.Current.Scenes.FindComponent<CharacterSelectionPopup>()!.SelectedCharacterManager;
        // Built apart from the popup's own list, around the same character, so the refusal has to
        // show on a row that the popup did not make.
        var row = new CharacterButtonModel(friend, CharacterCollectionType.Friends, HasHeader: false);
        slots.TryToggle(friend);
        // One character completes the selection, so there is a single slot, and emptying it must
        // make the selection incomplete again.
        Assert.True(slots.IsComplete && !row.IsRefused);

        // Has two effects that are checked together: the slot is freed, and the character's row
        // counts as refused, so that the same one is not simply picked again.
        popup.Refuse(friend);

        Assert.True(!slots.IsComplete && row.IsRefused);

        static Task<ArrayResult<CharacterInfo>> List(params CharacterInfo[] characters) =>
            Task.FromResult(ArrayResult<CharacterInfo>.Success(characters));
    }

    /// <summary>
    /// Takes what the tests vary and supplies the rest. The settings come as a task, so that a
    /// caller can finish it later.
    /// </summary>
    private RemixLevelSetup Create(StandIn<ILevelService> levels, StandIn<IScenarioManager> scenarios, Task<EditorsSettings?> settings)
    {
        // Calls back at once with an empty universe, so the setup never has to wait for a choice.
        var universes = StandIn<IUniverseManager>.Create().On(nameof(IUniverseManager.SelectUniverse), args =>
        {
            ((Action<Universe>)args[0]!)(new Universe());
            return null;
        });
        return new RemixLevelSetup(
            _bench.Services.Resolve<PopupManager>(), _bench.Backend.Object, _bench.Services.Resolve<SnackBarHelper>(), levels.Object,
            scenarios.Object, _bench.Services.Resolve<LoadingOverlayLocalization>(), universes.Object,
            StandIn<IEditorSettingsProvider>.Create().On(nameof(IEditorSettingsProvider.GetRemixEditorSettings), _ => settings).Object);
    }
}
