using Common;
using Modules.TempSaves.Manager;
using Newtonsoft.Json;

namespace Modules.Chat;

/// <summary>
/// What was typed into each chat and may not have arrived there. It waits for its writer. A message is in one of five
/// states:
/// <code>
/// typed        its text is the chat's draft
/// on its way   sent, and not answered yet
/// arrived      the server has it: only the last one's id is kept
/// lost         no answer came: its text is a draft again, though the chat may show it
/// returned     refused or lost with an attachment, which waits until there is room for it in the input
/// </code>
/// </summary>
public sealed class ChatDrafts(TempFileManager files, IAuthRavura ravura) : IUserDataOwner, IUserDataKeeper
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/ChatDrafts.txt";

    private readonly UserFile<Drafts> _kept = new(files, ravura, PATH);

    public string this[long chatId]
    {
        get => Own.Texts.GetValueOrDefault(chatId, "");
        set
        {
            if (this[chatId] == value) return;

            Own.Texts[chatId] = value;
            Save();
        }
    }

    private Drafts Own => _kept.Own;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<SentMessage> OnTheirWay(long chatId) => Own.Sent.FindAll(message => message.ChatId == chatId);

    /// <summary>The message whose text is a draft again since its answer got lost. The chat may show it all the same.</summary>
    public SentMessage? FindLost(long chatId) => Own.Lost.GetValueOrDefault(chatId);

    public void ForgetLost(long chatId)
    {
        if (Own.Lost.Remove(chatId)) Save();
    }

    /// <summary>All that was typed is on its way.</summary>
    public void AddSent(SentMessage message)
    {
        Own.Sent.Add(After(Own.Arrived.GetValueOrDefault(message.ChatId), message));
        Own.Texts.Remove(message.ChatId);
        Own.Lost.Remove(message.ChatId);
        Save();
    }

    /// <param name="message">The one that has arrived.</param>
    /// <param name="id">What the server calls it.</param>
    public void ForgetSent(SentMessage message, long? id)
    {
        if (!Own.Sent.Remove(message)) return;

        if (id is { } arrived)
        {
            Own.Arrived[message.ChatId] = arrived;
            Own.Sent = Own.Sent.ConvertAll(next => next.ChatId == message.ChatId ? After(arrived, next) : next);
        }

        Save();
    }

    /// <summary>What was to follow a refused message waits with it, each in a line of its own before what was typed since.</summary>
    public void TakeBack(long chatId, bool mayHaveArrived)
    {
        var messages = OnTheirWay(chatId);
        if (messages is []) return; // their writer has deleted his account

        Own.Sent.RemoveAll(message => message.ChatId == chatId);
        Own.Returned[chatId] = [.. messages.Where(message => message.HasAttachment), .. GetReturned(chatId)];
        TakeBack(Own, messages, this[chatId], mayHaveArrived);
        Save();
    }

    /// <summary>Those whose attachments, which are no part of the text, wait for room.</summary>
    public SentMessage[] GetReturned(long chatId) => Own.Returned.GetValueOrDefault(chatId, []);

    /// <summary>Has what was chosen since wait behind them.</summary>
    public void AddToReturned(SentMessage chosen) => Own.Returned[chosen.ChatId] = [.. GetReturned(chosen.ChatId), chosen];

    /// <summary>One after the other.</summary>
    public SentMessage? TakeReturned(long chatId)
    {
        if (GetReturned(chatId) is not [var next, .. var others]) return null;

        Own.Returned[chatId] = others;
        return next;
    }

    public void ClearUserData() => _kept.Close();

    public void DeleteUserData() => _kept.DeleteOwn();

    /// <summary>A chat may not show yet what has arrived there.</summary>
    private static SentMessage After(long arrived, SentMessage message) =>
        arrived > (message.Newest ?? 0) ? message with { Newest = arrived } : message;

    private static void TakeBack(Drafts drafts, IReadOnlyList<SentMessage> messages, string typedSince, bool mayHaveArrived)
    {
        var first = messages[0];
        var texts = messages.Select(message => message.Typed).Append(typedSince);
        drafts.Texts[first.ChatId] = string.Join('\n', texts.Where(text => text.Length > 0));
        if (mayHaveArrived) drafts.Lost[first.ChatId] = first;
    }

    /// <summary>Once the program has ended, nobody hears the answers to what is on its way now.</summary>
    private void Save()
    {
        var kept = new Drafts { User = Own.User, Texts = new(Own.Texts.Where(draft => draft.Value.Length > 0)), Lost = new(Own.Lost) };
        foreach (var messages in Own.Sent.GroupBy(message => message.ChatId))
            TakeBack(kept, [.. messages], this[messages.Key], mayHaveArrived: true);
        _kept.Save(kept);
    }

    private sealed class Drafts : UserRecord
    {
        public Dictionary<long, string> Texts { get; init; } = [];
        public Dictionary<long, SentMessage> Lost { get; init; } = [];

        /// <summary>On their way, the oldest first.</summary>
        [JsonIgnore]
        public List<SentMessage> Sent { get; set; } = [];

        /// <summary>The last message that is known to have arrived in each chat.</summary>
        [JsonIgnore]
        public Dictionary<long, long> Arrived { get; } = [];

        [JsonIgnore]
        public Dictionary<long, SentMessage[]> Returned { get; } = [];
    }
}
