/*
 * Saves, lists, deletes and restores copies of the login file, which lie as .ses files in a folder
 * of their own. FindSession looks a tester's number up in a listing read afresh each time, so
 * deleting session 1 turns session 2 into the new 1. Loading runs through Logout first; only its
 * success callback copies the saved file over the login file, signs in again and moves to the next
 * page.
 */
using Engine.Files;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.DeveloperTools;

/// <summary>Keeps copies of the stored login, so that testers change accounts without typing. They count from 1, oldest first.</summary>
public sealed class ConsoleSessionManager(
    IRavura ravura, LocalUserDataHolder localUser, PageManager pageManager, UserAccountManager accounts)
{
    private const string SAVED_SESSIONS_FOLDER = "SavedSessions";

    private static string LoginFile => Path.Combine(World.Current.Settings.DataFolder, "user_data");

    /// <summary>
    /// CreateDirectory also returns a folder that exists already, so the listing works even before
    /// anything was saved.
    /// </summary>
    private static DirectoryInfo Folder =>
        Directory.CreateDirectory(Path.Combine(World.Current.Settings.DataFolder, SAVED_SESSIONS_FOLDER));

    private static string[] SaveFiles => [.. Folder.GetFiles("*.ses").OrderBy(file => file.CreationTimeUtc).Select(file => file.FullName)];

    private string CurrentUser => $"{localUser.NickName} {localUser.GroupId} {ravura.Environment}";

    public void SaveSession()
    {
        if (!File.Exists(LoginFile))
        {
            Log.Warning("No active session");
            return;
        }

        // Characters that may not suit a file name become underscores: "Al/ex 12 Stage" gives
        // "Al_ex 12 Stage.ses". Saving the same user in the same environment again overwrites the
        // earlier copy.
        var name = string.Concat(CurrentUser.Select(letter => char.IsLetterOrDigit(letter) || letter is ' ' or '-' ? letter : '_'));
        File.Copy(LoginFile, SafeFile.PathInside(Folder.FullName, name + ".ses"), overwrite: true);
        Log.Info("User session saved");
    }

    public void DeleteSession(int index)
    {
        if (FindSession(index) is not { } file) return;

        File.Delete(file);
        Log.Info($"User session {Path.GetFileName(file)} deleted");
    }

    public void ListStoredSessions()
    {
        var files = SaveFiles;
        Log.Info(ravura.Profile is null ? "No active session" : $"Current user: {CurrentUser}");
        Log.Info($"Stored user sessions: {files.Length}");
        foreach (var (index, file) in files.Index()) Log.Info($"{index + 1} {Path.GetFileName(file)}");
    }

    public void LoadSessionByFileIndex(int index)
    {
        if (FindSession(index) is { } file) accounts.Logout(() => LogIn(file), reason => Log.Error("Log out failed:\n" + reason));
    }

    private static string? FindSession(int index)
    {
        // Numbers start at 1, the array at 0. For 0, a negative number or one past the end
        // ElementAtOrDefault gives null, which callers take as nothing to do.
        var file = SaveFiles.ElementAtOrDefault(index - 1);
        if (file is null) Log.Warning($"There is no session {index}");
        return file;
    }

    private async void LogIn(string sessionFile)
    {
        Log.Info("Loading user session: " + Path.GetFileName(sessionFile));
        // The copy has to be in place before the reload, which signs in with the last saved user.
        File.Copy(sessionFile, LoginFile, overwrite: true);
        var result = await ravura.ReloadLastSavedUserAndLogin();
        if (!result.IsSuccess)
        {
            Log.Error("Log in failed:\n" + result.ErrorMessage);
            // The previous account is already logged out here, so a failed login leads to
            // onboarding rather than back.
            pageManager.MoveNext(new OnBoardingPageArgs());
            return;
        }

        await accounts.OnLoggedIn();
        Log.Info("Log in success");
        pageManager.MoveNext(new LoadingPageArgs
        {
            OnDataFetchedAction = () => pageManager.MoveNext(new UserProfileArgs(showBackButton: false, showNavigationBar: true)),
        });
    }
}
