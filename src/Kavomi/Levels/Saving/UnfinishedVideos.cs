using Common;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;

namespace Modules.TempSaves.Manager;

/// <summary>
/// Keeps what the user is making on this device, in case the program ends before it is saved. It waits for him, also when somebody else
/// logs him out.
/// </summary>
public sealed class UnfinishedVideos(TempFileManager files, IRavura ravura, UnsentVideoMessages messages) : IUserDataKeeper
{
    private const string EDITED_PATH = Constants.FileDefaultPaths.LEVEL_TEMP_PATH;

    private readonly KeptLevels _setAside = new(files, ravura, Constants.FileDefaultPaths.SAVE_FOLDER + "/VideosSetAside.txt");

    /// <summary>The video in the editors, or one that was set aside in an earlier run.</summary>
    public Level? Find()
    {
        if (ReadEdited() is { } level && IsOwn(level)) return level;

        var setAsideAt = _setAside.SavedAt;
        LeaveToMaker();
        var setAside = _setAside.ReadAll();
        if (setAside.FindLast(IsOwn) is not { } own) return null;

        Keep(own);
        files.SetTimeOfSaving(EDITED_PATH, setAsideAt);
        _setAside.Write(setAside.FindAll(other => other != own));
        return own;
    }

    public void Keep(Level level) => files.SaveDataLocally(_setAside.Sign(level), EDITED_PATH);

    public void Forget() => files.RemoveTempFile(EDITED_PATH);

    /// <summary>
    /// The program may have ended before it heard that the video in the editors was saved. What was edited since goes on as the same draft.
    /// Whoever goes on with what was a draft before makes no second one.
    /// </summary>
    public async Task<bool> HasBecomeDraft(Level video, CancellationToken token)
    {
        if (video.Id > 0) return false;

        // A remix has no time of its own: its takes are as long as those of an earlier one.
        var editedAt = files.GetTimeOfSaving(EDITED_PATH);
        var search = await ravura.FindNewDraftOf(video, video.CreatedTime == default ? editedAt : video.CreatedTime, token);
        if (search.Model is not { } draft) return false;
        if (draft.CreatedTime >= editedAt) return true;

        video.Id = draft.Id;
        return false;
    }

    /// <summary>Makes room for the next video, until <see cref="ForgetSetAside"/> tells that this one is safe.</summary>
    public void SetAside(Level level)
    {
        _setAside.Add(level);
        Forget();
    }

    public void ForgetSetAside(long levelId) => _setAside.RemoveOwn(levelId);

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

    public bool IsOwn(Level level) => _setAside.IsOwn(level);

    /// <summary>The next user may begin a video of his own before anybody looks for an earlier one.</summary>
    public void LeaveToMaker()
    {
        if (ReadEdited() is not { } level) return;

        // It is removed last, since the program may end at any line.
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
