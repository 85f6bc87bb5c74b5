using Common;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Newtonsoft.Json.Linq;
using Ravura.Models.VideoServer;

namespace Modules.TempSaves.Manager;

/// <summary>
/// Keeps what the user is making on this device, in case the program ends before it is saved or sent. Nobody else is given it.
/// </summary>
public sealed class UnfinishedVideos(TempFileManager files, IRavura ravura)
{
    private const string MESSAGES_PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/UnsentMessages.txt";
    private const string SET_ASIDE_PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/VideosSetAside.txt";

    private const int RECENT_VIDEOS = 20;
    private const int RECENT_CHATS = 5;
    private const int RECENT_MESSAGES = 20;

    /// <summary>Messages that are in their editor or on their way.</summary>
    private readonly HashSet<long> _messagesOfThisRun = [];

    /// <summary>Known longer than his login, at whose end only what is his own is forgotten.</summary>
    private long _latestUser;

    private long User => ravura.Profile is { GroupId: > 0 and var user } ? _latestUser = user : 0;

    /// <summary>The video in the editors, or one that was set aside in an earlier run.</summary>
    public Level? Find()
    {
        var (level, setAside) = (ReadEdited(), Read(SET_ASIDE_PATH));
        if (level is not null && IsOwn(level)) return level;

        var (own, setAsideAt) = (setAside.FindLast(IsOwn), files.GetTimeOfSaving(SET_ASIDE_PATH));
        if (level is not null)
        {
            // Somebody else's waits for him: his login was ended elsewhere. It is removed last, since the program may end at any line.
            setAside.Insert(0, level);
            Write(SET_ASIDE_PATH, setAside);
            Forget();
        }

        if (own is null) return null;

        Keep(own);
        files.SetTimeOfSaving(Constants.FileDefaultPaths.LEVEL_TEMP_PATH, setAsideAt);
        Write(SET_ASIDE_PATH, setAside.FindAll(other => other != own));
        return own;
    }

