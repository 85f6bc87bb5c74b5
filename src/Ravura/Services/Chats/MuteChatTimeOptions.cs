namespace Ravura.Scripts.ClientServer.Chat;

/// <summary>For how long a chat stays silent.</summary>
public enum MuteChatTimeOptions
{
    None = 0,
    Permanent = 1,
    For15Minutes = 2,
    For1Hour = 3,
    For8Hours = 4,
    For24Hours = 5,
}
