/*
 * Opens the level editor as sunny and goes through its selectors one by one: moves, places,
 * filters, effects, voice, camera, outfit and cast, then the cart and a lost server. Most scenes
 * follow the same path: Open taps a button and waits for cells, Choose taps a cell and waits until
 * the event has the choice and loading is over, and Close puts the sheet away so that the next
 * button can be reached. The scenes share one event and run in order, so a choice left in place is
 * still there for later ones. Checks read the event or the live asset, and pictures are taken
 * along the way.
 */
using System.Numerics;
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Pages.LevelEditor.AssetSettings;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Walk;

/// <summary>Opens each selector of the level editor, and sees that what is chosen there reaches the event.</summary>
internal sealed class SelectorsWalk : Walk
{
    /// <summary>
    /// Set at the start of Run, before any helper or property below is used, as they all go through
    /// it.
    /// </summary>
    private User _user = null!;

    private ILevelManager Level => _user.Get<ILevelManager>();

    /// <summary>
    /// Looked up on each access, so the conditions given to Choose see the event as it is at that
    /// moment and not as it was when the lambda was made.
    /// </summary>
    private Event Event => Level.TargetEvent!;

    /// <summary>
    /// Null while the character has no body animation. Null equals no name, but it does pass a
    /// check for "not this name".
    /// </summary>
    private string? MoveName => Event.GetFirstCharacterController()!.GetBodyAnimation()?.Name;

    protected override void Run() => VisitAs("sunny", user =>
    {
        _user = user;
        // Set before the editor opens, so that it is built with the cart that LookAtCart needs.
        user.Get<AnalyticsSettings>().Experiments[AmplitudeExperimentConstants.ExperimentKeys.SHOPPING_CART] = "treatment";
        new EditorUser(user).Open();
        user.Tap(Target.Named("MoreButtons"));
        Picture("buttons");

        // The order matters in places: the cart is expected to hold Candy from ChooseFilter, and
        // the server is stopped last because the scenes before it need it.
        ChooseMoves();
        ChoosePlaces();
        ChooseFilter();
        ChooseEffect();
        ChooseVoice();
        ChooseCameraMove();
        ChooseOutfit();
        ChooseCast();
        LookAtCart();
        LoseTheServer();
    });

    /// <summary>
    /// Matches the name shown on the cell, which need not be the name in the event: the cell "Warm"
    /// leads to a filter variant called "Morning".
    /// </summary>
    private static Target Cell(string name) => Target.Of<AssetSelectionItemView>(cell => Translation.Says(cell.ContextData?.DisplayName, name));

    private void ChooseMoves()
    {
        Open("Moves");
        _user.Tap("Dances");
        Choose("Disco point", () => MoveName == "Disco point");
        Picture("moves");

        _user.Tap(Target.Named("Expand"));
        _user.WaitFor(Cell("Moon slide"));
        Picture("moves-grid");
        DragUntil(new Vector2(0, 600), Cell("Quick heels"));
        Choose("Quick heels", () => MoveName == "Quick heels");

        // The strip begins at the choice, and pages back to the first move.
        _user.PressEscape();
        // The grid can show the same cell, so seeing it is not enough; the grid must be gone as
        // well.
        _user.WaitUntil(() => !_user.Sees(Target.Named("Grid")) && _user.Sees(Cell("Quick heels")), "the strip");
        DragUntil(new Vector2(700, 0), Cell("Two-step"));

        _user.Tap(Target.Named("Expand"));
        _user.Tap<InputField>();
        _user.Type("robo");
        // Both waits are needed: the match must be there, and a move that does not match must have
        // left the list.
        _user.WaitFor(Cell("Robo disco"));
        _user.WaitUntilGone(Cell("Two-step"));
        Picture("moves-search");
        // Takes back the four letters of "robo", after which the categories return.
        _user.Erase(4);
        _user.WaitFor("Dances");

        _user.Tap(Target.Named("Revert"));
        _user.WaitUntil(() => MoveName != "Quick heels", "the default move");
        _user.Tap(Target.Named("Expand"));
        Close();
    }

