using Extensions;
using Models;
using Modules.InputHandling;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Assets;
using SDL;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Walk;

/// <summary>What a user does again and again in the recording editor.</summary>
internal sealed class EditorUser(User user)
{
    private const double TAKE_SECONDS = 1.5;

    private const double SECONDS_BETWEEN_STEPS_BACK = 2;

    /// <summary>Of the mouse wheel, until the end of a list of friends.</summary>
    private const int MOST_TURNS = 20;

    private static readonly string[] ANSWERS_THAT_GIVE_UP = ["Leave", "Undo changes and go back"];
    private static readonly Target NEXT_STEP = Target.Named("NextStep");

    /// <summary>The record button rests for half a second after a take.</summary>
    private const double REST_SECONDS = 0.6;

    public ILevelManager Levels => user.Get<ILevelManager>();

    public Event Event => Levels.GetRequiredTargetEvent();

    public int Takes => Levels.GetRequiredLevel().Event.Count;

    /// <summary>A cell of the open panel's strip.</summary>
    public static Target Cell(Func<AssetSelectionItemModel, bool> fits) =>
        Target.Of<AssetSelectionItemView>(cell => cell.ContextData is { IsLocked: false } item && fits(item)).Inside(Target.Named("Strip"));

    public static Target Cell(string name) => Cell(item => Translation.Says(item.DisplayName, name));

    public void BeginNewVideo()
    {
        user.Tap<NavBarCreateButton>();
        user.Tap<CreateNewLevelButton>();
        user.Tap("Use");
    }

    /// <summary>Leaves the stage and the character as they are.</summary>
    public void Open()
    {
        BeginNewVideo();
        Begin();
    }

    public void OpenSetStage()
    {
        BeginNewVideo();
        ClosePlaces();
    }

    /// <summary>Passes the guided steps of a new video.</summary>
    public void Begin()
    {
        ClosePlaces();
        WaitUntilReady();
    }

    /// <summary>In the guided steps of a new video they open by themselves.</summary>
    public void ClosePlaces()
    {
        user.WaitForPage(PageId.LevelEditor);
        user.WaitFor(Cell(_ => true));
        CloseSheet();
    }

    /// <summary>The live scene plays, and a finger gets to the record button. Guided steps that come before are passed.</summary>
    public void WaitUntilReady()
    {
        user.WaitForPage(PageId.LevelEditor);
        user.WaitUntil(() => user.Sees(Target.Named("Exit")) || user.Sees(NEXT_STEP), "the editor's controls");
        while (user.Sees(NEXT_STEP)) PassStep();

        user.WaitFor(Target.Named("Exit"));
        user.Locate(Target.Named("Record"));
    }

    /// <summary>Taps the button that leads to the next guided step.</summary>
    public void PassStep()
    {
        var step = Target.All<BaseEditingStepView>().First(view => view.IsDisplayed);
        user.Tap(NEXT_STEP);
        user.WaitUntil(() => !step.IsDisplayed, "the next step");
    }

    /// <summary>After music was dropped. The microphone is tried out then, behind a cover that comes some frames later.</summary>
    public void WaitForVoice()
    {
        var services = Target.All<LevelEditorPage>().First().SceneObject.Scene.Container!;
        var (audio, microphone) = (services.Resolve<AudioRecordingStateController>(), services.Resolve<MicrophonePermissionHelper>());
        user.WaitUntil(() => audio is { State: AudioRecordingState.Voice, IsTransitioning: false }
            && (microphone.IsPermissionGranted || !microphone.HasMicrophone) && !Target.All<LoadingOverlay>().Any(), "the change to the voice");
    }

