using Engine.Files;

namespace UIManaging.Pages.Chats;

/// <summary>A word about good manners above each new chat, until the user closes it there.</summary>
public sealed class ChatIntroHandler : Component
{
    private const string INTRO_KEY = "Kavomi.DirectMessages.IntroMessage";

    private long _chatId;

    private string Key => $"{INTRO_KEY}.{_chatId}";

    public void Initialize(long chatId)
    {
        _chatId = chatId;
        SceneObject.SetActive(!Preferences.Current.Has(Key));
    }

    public void Close()
    {
        Preferences.Current.Set(Key, 1);
        SceneObject.SetActive(false);
    }
}