    private void ChoosePlaces()
    {
        Open("Place");
        _user.Tap("Stages");
        Choose("Lagoon stage", () => Event.GetSetLocation().Name == "Lagoon stage");
        Picture("places");
        _user.Tap(Target.Named("Expand"));
        Picture("places-grid");
        _user.Tap(Target.Named("Expand"));

        _user.Tap("Indoors");
        // The answer is laid ready before the cell is tapped, because choosing the studio is what
        // opens the picker.
        _user.AnswerNextPicker(Path.Combine(WorldSettings.FindContent(), "storage/loading_background_0.jpg"));
        Choose("Studio", () => Event.GetSetLocation().Name == "Studio");
        // The location is in place before the photo is, so the photo gets a wait of its own.
        _user.WaitUntil(() => Event.GetPhoto() is not null && !Level.IsLoadingAssets(), "the photo in the studio");
        Picture("own-background");
        // Clears only the transcoding files and keeps the login. The photo's file must outlive
        // this, as the event still points to it.
        _user.Await(_user.Get<IRavura>().ClearCacheAsync(deleteUserLoginData: false, cachesToClear: CacheType.TranscodingFiles));
        Expect(File.Exists(Event.GetPhoto()!.Files[0].FilePath), "the photo after the cache was cleared");

        _user.Tap("Outdoors");
        Choose("Rooftop", () => Event.GetSetLocation().Name == "Rooftop");
        Choose("Left rail", () => Event.CurrentCharacterSpawnPosition().Name == "Left rail");
        // Taken from the location now in use, so it has to be fetched after the rooftop is chosen.
        // Choosing another spawn position later keeps the same location.
        var day = Level.GetTargetEventSetLocationAsset()!.DayNightController!;
        var time = day.Time;
        _user.Drag(Target.Of<TimeOfDayView>(), new Vector2(200, 0));
        // Dragging to the right turns the clock back, so the time must fall below the one noted
        // before the drag.
        _user.WaitUntil(() => day.Time < time, "an earlier hour");
        Picture("time-of-day");

        _user.Tap(Target.Named("Timelapse"));
        _user.Drag(Target.Of<JogWheelInputHandler>().Inside(Target.Named("TimelapseSettings")), new Vector2(-200, 0));
        _user.WaitUntil(() => day.AutoIncrement, "the timelapse");
        Picture("timelapse");
        _user.Tap("Cancel");
        // Cancel has to undo the timelapse, not merely close its settings.
        _user.WaitUntil(() => !day.AutoIncrement, "the end of the timelapse");
        Choose("Middle", () => Event.CurrentCharacterSpawnPosition().Name == "Middle");
        Close();
    }

    private void ChooseFilter()
    {
        Open("Filters");
        _user.Tap("Color");
        Choose("Warm", () => Event.GetCameraFilterVariant()?.Name == "Morning");
        Choose("Evening", () => Event.GetCameraFilterVariant()?.Name == "Evening");
        _user.Drag(Target.Of<CameraFilterValueAssetView>(), new Vector2(200, 0));
        // The drag has to land strictly between the bounds: 75 passes, 60 and 90 do not.
        _user.WaitUntil(() => Event.GetCameraFilterValue() is > 60 and < 90, "a weaker filter");
        Picture("filters");
        // Another tap on Warm takes the filter off again, so the condition is that there is none.
        // Candy is then chosen and stays for the cart.
        Choose("Warm", () => !Event.HasCameraFilter());
        Choose("Candy", () => Event.HasCameraFilter());
        _user.Tap(Target.Named("Expand"));
        Picture("filters-grid");
        _user.Tap(Target.Named("Expand"));
        Close();
    }

