using Common;
using Models;
using Modules.LocalStorage;
using Newtonsoft.Json.Linq;

namespace Modules.TempSaves.Manager;

/// <summary>
/// Keeps what the user is making on this device, in case the program ends before it is saved or sent. Nobody else is given it.
/// </summary>
public sealed class UnfinishedVideos(TempFileManager files, IRavura ravura)
{
    private const string MESSAGES_PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/UnsentMessages.txt";

    /// <summary>Messages that are on their way.</summary>
    private readonly HashSet<long> _sentInThisRun = [];

    private long User => ravura.Profile?.GroupId ?? 0;

    /// <summary>The video in the editors.</summary>
    public Level? Find() =>
        files.GetData<Level>(Constants.FileDefaultPaths.LEVEL_TEMP_PATH) is { } level && IsOwn(level) ? level : null;

    public void Keep(Level level) => files.SaveDataLocally(Sign(level), Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

    public void Forget() => files.RemoveTempFile(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

    /// <summary>A video message that an earlier run of the program has not sent. The server has it, but in no list.</summary>
    public Level? FindMessage() => ReadMessages().Find(message => IsOwn(message) && !_sentInThisRun.Contains(message.Id));

    public void KeepMessage(Level message)
    {
        ForgetMessage(message.Id);
        _sentInThisRun.Add(message.Id);
        files.SaveDataLocally(ReadMessages().Select(JObject.FromObject).Append(Sign(message)), MESSAGES_PATH);
    }

    public void ForgetMessage(long levelId)
    {
        var messages = ReadMessages();
        if (messages.RemoveAll(message => message.Id == levelId) == 0) return;

        if (messages.Count > 0) files.SaveDataLocally(messages, MESSAGES_PATH);
        else files.RemoveTempFile(MESSAGES_PATH);
    }

    public bool IsOwn(Level level) => level.GroupId == 0 || level.GroupId == User;

    public void ForgetAll()
    {
        LocalStorageManager.DeleteFiles();
        Forget();
        files.RemoveTempFile(MESSAGES_PATH);
    }

    private List<Level> ReadMessages() => files.GetData<List<Level>>(MESSAGES_PATH) ?? [];

    /// <summary>Levels that came from the server name nobody, or their first author.</summary>
    private JObject Sign(Level level)
    {
        var signed = JObject.FromObject(level);
        signed[nameof(Level.GroupId)] = User;
        return signed;
    }
}
