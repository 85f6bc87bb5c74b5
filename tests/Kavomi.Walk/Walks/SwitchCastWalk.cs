/*
 * Makes the answer for the first friend arrive after the second friend is already in place, and
 * checks that the late answer changes nothing. The line holds back one character request until
 * LetGo, while the others are answered, so the second tap can overtake the first.
 */
using System.Text.RegularExpressions;
using Extensions;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Walk;

/// <summary>Taps two friends in a row for the place of one character, while the first of them is still on its way.</summary>
internal sealed partial class SwitchCastWalk : Walk
{
    /// <summary>
    /// Skips selected cells, so the second tap on this same target is meant to reach another
    /// friend.
    /// </summary>
    private static readonly Target NEXT_FRIEND =
        EditorUser.Cell(item => item is AssetSelectionCharacterModel { IsSelected: false, HasAccess: true });

    private readonly PoorLine _line = new();

    protected override void Run() => VisitAs("sunny", user =>
    {
        var (recording, editor) = (new EditorUser(user), new PostRecordUser(user));
        recording.Open();
        recording.RecordTake();
        editor.OpenFromRecording();
        user.Tap("Cast");
        user.Tap("Friends");

        var former = GetActor();
        // Set only now, so that requests from opening the editor and the friends' list don't use
        // up the one hold.
        _line.Decide = HoldFirstCharacter();
        user.Tap(NEXT_FRIEND);
        user.Tap(NEXT_FRIEND);
        WaitUntilIdle("the second friend in the place");
        var chosen = GetActor();

        _line.LetGo();
        user.Watch(3);
        WaitUntilIdle("the end of all changes");
        Expect(GetActor() == chosen, "the friend who was tapped last");

        long GetActor() => editor.Event.GetFirstCharacterController()!.CharacterId;

        void WaitUntilIdle(string what) =>
            user.WaitUntil(() => GetActor() != former && !editor.Levels.IsLoadingAssets() && !editor.Levels.IsReplacingCharacter, what);
    });

    private static Func<string, Fate> HoldFirstCharacter()
    {
        var isHeld = false;
        return request =>
        {
            if (isHeld || !CharacterRequest.IsMatch(request)) return Fate.Answered;

            isHeld = true;
            return Fate.Held;
        };
    }

    /// <summary>
    /// The number must end the request: "GET /character/12" matches, "GET /character/12/files"
    /// doesn't.
    /// </summary>
    [GeneratedRegex(@"^GET .*character/\d+$", RegexOptions.IgnoreCase)]
    private static partial Regex CharacterRequest { get; }
}
