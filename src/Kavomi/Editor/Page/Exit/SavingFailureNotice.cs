using Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

public static class SavingFailureNotice
{
    /// <summary>Tells why the server did not take a level. The user can go on with it.</summary>
    public static void ShowSavingFailed(this SnackBarHelper snackBars, string error)
    {
        Log.Error("The level was not saved: " + error);
        snackBars.ShowFailSnackBar(Terms.Current.Get(GetTerm(error)));
    }

    private static string GetTerm(string error)
    {
        if (error.Contains(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER)) return "EDITOR_ASSETS_GONE";

        return error.Contains(Constants.ErrorMessage.SOUND_INACCESSIBLE_IDENTIFIER) ? "EDITOR_SOUND_GONE" : "EDITOR_SAVING_FAILED";
    }
}
