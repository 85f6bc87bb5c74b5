using Ravura.ClientServer.Chat;

namespace Ravura;

/// <summary>Chats and their messages. The app posts with a service of its own, so that open chats hear of it.</summary>
public interface IChatRavura : IChatService;
