namespace Modules.Chat;

/// <summary>What was typed into each chat and not sent yet.</summary>
public sealed class ChatDrafts : IUserDataOwner
{
    private readonly Dictionary<long, string> _texts = [];

    public string this[long chatId]
    {
        get => _texts.GetValueOrDefault(chatId, "");
        set => _texts[chatId] = value;
    }

    public void ClearUserData() => _texts.Clear();
}
