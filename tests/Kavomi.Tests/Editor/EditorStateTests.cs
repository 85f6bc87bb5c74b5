using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;
using static UIManaging.Pages.LevelEditor.LevelEditorState;

namespace Kavomi.Tests.Editor;

public class EditorStateTests
{
    private readonly StandIn<ILevelManager> _levels = StandIn<ILevelManager>.Create();
    private readonly StandIn<IOutfitFeatureControl> _outfits = StandIn<IOutfitFeatureControl>.Create();
    private readonly LevelEditorPageModel _model;

    public EditorStateTests()
    {
        _model = new LevelEditorPageModel(_levels.Object, _outfits.Object, StandIn<ITemplateProvider>.Create().Object);
        _model.ChangeState(Default);
    }

    [Fact]
    public void Closing_a_cart_and_the_panel_under_it_brings_the_controls_back()
    {
        _model.OpenPanel("selector", PurchasableAssetSelection);
        // The cart lies over the panel, so closing it has to lead to the panel's state and not
        // straight to Default.
        _model.OnShoppingCartOpened();

        _model.OnShoppingCartClosed();
        Assert.Equal(PurchasableAssetSelection, _model.EditorState);
        _model.ClosePanel("selector");
        // The cart reports its closing a second time, after the panel is gone. This must not bring
        // back the state of the closed panel.
        _model.OnShoppingCartClosed();

        Assert.Equal(Default, _model.EditorState);
    }

    [Fact]
    public void Who_throws_new_takes_away_while_the_video_is_being_saved_goes_on_with_the_same_draft()
    {
        using var program = new OpenedProgram();
        program.WaitForPage(PageId.OnBoardingPage);
        // The edited level has two events and the draft's key and time, while the earlier level
        // has one event and neither of them. The check at the end thus shows whether the draft's
        // identity was carried over.
        var level = new Level { DraftKey = "key", ModifiedTime = DateTime.UnixEpoch, Event = [new Event(), new Event()] };
        var earlier = new Level { Event = [new Event()] };
        // Setting the level and saving it do nothing here. The save never reports back, which
        // leaves it under way while the user discards the takes.
        _levels.OnGet(nameof(ILevelEditor.CurrentLevel), () => level)
            .On("set_CurrentLevel", _ => null)
            .On(nameof(ILevelEditor.SaveLevel), _ => null);
        _model.OriginalEditorLevel = earlier;
        _model.OpeningPageArgs = new LevelEditorArgs { LevelData = earlier, CancelLoadingAction = () => { } };
        var saver = new EditedLevelSaver(_levels.Object);
        // The save is begun and then no longer waited for, as when the user returns to the editor
        // before it is done. Assert.Fail as the failure callback turns a reported error into a
        // failed test.
        saver.Save(_model.OpeningPageArgs.History, _ => { }, Assert.Fail);
        saver.StopWaiting();

        // Not awaited, because the handler goes on only after the popup has been answered below.
        new DiscardingAllRecordMenuButtonClickHandler(_model, _levels.Object, program.Get<PopupManagerHelper>()).HandleClickAsync();
        program.WaitForText("Delete your new clips?");
        program.Rest(1);
        program.Tap("Delete");
        // The call that sets the level marks the point at which the earlier level has taken the
        // place of the edited one.
        program.WaitUntil(() => _levels.Calls.Contains("set_CurrentLevel"));

        Assert.Equal(("key", DateTime.UnixEpoch), (earlier.DraftKey, earlier.ModifiedTime));
    }

    /// <summary>On the way to publishing the draft may have got what is given up with them.</summary>
    [Fact]
    public void Who_leaves_after_deleting_all_clips_of_a_draft_gives_up_his_changes()
    {
        using var program = new OpenedProgram();
        program.WaitForPage(PageId.OnBoardingPage);
        var (popups, exit) = (program.Get<PopupManagerHelper>(), (LevelEditorExitArgs?)null);
        // An empty level stands for a draft whose clips have all been deleted.
        _levels.OnGet(nameof(ILevelEditor.IsLevelEmpty), () => true);
        _model.ExitRequested += args => exit = args;

        new StartOverMenuExitButtonClickHandler(
            _model, _levels.Object, new(_levels.Object), program.Get<PopupManager>(), popups, program.Get<SnackBarHelper>()).HandleClickAsync();
        program.WaitForText("Leave");
        program.Rest(1);
        program.Tap("Leave");

        program.WaitUntil(() => exit is not null);
        // The exit has to say that changes are lost, so that whoever handles it doesn't treat the
        // draft as kept.
        Assert.True(exit!.Value.LosesChanges);
    }

    [Fact]
    public void A_panel_that_closes_under_another_hands_its_way_back_up()
    {
        // Outfits would return to Default and wardrobe to AssetSelection. When outfits closes
        // first, wardrobe must take over Default, or its own closing would lead to the state of a
        // panel that is no longer open.
        _model.OpenPanel("outfits", AssetSelection);
        _model.OpenPanel("wardrobe", PurchasableAssetSelection);

        _model.ClosePanel("outfits");
        Assert.Equal(PurchasableAssetSelection, _model.EditorState);
        _model.ClosePanel("wardrobe");

        Assert.Equal(Default, _model.EditorState);
    }