    private void ChooseEffect()
    {
        Open("Effects");
        // Dragging the strip is a second way to open the grid, next to the Expand button used
        // elsewhere.
        _user.Drag(Target.Named("Strip"), new Vector2(0, 300));
        _user.WaitFor(Target.Named("Grid"));
        Choose("Hearts", () => Event.GetVfx()?.Name == "Hearts");
        Picture("effects-grid");
        _user.Tap(Target.Named("Expand"));
        Picture("effects");
        // Held before the wheel is turned, so that its cell count can be watched growing past 16
        // as more effects are loaded.
        var strip = _user.WaitFor<SelectableOptimizedItemsRow>().RecyclingScroller;
        _user.Finger.Scroll(_user.Locate(Target.Named("Strip")), -20);
        _user.WaitUntil(() => strip.NumberOfCells > 16, "another page at the turn of the mouse wheel");
        Close();
    }

    private void ChooseVoice()
    {
        // The template came with a song, and a voice filter needs the voice.
        _user.Tap(Target.Named("Microphone"));
        _user.Tap("Yes");
        // Opening the selector has to wait for this, as the filters work on the recorded voice.
        new EditorUser(_user).WaitForVoice();
        Open("Voice");
        Choose("Robot", () => Event.GetVoiceFilter()?.Name == "Robot");
        Picture("voices");
        Close();
    }

    private void ChooseCameraMove()
    {
        var camera = _user.Get<ICameraSystem>();
        // Noted before anything is changed; the reset at the end of the method must lead back to
        // it.
        var template = Event.GetCameraAnimationTemplateId();
        Open("Camera");
        // Takes whichever cell is not selected, so the check can only ask for a different template
        // and not for a certain one.
        _user.Tap(Target.Of<AssetSelectionItemView>(cell => cell.ContextData is { IsSelected: false }));
        _user.WaitUntil(() => Event.GetCameraAnimationTemplateId() != template, "another camera move");
        var speed = Event.GetCameraAnimationTemplateSpeed();
        _user.Drag(Target.Of<CameraAnimationSpeedAssetView>(), new Vector2(-200, 0));
        _user.WaitUntil(() => Event.GetCameraAnimationTemplateSpeed() > speed, "a faster camera");
        Picture("camera");

        _user.Tap(Target.Named("MoreCameraSettings"));
        // Noted after the new move and speed are set, because Cancel must return to this state and
        // not to the one at the start of the method.
        var fieldOfView = camera.GetValueOf(CameraAnimationProperty.FieldOfView);
        _user.Drag(Target.Of<JogWheelInputHandler>().Inside(Target.Of<FovTabView>()), new Vector2(-200, 0));
        _user.WaitUntil(() => camera.GetValueOf(CameraAnimationProperty.FieldOfView) < fieldOfView, "the zoom");
        Picture("camera-zoom");
        _user.Tap("Follow");
        Picture("camera-follow");
        _user.Tap("Shake");
        _user.Tap("3");
        _user.WaitUntil(() => Event.GetCameraAnimationNoiseIndex() == 3, "the shake");
        Picture("camera-shake");
        _user.Tap("Cancel");
        // One Cancel undoes the zoom and the shake together. The field of view is compared
        // exactly, so the old value itself must be put back.
        _user.WaitUntil(
            () => camera.GetValueOf(CameraAnimationProperty.FieldOfView) == fieldOfView && Event.GetCameraAnimationNoiseIndex() == 0,
            "the camera as it was");
        Close();

        _user.Tap(Target.Named("ResetCamera"));
        _user.WaitUntil(() => Event.GetCameraAnimationTemplateId() == template, "the default camera move");
    }

    private void ChooseOutfit()
    {
        _user.Tap(Target.Named("Outfit"));
        _user.WaitFor("Favorites");
        // Choose does not look at IsChangingOutfit, so the condition does. The first tap puts the
        // outfit on and gives one id; the second takes it off and leaves none.
        Choose("Camp", () => Event.GetOutfitIds().Length == 1 && !Level.IsChangingOutfit);
        Picture("outfits");
        Choose("Camp", () => Event.GetOutfitIds().Length == 0 && !Level.IsChangingOutfit);
        Close();
    }

