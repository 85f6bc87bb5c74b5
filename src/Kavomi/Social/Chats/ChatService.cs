using Ravura.Models.ClientServer.Chat;
using Ravura.Results;

namespace Modules.Chat;

/// <summary>Posts messages from anywhere in the program, and lets open chats know at once.</summary>
public interface IChatService
{
    event Action MessagePosted;

    Task<Result> PostMessage(long chatId, AddMessageModel model);

    /// <summary>To several chats and users, each of whom gets it in a chat of their own.</summary>
    Task<Result> PostMessage(SendMessageToGroupsModel model);
}

public sealed class ChatService(IRavura ravura) : IChatService
{
    public event Action? MessagePosted;

    public Task<Result> PostMessage(long chatId, AddMessageModel model) => Announce(ravura.PostMessage(chatId, model));

    public Task<Result> PostMessage(SendMessageToGroupsModel model) => Announce(ravura.PostMessage(model));

    private async Task<Result> Announce(Task<Result> posting)
    {
        var result = await posting;
        if (result.IsSuccess) MessagePosted?.Invoke();
        return result;
    }
}

internal sealed class ChatServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<ChatService>();
        container.Bind<ChatDrafts>();
        container.Bind<ChatOutbox>();
        container.Bind<ChatStarter>();
    }
}
