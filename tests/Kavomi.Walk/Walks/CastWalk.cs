/*
 * Plays through casting and dressing while chosen requests are held back, to see what the editor
 * does when assets arrive late. The first half works in the recording editor through _editor;
 * RecordFromNearby then opens the clips, and the later steps use _clips. Hold must come before the
 * tap that causes the request, and LetGo afterwards releases it and waits for loading to end. The
 * steps share one level, so each relies on the takes and cast left by those before it.
 */
using System.Numerics;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.AssetSettings;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Walk;

/// <summary>Brings a friend into a video over a slow line, dresses both, and replaces one of them in a clip.</summary>
internal sealed class CastWalk : Walk
{
    private readonly PoorLine _line = new();
    private User _user = null!;
    private EditorUser _editor = null!;
    private PostRecordUser _clips = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _editor, _clips) = (user, new EditorUser(user), new PostRecordUser(user));
        _editor.Open();
        _editor.RecordTake();
        ReplayWhenOutfitHasCome();
        ReplayWhenFriendHasCome();
        DressEach();
        ChangeMoveBeforeEffectComes();
        RecordFromNearby();
        ReplaceFriend();
        ChangeTimeOfDay();
    });

    private static Target Portrait(int number) => Target.Of<CharacterSwitchButton>(button => button.TargetSequenceNumber == number);

    private void ReplayWhenOutfitHasCome()
    {
        // Without a manually saved outfit for this character's gender there is no cell to tap, so
        // the step is left out.
        if (GetOutfits(number: 0).Length == 0) return;

        // The pattern ends at the number, so a path ending in outfit/12 is held but outfit/12/file
        // is not.
        Hold(@"outfit/\d+$");
        _user.Tap(Target.Named("Outfit"));
        _user.Tap(EditorUser.Cell(_ => true));
        Replay();
        Expect(_editor.Levels.GetLastEvent()!.GetFirstCharacterController()!.Outfit is null, "the take in the clothes in which it was recorded");
        Expect(_editor.Event.GetFirstCharacterController()!.Outfit is not null, "the outfit in the next take");
    }

    private void ReplayWhenFriendHasCome()
    {
        Hold(@"character/\d+$");
        _user.Tap("Cast");
        _user.Tap("Friends");
        _user.Tap(FindFriend("robin"));
        // The visible loading circle shows that the friend is still on the way when Replay closes
        // the panel.
        _user.WaitFor<AssetCell>(cell => cell.LoadingCircle is { Alpha: 1, SceneObject.IsActive: true });
        Replay();
        Expect(_editor.Levels.GetLastEvent()!.CharactersCount() == 1, "the take with those who acted in it");
        Expect(_editor.Event.CharactersCount() == 2, "the friend in the next take");
        _user.Tap("Cast");
        _user.Watch(2);
        _user.TakePictureNow("cast");
        _editor.ClosePanel();
    }

    /// <summary>What was chosen is still on its way when the panel closes, and nothing can be replayed until it is there.</summary>
    private void Replay()
    {
        _editor.CloseSheet();
        _user.Watch(1);
        Expect(!_user.WaitFor<LastEventPreviewButton>().SceneObject.GetComponent<Button>()!.Interactable, "a button that rests");
        LetGo();
        _user.Tap("Replay");
        _user.Watch(1);
        _editor.WaitUntilReady();
    }

    private void DressEach()
    {
        _user.Tap(Target.Named("Outfit"));
        // Coming back to 0 after 1 checks that the list also changes back.
        foreach (var number in new[] { 0, 1, 0 })
        {
            _user.Tap(Portrait(number));
            var own = GetOutfits(number);
            // Shown outfits must be some of the character's own, not all of them: with 4, 7 and 9
            // owned, a list of 4 and 7 passes, while 4 and 8 does not. An empty list passes only
            // when none are owned and the message is seen.
            _user.WaitUntil(() => own.Length == 0 ? _user.Sees("No outfits here yet") : GetShown() is [_, ..] shown && !shown.Except(own).Any(),
                $"the outfits that fit character {number}");
        }

        _user.Tap(Portrait(-1));
        _editor.ClosePanel();
    }

    private long[] GetOutfits(int number)
    {
        var genderId = _editor.Event.GetCharacterController(number)!.Character.GenderId;
        return [.. _user.Await(_user.Get<IRavura>().GetOutfitListAsync(500, 0, genderId, SaveOutfitMethod.Manual)).Models!.Select(outfit => outfit.Id)];
    }

    private static long[] GetShown() => [.. EditorUser.Cell(_ => true).Candidates.Select(cell => cell.GetComponent<AssetSelectionItemView>()!.ContextData!.ItemId)];

    /// <summary>Somebody else where the user's character comes from another world.</summary>
    private Target FindFriend(string name)
    {
        // A first cell is awaited because Sees is asked only once; before the list had come, the
        // fallback would be chosen even if the named friend was about to appear.
        _user.WaitFor(EditorUser.Cell(_ => true));
        var cast = _editor.Event.GetUniqueCharacterIds();
        var wanted = EditorUser.Cell(name);
        return _user.Sees(wanted) ? wanted
            : EditorUser.Cell(item => item is AssetSelectionCharacterModel { HasAccess: true } && !cast.Contains(item.ItemId));
    }

    private void ChangeMoveBeforeEffectComes()
    {
        const string OWN_MOVE = "Float";
        _user.Tap(Target.Named("MoreButtons"));
        _user.Tap(Target.Named("Effects"));
        _user.Tap("With animations");
        Hold("/Vfx/6/MainFile");
        _user.Tap(EditorUser.Cell("Star ring"));
        // The effect brings its move while its own file is still held. Waiting for that move makes
        // sure that the next choice replaces it, and is not itself replaced by it later.
        _user.WaitUntil(() => Move() == OWN_MOVE, "the effect's own move");
        _editor.CloseSheet();
        _user.Tap(Target.Named("Moves"));
        _user.Tap(EditorUser.Cell(item => !Translation.Says(item.DisplayName, OWN_MOVE)));
        _user.WaitUntil(() => Move() != OWN_MOVE, "another move");
        LetGo();
        // Leaves a late effect time to appear before its absence is checked.
        _user.Watch(1);
        Expect(_editor.Event.GetVfx() is null, "no effect without its move");
        _editor.ClosePanel();

        string? Move() => _editor.Event.GetFirstCharacterController()!.GetBodyAnimation()?.Name;
    }

    private void RecordFromNearby()
    {
        _user.Pinch(new Vector2(540, 1000), 1.5f);
        _user.Tap(Target.Named("Record"));
        // The drag falls between the two taps on Record, so it happens during the take, whose
        // camera path ReplaceFriend later compares.
        _user.Drag(new Vector2(700, 900), new Vector2(500, 900));
        _user.Watch(1.5);
        _user.Tap(Target.Named("Record"));
        _editor.WaitForTakes(2);
        _clips.OpenFromRecording();
        _clips.Select(2);
    }

    private void ReplaceFriend()
    {
        // Both are noted before the cast changes, as the checks at the end need the values from
        // the recording.
        var (path, frame) = (_clips.Event.GetCameraAnimation()!.Files[0].FilePath, _clips.Levels.GetCurrentCameraAnimationFirstFrame());
        var cast = _clips.Event.GetUniqueCharacterIds();
        _user.Tap("Cast");
        _user.Tap("Friends");
        _user.Tap(FindFriend("mila.moves"));
        _user.WaitUntil(() => !_clips.Event.GetUniqueCharacterIds().SequenceEqual(cast), "the other friend");
        Close();
        _user.Tap(Target.Named("Moves"));
        Close();
        _user.TakePictureNow("replaced");
        Expect(_clips.Event.GetCameraAnimation()!.Files[0].FilePath == path, "the camera's path as it was recorded");
        Expect(_clips.Levels.GetCurrentCameraAnimationFirstFrame().HasEqualRigValues(frame), "the camera where it was");
    }

    private void ChangeTimeOfDay()
    {
        var before = Thumbnail();
        _user.Tap(Target.Named("Place"));
        _user.Drag(Target.Of<TimeOfDayView>(), new Vector2(500, 0));
        Close();
        _user.TakePictureNow("another-time");
        Expect(!Thumbnail().SequenceEqual(before), "the clip's small picture in another light");

        // Reads the file anew at each call, through the event's current path, so the second call
        // sees a rewritten or replaced picture.
        byte[] Thumbnail() => File.ReadAllBytes(_clips.Event.Files[0].FilePath);
    }

    private void Close()
    {
        // The back key is pressed only once the input handler is active and nothing loads, so that
        // it meets an editor ready to take it.
        _user.WaitUntil(() => _user.Get<UserSystemInputEventHandler>().IsActive && !_clips.Levels.IsLoadingAssets(), "the back key");
        _user.PressEscape();
        _clips.WaitUntilReady();
    }

    /// <summary>
    /// Replaces the previous rule, so one pattern is held at a time; only GET requests match.
    /// </summary>
    private void Hold(string request) => _line.Decide = PoorLine.For("^GET .*" + request, Fate.Held);

    private void LetGo()
    {
        // The rule goes first, so that requests which follow the released ones are not held in
        // turn and the wait below can end.
        _line.Decide = null;
        _line.LetGo();
        _user.WaitUntil(() => !_editor.Levels.IsLoadingAssets(), "the end of all changes");
    }
}