    private void ChooseCast()
    {
        Open("Cast");
        _user.Tap("Friends");
        // The count includes the character already there: the first friend makes two, the second
        // three. Asking for an unselected cell keeps the second round from tapping the first
        // friend again, which would take them out.
        foreach (var count in new[] { 2, 3 })
        {
            _user.Tap(Target.Of<AssetSelectionItemView>(cell =>
                cell.ContextData is AssetSelectionCharacterModel { IsSelected: false, HasAccess: true, IsLocked: false, CategoryId: 3 }));
            _user.WaitUntil(() => Level.GetCurrentCharactersAssets().Length == count && !Level.IsLoadingAssets(), $"{count} characters");
        }

        // Noted once all three characters are in, since the formation to be changed is the one for
        // this cast.
        var formation = Event.CharacterSpawnPositionFormationId;
        _user.Tap(Target.Named("Formation"));
        _user.WaitUntil(() => Event.CharacterSpawnPositionFormationId != formation, "another formation");
        _user.Tap(Target.Named("Swap"));
        Picture("cast");
        _user.Tap(Target.Of<CharacterSelectionButton>().At(2));
        // Tapping the button of a character in the cast removes them, which takes the event from
        // three to two.
        _user.WaitUntil(() => Event.CharactersCount() == 2, "one character less");
        Close();
    }

    private void LookAtCart()
    {
        _user.Tap(Target.Named("Cart"));
        // Candy is here because ChooseFilter left it on the event.
        _user.WaitFor("Candy");
        Picture("cart");
        _user.PressEscape();
    }

    private void LoseTheServer()
    {
        Open("Effects");
        // Announced before the server stops, so that the errors that follow do not fail the walk.
        _user.ExpectErrors("Connection refused");
        _user.StopServer();
        _user.Tap("Weather");
        // Either outcome will do: the server may be back and the effects loaded before "Try again"
        // is ever seen.
        _user.WaitUntil(() => _user.Sees("Try again") || _user.Sees(Cell("Rain")), "the answer");
        _user.TakePictureNow("no-server");
        _user.WaitFor(Cell("Rain")); // asked for again by itself
    }

    /// <summary>
    /// Waits for a first cell, so callers can tap in the selector right away.
    /// </summary>
    private void Open(string button)
    {
        _user.Tap(Target.Named(button));
        _user.WaitFor<AssetSelectionItemView>();
    }

    /// <summary>
    /// Waits for the choice to be in the event and for loading to end, since the event can change
    /// before its assets are there. The condition may also describe an undo, as when a second tap
    /// takes a filter off.
    /// </summary>
    private void Choose(string name, Func<bool> isInEvent)
    {
        _user.Tap(Cell(name));
        _user.WaitUntil(() => isInEvent() && !Level.IsLoadingAssets() && !Level.IsChangingAsset, $"the effect of {name}");
    }

    /// <summary>
    /// Drags from the same point until the target is seen, and not at all if it already is. After
    /// 20 drags it gives up, and the final wait reports the missing target.
    /// </summary>
    private void DragUntil(Vector2 way, Target target)
    {
        var from = new Vector2(200, 280);
        for (var drags = 0; drags < 20 && !_user.Sees(target); drags++) _user.Drag(from, from + way);
        _user.WaitFor(target);
    }

    /// <summary>
    /// Finds the Expand button first, which shows that the sheet is open, then taps a point beside
    /// the sheet. Waiting until it is gone keeps the next tap from landing on it.
    /// </summary>
    private void Close()
    {
        _user.Locate(Target.Named("Expand"));
        _user.Finger.Tap(new Vector2(200, 1500));
        _user.WaitUntilGone(Target.Named("Sheet"));
    }

    /// <summary>
    /// Lets a second pass before the picture, so that what was just chosen has time to move into
    /// place.
    /// </summary>
    private void Picture(string name)
    {
        _user.Watch(1);
        _user.TakePictureNow(name);
    }
}
