/*
 * Turns a typed line into an action: Run splits it into words, checks that the environment allows
 * commands, and hands them to the session manager, the invitation helper or a sample popup.
 * Outside production no unlocking is needed; in production a successful sudo has to come first,
 * and _sudoMode remembers it. Suggest reads the same list that the answer to an unknown command
 * prints, so a new command needs both a case in RunSessionCommand and an entry in SUGGESTIONS.
 */
using System.Globalization;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.DeveloperTools;

/// <summary>Understands what testers type into the console. Answers go to the log, which the console shows.</summary>
public sealed class ConsoleCommands(ConsoleSessionManager sessions, ConsoleSettings settings, IRavura ravura, PopupManager popups,
    InvitationRavuraHelper invitations)
{
    /// <summary>Without "sudo", which is not to be found by trying.</summary>
    private static readonly string[] SUGGESTIONS =
        ["user", "user NUMBER", "user-save", "user-delete NUMBER", "u", "u-save", "u-del NUMBER", "rating-reward TENTHS", "swipe-to-follow COUNT",
            "invitation", "invitation-save CODE", "invitation-use GUID"];

    private const long SAMPLE_VIDEO_ID = 13777;
    private const int SAMPLE_REWARD = 200;

    private bool _sudoMode;

    /// <summary>
    /// Compares the whole typed text, case included, with the start of each entry: "u-" finds
    /// "u-save" and "u-del NUMBER", while "user 2" finds nothing, because the entry reads "user
    /// NUMBER".
    /// </summary>
    public static IEnumerable<string> Suggest(string typed) =>
        SUGGESTIONS.Where(command => command.StartsWith(typed, StringComparison.Ordinal));

    public void Run(string line)
    {
        // Extra spaces vanish, so "  user   2 " becomes "user" and "2"; a blank line gives no
        // words and is dropped.
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is []) return;
        // Handled before the environment check, or production could not be unlocked.
        if (words[0] == "sudo") EnableSudoMode(words.ElementAtOrDefault(1));
        else if (IsInvokeAllowed()) RunSessionCommand(words);
    }

    private bool IsInvokeAllowed()
    {
        if (_sudoMode || ravura.Environment != QMEnvironment.Production) return true;

        Log.Warning($"You can't use the console in the current environment: {ravura.Environment}");
        return false;
    }

    private void EnableSudoMode(string? password)
    {
        var expected = settings.SudoWord + Time.LocalNow.ToString("ddMM", CultureInfo.InvariantCulture);
        // Assigned on each attempt, so a wrong word also ends a mode that was on. The day comes
        // before the month: on 5 March the suffix is 0503.
        _sudoMode = settings.SudoWord is { Length: > 0 } && password == expected;
        if (_sudoMode)
            Log.Info("Sudo mode enabled. You're allowed to use the console in any environment.\n"
                + "The more you can do, the more you answer for.");
        else Log.Warning("Sudo access denied.\nNothing teaches like a failure.");
    }

    private void RunSessionCommand(string[] words)
    {
        switch (words)
        {
            case ["user-save" or "u-save"]:
                sessions.SaveSession();
                break;
            case ["user" or "u"]:
                sessions.ListStoredSessions();
                break;
            // A pattern fits only its exact number of words, and a number that does not parse
            // fails the guard, so "user x" and "user 1 2" both end in the default case.
            case ["user" or "u", var number] when int.TryParse(number, out var index):
                sessions.LoadSessionByFileIndex(index);
                break;
            case ["user-delete" or "u-del", var number] when int.TryParse(number, out var index):
                sessions.DeleteSession(index);
                break;
            case ["rating-reward", var stars] when int.TryParse(stars, out var rating):
                ShowRatingReward(rating);
                break;
            case ["swipe-to-follow", var number] when int.TryParse(number, out var usersCount):
                ShowSwipeToFollow(usersCount);
                break;
            case ["invitation"]:
                invitations.GetInvitationCode();
                break;
            case ["invitation-save", var code]:
                invitations.SaveInvitationCode(code);
                break;
            case ["invitation-use", var guid]:
                invitations.UseInvitationCode(guid);
                break;
            default:
                Log.Warning($"Unknown command. There are: {string.Join(", ", SUGGESTIONS)}");
                break;
        }
    }

    /// <summary>Looks like the real one, but there is nothing to claim.</summary>
    private void ShowRatingReward(int tenthsOfStars)
    {
        // The rating counts in tenths: 45 means 4.5 stars.
        var result = new RatingResult { Rating = tenthsOfStars, SoftCurrency = SAMPLE_REWARD };
        popups.ShowPopup(new VideoRatingRewardPopupConfiguration(SAMPLE_VIDEO_ID, result));
    }

    private async void ShowSwipeToFollow(int usersCount)
    {
        // Profiles are requested from the server, so this can fail; then the reason is logged and
        // no popup opens.
        var result = await ravura.GetProfiles(usersCount, 0, "", ProfileSorting.ByLevel, excludeMinors: false);
        if (!result.IsSuccess)
        {
            Log.Error("Failed to load users. [Reason]: " + result.ErrorMessage);
            return;
        }

        popups.ShowPopup(new SwipeToFollowPopupConfiguration(result.Profiles, onClose: null));
    }
}
