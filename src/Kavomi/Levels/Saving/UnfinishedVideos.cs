using Common;
using Models;
using Modules.LocalStorage;

namespace Modules.TempSaves.Manager;

/// <summary>
/// Keeps what the user is making on this device, in case the program ends before it is saved. It waits for him, also when somebody else
/// logs him out.
/// </summary>
public sealed class UnfinishedVideos(TempFileManager files, IAuthRavura ravura, UnsentVideoMessages messages) : IUserDataKeeper
{
    private const string EDITED_PATH = Constants.FileDefaultPaths.LEVEL_TEMP_PATH;

    private readonly KeptLevels _setAside = new(files, ravura, Constants.FileDefaultPaths.SAVE_FOLDER + "/VideosSetAside.txt");

    /// <summary>The video in the editors, or one that was set aside in an earlier run.</summary>
    public Level? Find()
    {
        if (ReadEdited() is { } level && IsOwn(level))
        {
            if (level.DraftKey is null) Keep(level); // with one from now on: former versions of the program gave it none
            return level;
        }

        LeaveToMaker();
        var setAside = _setAside.ReadAll();
        if (setAside.FindLast(IsOwn) is not { } own) return null;

        Keep(own);
        _setAside.Write(setAside.FindAll(other => other != own));
        return own;
    }

    public void Keep(Level level) => files.SaveDataLocally(_setAside.Sign(level), EDITED_PATH);

    public void Forget() => files.RemoveTempFile(EDITED_PATH);

    /// <summary>Makes room for the next video, until <see cref="ForgetSetAside"/> tells that this one is safe.</summary>
    public void SetAside(Level level)
    {
        _setAside.Add(level, former => former.DraftKey == level.DraftKey);
        if (ReadEdited()?.DraftKey == level.DraftKey) Forget(); // only now, since the program may end at any line
    }

    public void ForgetSetAside(Level level) => _setAside.RemoveOwn(kept => kept.DraftKey == level.DraftKey);

    /// <summary>
    /// Of the video in the editors. False while one that was set aside or a message needs its own: these stay, whoever has made it.
    /// </summary>
    public bool TryDeleteFiles()
    {
        Forget();
        if (_setAside.IsEmpty && !messages.NeedFiles)
        {
            LocalStorageManager.DeleteFiles();
            return true;
        }

        if (!messages.IsOneUnderWay && _setAside.FindFiles() is { } ofVideos && messages.FindFiles() is { } ofMessages)
            LocalStorageManager.DeleteFilesExcept([.. ofVideos, .. ofMessages]);
        return false;
    }

    /// <summary>Of all that waits on this device, whoever has made it.</summary>
    public HashSet<string?> ReadDraftKeys() =>
        [ReadEdited()?.DraftKey, .. _setAside.ReadAll().Select(video => video.DraftKey), .. messages.ReadDraftKeys()];

    public bool IsOwn(Level level) => _setAside.IsOwn(level);

    /// <summary>The next user may begin a video of his own before anybody looks for an earlier one.</summary>
    public void LeaveToMaker()
    {
        if (ReadEdited() is not { } level) return;

        if (level.GroupId != 0) _setAside.Write([.. _setAside.ReadAll(), level]);
        Forget();
    }

    /// <summary>Their files go at the logout.</summary>
    public void DeleteUserData()
    {
        if (ReadEdited() is { } level && IsOwn(level)) Forget();
        _setAside.RemoveAllOwn();
    }

    private Level? ReadEdited() => files.GetData<Level>(EDITED_PATH);
}