    public void Keep(Level level) => files.SaveDataLocally(Sign(level), Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

    public void Forget() => files.RemoveTempFile(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

    /// <summary>
    /// The program may have ended before it heard that the video in the editors was saved. Whoever goes on with what was a draft before
    /// makes no second one.
    /// </summary>
    public async Task<bool> HasBecomeDraft(Level video, CancellationToken token)
    {
        if (video.Id > 0) return false;

        var keptAt = files.GetTimeOfSaving(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
        return await ravura.FindDraftOf(video, keptAt, token) > 0;
    }

    /// <summary>Makes room for the next video, until <see cref="ForgetSetAside"/> tells that this one is safe.</summary>
    public void SetAside(Level level)
    {
        Add(SET_ASIDE_PATH, level);
        Forget();
    }

    public void ForgetSetAside(long levelId) =>
        Write(SET_ASIDE_PATH, Read(SET_ASIDE_PATH).FindAll(level => level.Id != levelId || !IsOwn(level)));

    /// <summary>
    /// Of the video in the editors. False while one that was set aside or a message needs its own, since all lie together.
    /// </summary>
    public bool TryDeleteFiles()
    {
        Forget();
        if (files.FileExists(SET_ASIDE_PATH) || Read(MESSAGES_PATH).Exists(IsOnlyHere)) return false;

        LocalStorageManager.DeleteFiles();
        return true;
    }

    /// <summary>A video message that was not sent before the program ended or the user logged out. No list of the server's has it.</summary>
    public Level? FindMessage() => Read(MESSAGES_PATH).Find(message => IsOwn(message) && !_messagesOfThisRun.Contains(message.Id));

    public bool HoldsMessage(long levelId) => Read(MESSAGES_PATH).Exists(message => message.Id == levelId && IsOwn(message));

    /// <summary>On the user's profile or in a chat: the program may have ended before it heard so.</summary>
    /// <returns>Null when not all of them could be read, and none of those that could has it.</returns>
    public async Task<bool?> HasArrived(Level message)
    {
        if (IsOnlyHere(message)) return false;

        var answer = await ravura.GetMyVideoListAsync(targetVideo: null, RECENT_VIDEOS, 0);
        if (answer.IsSuccess && answer.Models.Any(video => video.LevelId == message.Id && !video.IsPublishedAsMessage())) return true;

        var wasSent = await WasSentToChat(message);
        return answer.IsSuccess || wasSent is true ? wasSent : null;
    }

    public void KeepMessage(Level message)
    {
        ForgetMessage(message.Id);
        _messagesOfThisRun.Add(message.Id);
        Add(MESSAGES_PATH, message);
    }

    public void ForgetMessage(long levelId)
    {
        var messages = Read(MESSAGES_PATH);
        if (messages.RemoveAll(message => message.Id == levelId && IsOwn(message)) > 0) Write(MESSAGES_PATH, messages);
    }

    public bool IsOwn(Level level) => level.GroupId == 0 || level.GroupId == User;

    /// <summary>
    /// What lies on this device only goes with the login. Messages that the server has wait for their sender, and what is somebody else's
    /// waits for him.
    /// </summary>
    public void ForgetAtLogout()
    {
        Write(SET_ASIDE_PATH, [.. Read(SET_ASIDE_PATH).Append(ReadEdited()).OfType<Level>().Where(IsOfAnother)]);
        Write(MESSAGES_PATH, Read(MESSAGES_PATH).FindAll(message => IsOfAnother(message) || !IsOnlyHere(message)));
        TryDeleteFiles();
        _messagesOfThisRun.Clear();
    }

    /// <summary>Also when the server has it with another background.</summary>
    private static bool IsOnlyHere(Level message) => message.Id <= 0
        || (message.Event ?? []).Any(ev => ev.GetPhoto() is { Id: < 0 } || ev.GetVideo() is { Id: < 0 });

    /// <summary>
    /// No list but the chat itself names a video that was sent there. Whoever reads a chat has seen its messages, so those with new ones
    /// are left alone.
    /// </summary>
    private async Task<bool?> WasSentToChat(Level message)
    {
        var (recent, crew) = (await ravura.GetMyChats(0, RECENT_CHATS), await ravura.GetMyCrewChat());
        var isAllRead = recent.IsSuccess && !crew.IsLost;
        var chats = (recent.Models ?? []).Append(crew.Model).Where(chat => chat is { NewMessagesCount: 0 });
        var lists = await Task.WhenAll(chats.Select(chat => ravura.GetChatMessages(chat.Id, target: null, RECENT_MESSAGES, takeNewer: 0)));
        var sent = lists.SelectMany(list => list.Models ?? []).Where(entry => entry.Group?.Id == User).Select(entry => entry.VideoId);
        isAllRead &= lists.All(list => list.IsSuccess);
        foreach (var videoId in sent.OfType<long>().Distinct())
        {
            var answer = await ravura.GetVideoAsync(videoId);
            if (answer.IsSuccess && answer.ResultObject.LevelId == message.Id) return true;

            isAllRead &= !answer.IsLost;
        }

        return isAllRead ? false : null;
    }

    private bool IsOfAnother(Level level) => level.GroupId != 0 && level.GroupId != _latestUser;

    private Level? ReadEdited() => files.GetData<Level>(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

    private List<Level> Read(string path) => files.GetData<List<Level>>(path) ?? [];

    private void Add(string path, Level level) => files.SaveDataLocally(Read(path).Select(JObject.FromObject).Append(Sign(level)), path);

    private void Write(string path, IReadOnlyCollection<Level> levels)
    {
        if (levels.Count > 0) files.SaveDataLocally(levels, path);
        else files.RemoveTempFile(path);
    }

    /// <summary>Levels that came from the server name nobody, or their first author.</summary>
    private JObject Sign(Level level)
    {
        var signed = JObject.FromObject(level);
        signed[nameof(Level.GroupId)] = User;
        return signed;
    }
}
