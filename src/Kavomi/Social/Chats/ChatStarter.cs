using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.Chat;

/// <summary>
/// Makes chats. Who no longer waits for one, or has heard no answer, and soon asks for the same people again means the same chat.
/// </summary>
public sealed class ChatStarter(IChatRavura ravura, SnackBarHelper snackBars, ChatLocalization texts) : IUserDataOwner
{
    private static readonly TimeSpan REMEMBERED_FOR = TimeSpan.FromMinutes(5);

    private readonly List<Start> _starts = [];

    /// <summary>A chat is there that nobody waits for any more.</summary>
    public event Action? MadeUnseen;

    /// <param name="members">Their ids, with the user's own.</param>
    /// <param name="isAwaited">Whether its maker is still led into the chat once it is there.</param>
    public async Task<ChatCreationResult> Make(IEnumerable<long> members, Func<bool> isAwaited)
    {
        List<long> ids = [.. members];
        _starts.RemoveAll(former => former.Making is not { IsCompleted: false } && Time.UtcNow - former.BeganAt > REMEMBERED_FOR);
        var start = _starts.Find(former => former.Members.ToHashSet().SetEquals(ids));
        if (start is null) _starts.Add(start = new Start(ids, Time.UtcNow));

        // The order of the first try, since the server knows a repeated request by its words.
        var result = await (start.Making ??= ravura.CreateChat(new SaveChatModel { GroupIds = [.. start.Members] }));
        if (result.IsLost) start.Making = null;
        else if (!result.IsSuccess || isAwaited()) _starts.Remove(start);
        else MadeUnseen?.Invoke();
        return result;
    }

    /// <summary>The server leaves out whom the user can't reach, such as somebody who has just blocked him.</summary>
    public async void TellWhoIsMissing(long chatId, IReadOnlyCollection<GroupShortInfo> chosen)
    {
        var chat = await ravura.GetChatById(chatId);
        if (!chat.IsSuccess) return;

        var missing = chosen.ExceptBy(chat.Model.Members.Select(member => member.Id), user => user.Id).Select(user => user.Nickname).ToArray();
        if (missing.Length > 0) snackBars.ShowInformationSnackBar(string.Format(texts.NotAddedSnackbarMessageFormat, string.Join(", ", missing)));
    }

    public void ClearUserData() => _starts.Clear();

    private sealed class Start(List<long> members, DateTime beganAt)
    {
        public List<long> Members => members;

        public DateTime BeganAt => beganAt;

        public Task<ChatCreationResult>? Making { get; set; }
    }
}
