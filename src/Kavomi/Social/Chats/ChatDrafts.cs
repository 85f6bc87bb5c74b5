using Common;
using Modules.TempSaves.Manager;
using Newtonsoft.Json;

namespace Modules.Chat;

/// <summary>A message as it was typed.</summary>
/// <param name="Newest">The last message that the chat had before.</param>
public sealed record SentText(long ChatId, long? Newest, string Typed);

/// <summary>What was typed into each chat and may not have arrived there. It outlives the program, but not the login.</summary>
public sealed class ChatDrafts(TempFileManager files, IRavura ravura) : IUserDataOwner
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/ChatDrafts.txt";

    private Drafts? _drafts;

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

    /// <summary>Somebody else may have used this device before.</summary>
    private Drafts Own
    {
        get
        {
            var user = ravura.Profile?.GroupId ?? 0;
            if (_drafts?.User != user) _drafts = files.GetData<Drafts>(PATH);
            if (_drafts?.User != user) _drafts = new Drafts { User = user };
            return _drafts;
        }
    }

    /// <summary>The message whose text is a draft again since its answer got lost. The chat may show it all the same.</summary>
    public SentText? FindLost(long chatId) => Own.Lost.GetValueOrDefault(chatId);

    public void ForgetLost(long chatId)
    {
        if (Own.Lost.Remove(chatId)) Save();
    }

    /// <summary>All that was typed is on its way.</summary>
    public void Send(SentText message)
    {
        Own.Sent.Add(message);
        Own.Texts.Remove(message.ChatId);
        Own.Lost.Remove(message.ChatId);
        Save();
    }

    public void ForgetSent(SentText message)
    {
        if (Own.Sent.Remove(message)) Save();
    }

    /// <summary>What was to follow a refused message waits with it, each in a line of its own before what was typed since.</summary>
    public void TakeBack(IReadOnlyList<SentText> messages, string typedSince, bool mayHaveArrived)
    {
        foreach (var message in messages) Own.Sent.Remove(message);
        TakeBack(Own, messages, typedSince, mayHaveArrived);
        Save();
    }

    public void ClearUserData()
    {
        _drafts = null;
        files.RemoveTempFile(PATH);
    }

    private static void TakeBack(Drafts drafts, IReadOnlyList<SentText> messages, string typedSince, bool mayHaveArrived)
    {
        var first = messages[0];
        var texts = messages.Select(message => message.Typed).Append(typedSince);
        drafts.Texts[first.ChatId] = string.Join('\n', texts.Where(text => text.Length > 0));
        if (mayHaveArrived) drafts.Lost[first.ChatId] = first;
    }

    /// <summary>Once the program has ended, nobody hears the answers to what is on its way now.</summary>
    private void Save() => Guarded.Run(() =>
    {
        var kept = new Drafts { User = Own.User, Texts = new(Own.Texts.Where(draft => draft.Value.Length > 0)), Lost = new(Own.Lost) };
        foreach (var messages in Own.Sent.GroupBy(message => message.ChatId))
            TakeBack(kept, [.. messages], this[messages.Key], mayHaveArrived: true);
        files.SaveDataLocally(kept, PATH);
    });

    private sealed class Drafts
    {
        public long User { get; init; }
        public Dictionary<long, string> Texts { get; init; } = [];
        public Dictionary<long, SentText> Lost { get; init; } = [];

        /// <summary>On their way, the oldest first.</summary>
        [JsonIgnore]
        public List<SentText> Sent { get; } = [];
    }
}
