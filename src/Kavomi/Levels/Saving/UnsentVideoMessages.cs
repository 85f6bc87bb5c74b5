using Common;
using Extensions;
using Models;
using Ravura.Models.VideoServer;

namespace Modules.TempSaves.Manager;

/// <summary>
/// Keeps video messages on this device until they are sent or given up. They wait for their makers beyond the program's end and a logout:
/// no list of the server's has them.
/// </summary>
public sealed class UnsentVideoMessages(TempFileManager files, IRavura ravura) : IUserDataOwner, IUserDataKeeper
{
    private const int RECENT_VIDEOS = 20;
    private const int RECENT_CHATS = 5;
    private const int RECENT_MESSAGES = 20;

    private readonly KeptLevels _kept = new(files, ravura, Constants.FileDefaultPaths.SAVE_FOLDER + "/UnsentMessages.txt");

    /// <summary>In their editor or on their way.</summary>
    private readonly HashSet<long> _current = [];

    /// <summary>One of anybody needs files that lie on this device only.</summary>
    public bool NeedFiles => _kept.ReadAll().Exists(IsOnlyHere);

    /// <summary>Its editor may still know files that the kept message doesn't name.</summary>
    public bool IsOneUnderWay => _kept.ReadAll().Exists(message => _current.Contains(message.Id) && IsOnlyHere(message));

    /// <summary>One of the user that was left before it was sent.</summary>
    public Level? Find() => _kept.ReadAll().Find(message => _kept.IsOwn(message) && !_current.Contains(message.Id));

    public IEnumerable<string?> ReadDraftKeys() => _kept.ReadAll().Select(message => message.DraftKey);

    public bool Holds(long levelId) => _kept.ReadAll().Exists(message => message.Id == levelId && _kept.IsOwn(message));

    /// <inheritdoc cref="KeptLevels.FindFiles"/>
    public List<string>? FindFiles() => _kept.FindFiles();

    /// <param name="message">As it is by now.</param>
    /// <param name="formerId">Saving it may have changed its id.</param>
    public void Keep(Level message, long formerId)
    {
        _current.Add(message.Id);
        _kept.Add(message, former => former.Id == message.Id || former.Id == formerId);
    }

    public void Forget(long levelId) => _kept.RemoveOwn(message => message.Id == levelId);

    /// <summary>Its editor was left before it opened again.</summary>
    public void Leave(long levelId) => _current.Remove(levelId);

    /// <summary>On the user's profile or in a chat: the program may have ended before it heard so. Then it need not wait any longer.</summary>
    /// <returns>Null when not all of them could be read, and none of those that could has it.</returns>
    public async Task<bool?> ForgetIfArrived(Level message)
    {
        var hasArrived = await HasArrived(message);
        if (hasArrived is true) Forget(message.Id);
        return hasArrived;
    }

    public void ClearUserData() => _current.Clear();

    public void DeleteUserData() => _kept.RemoveAllOwn();

    /// <summary>Also when the server has it with another background.</summary>
    private static bool IsOnlyHere(Level message) => message.Id <= 0
        || (message.Event ?? []).Any(ev => ev.GetPhoto() is { Id: < 0 } || ev.GetVideo() is { Id: < 0 });

    private async Task<bool?> HasArrived(Level message)
    {
        if (IsOnlyHere(message)) return false;

        var answer = await ravura.GetMyVideoListAsync(targetVideo: null, RECENT_VIDEOS, 0);
        if (answer.IsSuccess && answer.Models.Any(video => video.LevelId == message.Id && !video.IsPublishedAsMessage())) return true;

        var wasSent = await WasSentToChat(message);
        return answer.IsSuccess || wasSent is true ? wasSent : null;
    }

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
        var user = ravura.Profile?.GroupId ?? 0;
        var sent = lists.SelectMany(list => list.Models ?? []).Where(entry => entry.Group?.Id == user).Select(entry => entry.VideoId);
        isAllRead &= lists.All(list => list.IsSuccess);
        foreach (var videoId in sent.OfType<long>().Distinct())
        {
            var answer = await ravura.GetVideoAsync(videoId);
            if (answer.IsSuccess && answer.ResultObject.LevelId == message.Id) return true;

            isAllRead &= !answer.IsLost;
        }

        return isAllRead ? false : null;
    }
}