    [Fact]
    public void A_panel_opened_while_the_next_step_fades_in_stays_open_and_returns_to_that_step()
    {
        _model.OpenPanel("wardrobe", Wardrobe);
        // The step changes beneath the open panel: the visible state remains Wardrobe, and only
        // the state to return to becomes Dressing instead of Default.
        _model.ChangeStep(Dressing);

        Assert.Equal((Wardrobe, Dressing), (_model.EditorState, _model.GetStateUnder("wardrobe")));
        _model.ClosePanel("wardrobe");
        Assert.Equal(Dressing, _model.EditorState);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_begins_with_a_sound_need_not_choose_one_to_have_it_ticked_off(bool isLate)
    {
        var ev = new Event();
        // Receives the tracker's handler for SongChanged when it subscribes, so that the test can
        // raise the event itself.
        Action? songChanged = null;
        _levels.OnGet(nameof(ILevelEditor.TargetEvent), () => ev)
            .OnAdd(nameof(ILevelEditor.AssetLoaded), _ => null)
            .OnAdd(nameof(ILevelEditor.SongChanged), arguments => songChanged = (Action)arguments[0]!);
        var sound = new SelectAssetProgressStep(AssetSelectionProgressStepType.Sound, isCompleted: false);
        var tracker = new TemplateSetupProgressTracker(_model, _levels.Object, new MusicSelectionPageModel(), [sound]);
        _model.ResetState();

        // The sound is there either before the tracker starts, where no event will tell of it, or
        // it is reported afterwards. The step has to be completed both ways.
        if (!isLate) ev.SetMusicController(new MusicController { SongId = 13 });
        tracker.Initialize();
        // Relies on Initialize having subscribed, since the handler would still be null otherwise.
        if (isLate) songChanged!();

        Assert.True(sound.IsCompleted);
    }

    [Fact]
    public void A_new_outfit_is_asked_for_once_and_not_while_assets_load()
    {
        var (isLoading, requests) = (true, 0);
        _outfits.OnGet(nameof(IOutfitFeatureControl.CreationOutfitAllowed), () => true)
            .On(nameof(IOutfitFeatureControl.CanChangeOutfitForTargetCharacter), _ => true);
        _levels.OnGet(nameof(ILevelManager.IsChangingOutfit), () => false).On(nameof(ILevelManager.IsLoadingAssets), _ => isLoading);
        _levels.On(nameof(ILevelManager.WarmupUmaBundlesForWardrobesModification), _ => null);
        _model.CreateNewOutfitRequested += (_, _) => requests++;

        // A click during loading is dropped and not remembered: it causes no request later, and it
        // must not block the next click either.
        _model.OnCreateNewOutfitClicked(1, 2);
        Assert.Equal(0, requests);
        isLoading = false;
        _model.OnCreateNewOutfitClicked(1, 2);
        // The first accepted click locks further ones until EnableOutfitChange, so two clicks make
        // one request.
        _model.OnCreateNewOutfitClicked(1, 2);
        Assert.Equal(1, requests);
        _model.EnableOutfitChange();
        _model.OnCreateNewOutfitClicked(1, 2);

        Assert.Equal(2, requests);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_draft_is_worth_saving_again_when_it_came_with_changes_from_a_crash(bool isRecovered)
    {
        // The level manager reports no modification in both cases, so a true can only come from
        // the way the draft was opened.
        _levels.OnGet(nameof(ILevelManager.IsLevelEmpty), () => false)
            .OnGet(nameof(ILevelManager.CurrentLevel), () => new Level { Id = 7 })
            .On(nameof(ILevelManager.IsLevelModified), _ => Task.FromResult(false));
        _model.OpeningPageArgs = new LevelEditorArgs { CancelLoadingAction = () => { } };
        // Opening the level in the history marks it as the known starting point. The recovered
        // draft skips this and therefore counts as changed.
        if (!isRecovered) await _model.OpeningPageArgs.History.Open(new Level { Id = 7 });

        Assert.Equal(isRecovered, await _model.HasUserChangedTheOriginalLevel());
    }

    /// <summary>
    /// Event 7 came with the opened level and 9 is new. Deleting needs the general permission, and
    /// with newOnly also an event that was not there at the opening: 7 is then kept and 9 may go.
    /// </summary>
    [Theory]
    [InlineData(false, true, 9, false)]
    [InlineData(true, false, 7, true)]
    [InlineData(true, true, 7, false)]
    [InlineData(true, true, 9, true)]
    public void Takes_that_the_user_came_with_can_be_kept_from_deletion(bool isAllowed, bool newOnly, long eventId, bool canDelete)
    {
        _model.OpeningPageArgs = new LevelEditorArgs
        {
            NewEventsDeletionOnly = newOnly, LevelData = new Level { Event = [new Event { Id = 7 }] }, CancelLoadingAction = () => { },
        };
        var (deletion, music) = (new DeleteEventFeatureControl(_model), new MusicSelectionFeatureControl());

        new LevelEditorFeaturesSetup([deletion, music]).Setup(new LevelEditorSettings
        {
            EventDeletionSettings = new EventDeletionSettings { AllowDeleting = isAllowed },
            FaceTrackingSettings = new FaceTrackingSettings(),
        });

        Assert.Equal(canDelete, deletion.CanDeleteEvent(new Event { Id = eventId }));
        // The settings above say nothing about music, and the control for it ends up disabled.
        Assert.False(music.IsFeatureEnabled);
    }
}
