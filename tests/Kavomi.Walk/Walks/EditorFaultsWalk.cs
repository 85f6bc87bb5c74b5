/*
 * Drives the recording editor through a chain of mishaps and checks after them that the event, the
 * takes and the controls are as they should be. Run sets the user and the EditorUser once, and the
 * steps share both. Each step starts from the event and the number of takes that the one before
 * left, so their order counts. EditorUser does the routine gestures together with their waits; the
 * steps tap with the bare finger where a wait in between would spoil the mishap.
 */
using System.Numerics;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>Is impatient and unlucky in the recording editor, and sees that no control stays locked and no take is lost.</summary>
internal sealed class EditorFaultsWalk : Walk
{
    private User _user = null!;
    private EditorUser _editor = null!;

    protected override void Run() => VisitAs("robin", user =>
    {
        (_user, _editor) = (user, new EditorUser(user));
        _editor.Open();
        ChooseSongWithoutFile();
        TapTwoPlacesQuickly();
        TapBesideTimelapse();
        PressEscapeWhileThingsMove();
        LetGoTooEarly();
        // The replay needs this take, and LoseTheServer and FillTheLevel count on exactly one
        // being there.
        _editor.RecordTake();
        ReplayBeforeTheNextTake();
        LoseTheServer();
        FillTheLevel();
        StartOver();
        Leave();
        RecordOnBench();
    });

    private void ChooseSongWithoutFile()
    {
        const long MISSING = 999_999;
        _user.ExpectErrors($"{MISSING}");
        var (song, audio) = (_editor.Event.GetMusic(), _user.Get<IAudioRecordingStateHolder>());
        // Goes straight to the controller, since the song has an empty file list and an id chosen
        // to be missing.
        _user.Get<SongSelectionController>().ApplySong(new SongInfo { Id = MISSING, Name = "Lost song", Files = [] }, activationCue: 0);
        _user.WaitFor("That item could not be loaded. Try again.");
        _user.Watch(1);
        _user.TakePictureNow("song-without-file");
        Expect(_editor.Event.GetMusic() == song, "the event as it was");
        // The second part reads as (State == MusicSelected) == (song is not null): the audio state
        // may speak of music exactly when the event had a song before the failed choice.
        Expect(!_user.Sees("Lost song") && audio.State == AudioRecordingState.MusicSelected == (song is not null), "no song that the take won't have");
    }

    private void TapTwoPlacesQuickly()
    {
        _user.Tap(Target.Named("Place"));
        // Both cells are located before the first tap, so that nothing has to be looked for
        // between the two taps.
        var first = _user.Locate(EditorUser.Cell("Street"));
        var second = _user.Locate(EditorUser.Cell("Pier"));
        _user.Finger.Tap(first);
        _user.Finger.Tap(second);
        _user.WaitUntil(() => !_editor.Levels.IsLoadingAssets() && !_editor.Levels.IsChangingAsset, "the end of both changes");
        // Either place may win. What counts is that the marked cell is the one the event ended up
        // with.
        ExpectMarked(() => _editor.Event.GetSetLocationId());
        _editor.ClosePanel();
    }

    /// <summary>Its sheet is lower than the selector that it covers.</summary>
    private void TapBesideTimelapse()
    {
        _user.Tap(Target.Named("Place"));
        // The quick taps may have left Street or Pier, so Pier is tapped only if it isn't the
        // place already.
        if (_editor.Event.GetSetLocation().Name != "Pier") _user.Tap(EditorUser.Cell("Pier"));
        _user.Tap(Target.Named("Timelapse"));
        _user.WaitFor("Done");
        _user.Watch(0.5);
        _user.TakePictureNow("timelapse");
        // A bare tap at a fixed point beside the sheet. The tap on Done afterwards needs the sheet
        // to be still open.
        _user.Finger.Tap(new Vector2(540, 480));
        _user.Watch(0.5);
        _user.Tap("Done");
        _editor.ClosePanel();
    }

    private void PressEscapeWhileThingsMove()
    {
        // Nothing waits for a panel's content: escape follows as soon as the back key is accepted,
        // and the next panel as soon as Record can be reached.
        foreach (var button in new[] { "Place", "Moves", "Camera", "Cast" })
        {
            _user.Tap(Target.Named(button));
            _editor.ClosePanel();
        }

        _user.Tap(Target.Named("Moves"));
        // Unlike EditorUser.Choose, this closes the panel without waiting for the move to load.
        _user.Tap(EditorUser.Cell(item => !item.IsSelected));
        _editor.ClosePanel();

        // With no panel open, the first escape brings up a menu with Cancel and the second must
        // take it away again.
        _user.PressEscape();
        _user.WaitFor("Cancel");
        _user.PressEscape();
        _user.WaitUntilGone("Cancel");
        _editor.WaitUntilReady();
    }

    private void LetGoTooEarly()
    {
        // The button is held only until Exit disappears, then let go. Waiting for 0 takes also
        // waits for Exit and Record to come back.
        _user.Hold(Target.Named("Record"), () => _user.WaitUntilGone(Target.Named("Exit")));
        _editor.WaitForTakes(0);
    }