    /// <summary>Gives up whatever is being made, from wherever that has led to.</summary>
    public void GiveUp()
    {
        var next = 0.0;
        user.WaitUntil(() =>
        {
            if (!IsMaking()) return true;
            if (Time.UnscaledNow < next || user.Pages!.IsChangingPage) return false;

            next = Time.UnscaledNow + SECONDS_BETWEEN_STEPS_BACK;
            var answers = ANSWERS_THAT_GIVE_UP.SelectMany(text => ((Target)text).Candidates);
            if (answers.FirstOrDefault(found => Reach.IsShown(found) && Reach.FindObstacle(found) is null) is { } answer) user.Finger.Tap(answer);
            else user.Finger.Press(SDL_Keycode.SDLK_ESCAPE);
            return false;
        }, "the way out of the editors");

        bool IsMaking() => user.Pages!.CurrentPage?.Id is PageId.LevelEditor or PageId.PostRecordEditor or PageId.PublishPage;
    }

    /// <summary>Without a draft.</summary>
    public void Leave()
    {
        user.Tap(Target.Named("Exit"));
        user.Tap(user.Get<LevelEditorPopupLocalization>().ExitPopupExitOption);
        user.WaitForPage(PageId.CreatePost);
        user.Tap(Target.Named("Back"));
        user.WaitForPage(PageId.Feed);
    }

    public void Choose(string button, string item, Func<Event, bool> isApplied) =>
        Choose(button, Cell(item), isApplied);

    public void ChooseAnother(string button, Func<Event, bool> isApplied, string? tab = null) =>
        Choose(button, Cell(model => !model.IsSelected), isApplied, tab);

    public void ClosePanel()
    {
        CloseSheet();
        WaitUntilReady();
    }

    /// <summary>Also before there is a record button to wait for.</summary>
    public void CloseSheet()
    {
        user.WaitUntil(() => user.Get<IBackButtonEventHandler>() is UserSystemInputEventHandler { IsActive: true }, "the back key");
        user.PressEscape();
    }

    /// <summary>Leaves the panel open.</summary>
    /// <param name="owner">Of a character; anybody's when not given.</param>
    public void AddFriends(int count, long? owner = null)
    {
        user.Tap("Cast");
        user.Tap("Friends");
        for (var i = 0; i < count; i++)
        {
            var before = Event.CharactersCount();
            var friend = Cell(item => item is AssetSelectionCharacterModel { IsSelected: false, HasAccess: true, RepresentedObject: CharacterInfo listed }
                && listed.GroupId == (owner ?? listed.GroupId));
            ScrollToFriend(friend);
            user.Tap(friend);
            user.WaitUntil(() => Event.CharactersCount() > before && !Levels.IsLoadingAssets(), "one more character");
        }
    }

    /// <summary>Who has a character in each world may stand out of sight.</summary>
    public void ScrollToFriend(Target friend)
    {
        user.WaitFor(Cell(item => item.CategoryId == CharactersPaginationLoader.FRIENDS_CATEGORY));
        for (var turns = 0; turns < MOST_TURNS && !user.Sees(friend); turns++)
        {
            user.Finger.Scroll(user.Locate(Target.Named("Strip")), -2);
            user.Watch(0.5f);
        }
    }

    public void RecordTake()
    {
        var before = Takes;
        user.Tap(Target.Named("Record"));
        user.Watch(TAKE_SECONDS);
        user.Tap(Target.Named("Record"));
        WaitForTakes(before + 1);
    }

    public void WaitForTakes(int count)
    {
        user.WaitUntil(() => Levels.CurrentLevel?.Event.Count == count && !Levels.IsDeletingEvent, $"{count} takes");
        WaitUntilReady();
        user.Watch(REST_SECONDS);
    }

    private void Choose(string button, Target cell, Func<Event, bool> isApplied, string? tab = null)
    {
        user.Tap(Target.Named(button));
        if (tab is not null) user.Tap(tab);
        user.Tap(cell);
        user.WaitUntil(() => isApplied(Event) && !Levels.IsLoadingAssets(), $"the choice of {button} in the scene");
        user.Watch(1);
        user.TakePictureNow(button.ToLowerInvariant());
        ClosePanel();
    }
}
