using System.Text.RegularExpressions;
using Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

public static partial class SavingFailureNotice
{
    /// <summary>Tells why the server did not take a level. The user can go on with it.</summary>
    public static void ShowSavingFailed(this SnackBarHelper snackBars, string error)
    {
        Log.Error("The level was not saved: " + error);
        snackBars.ShowFailSnackBar(Explain(error));
    }

    private static string Explain(string error)
    {
        var reason = Terms.Current.Get(GetTerm(error));
        var clips = Clips().Match(error).Groups[1].Value;
        return clips == "" ? reason : string.Format(Terms.Current.Get("EDITOR_CLIP_FORMAT"), clips.Replace(",", ", "), reason);
    }

    private static string GetTerm(string error)
    {
        if (error.Contains(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER)) return "EDITOR_ASSETS_GONE";

        return error.Contains(Constants.ErrorMessage.SOUND_INACCESSIBLE_IDENTIFIER) ? "EDITOR_SOUND_GONE" : "EDITOR_SAVING_FAILED";
    }

    /// <summary>The server's answer names the clips that it is about by their numbers.</summary>
    [GeneratedRegex("\"Clips\":\\[([\\d,]+)\\]")]
    private static partial Regex Clips();
}