    private void ReplayBeforeTheNextTake()
    {
        _editor.Choose("Place", "Rooftop", ev => ev.GetSetLocation().Name == "Rooftop");
        _editor.AddFriends(1);
        _editor.ClosePanel();
        // Event is looked up anew at each use, so the object is kept here to tell the replayed
        // event from the prepared one.
        var prepared = _editor.Event;
        _user.Tap("Replay");
        _user.WaitFor("Stop");
        Expect(_editor.Event != prepared, "the last take in the scene");
        _editor.WaitUntilReady();
        Expect(_editor.Event == prepared, "the event that was prepared for the next take");
        // The character who was there from the start and the one added friend make 2.
        _user.WaitUntil(() => _editor.Levels.GetCurrentCharactersAssets().Count(character => character.IsActive) == 2, "both characters");
        Expect(_editor.Levels.GetCurrentActiveSetLocationAsset()?.Id == prepared.GetSetLocationId(), "the place that was prepared");
        _user.Watch(1);
        _user.TakePictureNow("after-replay");
        Expect(_user.Sees(Target.Named("Focus")), "the choice of whom the camera looks at");
        Expect(prepared.IsGroupFocus(), "both in the picture, as before the replay");
    }

    private void LoseTheServer()
    {
        _user.ExpectErrors("Connection refused");
        _user.Tap(Target.Named("Place"));
        _user.Tap("Stages");
        // Located while the server still answers, so that the tap after the stop has a known spot
        // to hit.
        var club = _user.Locate(EditorUser.Cell("Club stage"));
        _user.StopServer();
        _user.Finger.Tap(club);
        _user.WaitFor("That item could not be loaded. Try again.");
        _user.Watch(1);
        _user.TakePictureNow("no-server");
        _user.WaitForServer();
        _user.Tap("Stages");
        _user.Tap(EditorUser.Cell("Club stage"));
        _user.WaitUntil(() => _editor.Event.GetSetLocation().Name == "Club stage", "the place at the second try");
        _editor.ClosePanel();
        Expect(_editor.Takes == 1, "that the take is still there");
    }

    private void FillTheLevel()
    {
        // Nobody taps to stop this take. It has to end by itself when the level is full, making 1
        // + 1 = 2 takes; the next tap may then bring only the notice.
        _user.Tap(Target.Named("Record"));
        _editor.WaitForTakes(2);
        _user.Tap(Target.Named("Record"));
        _user.WaitFor(Target.Containing("Your video is full"));
        _user.Watch(0.5);
        _user.TakePictureNow("full");
        _user.WaitUntilGone(Target.Containing("Your video is full"));
    }

    private void StartOver()
    {
        _user.Tap(Target.Named("Exit"));
        _user.Tap(_user.Get<LevelEditorPopupLocalization>().ExitPopupDeleteStartOverOption);
        // Starting over drops both takes. The one recorded next is removed through Undo, whose
        // second tap goes to the question Delete?, so the count goes 0, 1, 0.
        _editor.WaitForTakes(0);
        _editor.RecordTake();
        _user.Tap("Undo");
        _user.Tap("Delete?");
        _editor.WaitForTakes(0);
        _user.TakePictureNow("empty-again");
    }

    private void Leave()
    {
        _editor.Leave();
        _editor.Open();
        // Shows that the editor still records after it was left and opened again.
        _editor.RecordTake();
    }

    /// <summary>The camera has less room there, and must not go back to where the last take ended.</summary>
    private void RecordOnBench()
    {
        _editor.AddFriends(2);
        _editor.ClosePanel();
        _editor.RecordTake();
        _user.Tap(Target.Named("Place"));
        // EditorUser.Cell searches only the strip, but this accepts any item view on screen,
        // including one that has no data yet, hence the null check.
        _user.Tap<AssetSelectionItemView>(cell => Translation.Says(cell.ContextData?.DisplayName, "Bench"));
        _user.WaitUntil(() => _editor.Event.CurrentCharacterSpawnPosition().Name == "Bench" && !_editor.Levels.IsLoadingAssets(), "the bench");
        _editor.ClosePanel();
        // Measured once the panel is closed and the editor is ready, as the distance that the next
        // take must keep.
        var chosen = Distance();
        _editor.RecordTake();
        // A drift below 0.1 passes: from 2.0 to 2.05 is fine, to 2.2 is not.
        Expect(MathF.Abs(Distance() - chosen) < 0.1f, $"the camera {chosen} m away, not {Distance()}");

        float Distance() => _user.Get<ICameraSystem>().GetValueOf(CameraAnimationProperty.OrbitRadius);
    }

    /// <summary>
    /// Takes a function rather than an id, so that the event is read again whenever a cell is
    /// tested and a change that is still settling can't leave an outdated id behind.
    /// </summary>
    private void ExpectMarked(Func<long> assetInEvent) =>
        _user.WaitFor(EditorUser.Cell(item => item.IsSelected && item.ItemId == assetInEvent()));
}
