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
    private const string SET_ASIDE_PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/VideosSetAside.txt";

    /// <summary>Goes with the files of the last unfinished video.</summary>
    private static string ContinuedPath => LocalStorageManager.GetLocalStoragePath() + "/ContinuedDrafts.txt";

    private readonly KeptLevels _setAside = new(files, ravura, SET_ASIDE_PATH);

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
        _setAside.WriteRemaining(setAside.FindAll(other => other != own));
        return own;
    }

    public void Keep(Level level) => files.SaveDataLocally(_setAside.Sign(level), EDITED_PATH);

    public void Forget() => files.RemoveTempFile(EDITED_PATH);

    /// <summary>The program may end before it hears whether a new video was saved.</summary>
    public void NoteSent(long localId, SentDraft sent) => Guarded.Run(() => files.SaveDataLocally(sent, NoteOf(localId)));

    /// <summary>Unless the video is gone meanwhile: the next one may have its id.</summary>
    public void NoteEnded(long localId, SentDraft sent)
    {
        if (files.GetData<SentDraft>(NoteOf(localId))?.CopiedAt == sent.CopiedAt) NoteSent(localId, sent);
    }

    /// <summary>The user has worked on a draft. A video that was set aside, and has become the same one, doesn't replace it.</summary>
    public void NoteContinued(long draftId)
    {
        if (_setAside.IsEmpty || IsContinued(draftId)) return;

        Guarded.Run(() => files.SaveDataLocally(ReadContinued().Append(draftId), ContinuedPath));
    }

    public bool IsContinued(long draftId) => ReadContinued().Contains(draftId);

    /// <summary>For a video that has left the editors. Null too when it was a draft before.</summary>
    public SentDraft? FindSent(Level video)
    {
        if (video.Id >= 0 || files.GetData<SentDraft>(NoteOf(video.Id)) is not { } sent) return null;

        // The program has ended before the answer came.
        if (sent.EndedAt is null) NoteSent(video.Id, sent = sent with { EndedAt = Time.UtcNow });
        return sent;
    }

    /// <summary>Whether a new draft has all of the video in the editors.</summary>
    public async Task<bool> HasBecomeDraft(SentDraft sent, CancellationToken token) =>
        sent.CopiedAt >= files.GetTimeOfSaving(EDITED_PATH)
        && (await ravura.FindDraftOf(sent, token)).Model is > 0 and var draft && draft != sent.DraftId;

    /// <summary>Makes room for the next video, until <see cref="ForgetSetAside"/> tells that this one is safe.</summary>
    public void SetAside(Level level) => SetAside(() => _setAside.Add(level));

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
        {
            var notes = _setAside.ReadAll().Select(video => NoteOf(video.Id)).Append(ContinuedPath);
            LocalStorageManager.DeleteFilesExcept([.. ofVideos, .. ofMessages, .. notes]);
        }

        return false;
    }

    public bool IsOwn(Level level) => _setAside.IsOwn(level);

    /// <summary>The next user may begin a video of his own before anybody looks for an earlier one.</summary>
    public void LeaveToMaker()
    {
        if (ReadEdited() is not { } level) return;

        if (level.GroupId == 0) Forget();
        else SetAside(() => _setAside.Write([.. _setAside.ReadAll(), level]));
    }

    /// <summary>Their files go at the logout.</summary>
    public void DeleteUserData()
    {
        if (ReadEdited() is { } level && IsOwn(level)) Forget();
        _setAside.RemoveAllOwn();
    }

    /// <summary>That is no edit, by whose time <see cref="HasBecomeDraft"/> goes. The one file has the time of the latest.</summary>
    private void SetAside(Action add)
    {
        var editedAt = files.FileExists(EDITED_PATH) ? files.GetTimeOfSaving(EDITED_PATH) : Time.UtcNow;
        if (_setAside.SavedAt > editedAt) editedAt = _setAside.SavedAt;
        add();
        Forget(); // only now, since the program may end at any line
        files.SetTimeOfSaving(SET_ASIDE_PATH, editedAt);
    }

    /// <summary>It goes with the other files of the video, after which the next one may get the same id.</summary>
    private static string NoteOf(long localId) => LocalStorageManager.GetLevelPath(localId) + "/Sent.txt";

    private long[] ReadContinued() => files.GetData<long[]>(ContinuedPath) ?? [];

    private Level? ReadEdited() => files.GetData<Level>(EDITED_PATH);
}
