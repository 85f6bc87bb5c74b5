/*
 * Forwards chat, message and report requests to a single chat service, which BuildChatServices
 * creates. Nearly all methods go through Ask, with a lambda naming the service call and, for
 * reads, the caller's token passed both to the service and to Ask. SettleMessage is the exception:
 * it calls the service directly and returns nothing. Posting is handled by a separate object that
 * is created first and given to the chat service, and that object needs the uploader and assets
 * cache from BuildFileServices.
 */
using Ravura.Authorization;
using Ravura.ClientServer.Chat;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using Ravura.Scripts.ClientServer.Chat;

namespace Ravura;

/// <summary>Chats.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// Null until BuildChatServices has run, which is why SettleMessage has to test it.
    /// </summary>
    private IChatService? _chatService;

    public Task<ChatCreationResult> CreateChat(SaveChatModel model) => Ask(_chatService, service => service.CreateChat(model));

    public Task<Result> UpdateChat(long chatId, SaveChatModel model) => Ask(_chatService, service => service.UpdateChat(chatId, model));

    public Task<Result> InviteChatMembers(InviteMembersModel model) => Ask(_chatService, service => service.InviteChatMembers(model));

    public Task<Result> LeaveChat(long chatId) => Ask(_chatService, service => service.LeaveChat(chatId));

    /// <summary>
    /// The offset comes first, then the count: (40, 20) skips 40 chats and takes 20.
    /// GetMessageReports keeps the same order after its chat id.
    /// </summary>
    public Task<ArrayResult<ChatShortInfo>> GetMyChats(int skip, int take, CancellationToken token = default) =>
        Ask(_chatService, service => service.GetMyChats(skip, take, token), token);

    public Task<Result<ChatInfo>> GetChatById(long id, CancellationToken token = default) =>
        Ask(_chatService, service => service.GetChatById(id, token), token);

    public Task<Result<ChatInfo>> GetDirectMessageChatByGroupId(long groupId, CancellationToken token = default) =>
        Ask(_chatService, service => service.GetDirectMessageChatByGroupId(groupId, token), token);

    public Task<CountResult> GetChatUnreadMessagesCount(CancellationToken token = default) =>
        Ask(_chatService, service => service.GetChatUnreadMessagesCount(token), token);

    /// <summary>
    /// The older count stands before the newer one, while the character and task lists put takeNext
    /// before takePrevious. Both are ints, so a call copied from there compiles with the two sides
    /// exchanged.
    /// </summary>
    public Task<ArrayResult<ChatMessage>> GetChatMessages(
        long chatId, long? target, int takeOlder, int takeNewer, CancellationToken token = default) =>
        Ask(_chatService, service => service.GetChatMessages(chatId, target, takeOlder, takeNewer, token), token);

    public Task<ArrayResult<MessageReport>> GetMessageReports(long chatId, int skip, int take, CancellationToken token = default) =>
        Ask(_chatService, service => service.GetMessageReports(chatId, skip, take, token), token);

    public Task<ArrayResult<ReportReason>> GetMessageReportReasons(CancellationToken token = default) =>
        Ask(_chatService, service => service.GetMessageReportReasons(token), token);

    public Task<Result> LikeMessage(long chatId, long messageId) => Ask(_chatService, service => service.LikeMessage(chatId, messageId));

    public Task<Result> UnlikeMessage(long chatId, long messageId) =>
        Ask(_chatService, service => service.UnlikeMessage(chatId, messageId));

    /// <summary>
    /// Overload for one chat, named by chatId. The overload below has no id parameter, so whatever
    /// addresses its message has to be in the model.
    /// </summary>
    public Task<Result> PostMessage(long chatId, AddMessageModel model) =>
        Ask(_chatService, service => service.PostMessage(chatId, model));

    public Task<Result> PostMessage(SendMessageToGroupsModel model) => Ask(_chatService, service => service.PostMessage(model));

    /// <summary>
    /// Runs synchronously and bypasses Ask, so there is no result to inspect. With no chat service
    /// built, the ?. makes it do nothing.
    /// </summary>
    public void SettleMessage(long chatId) => _chatService?.SettleMessage(chatId);

    public Task<Result> ReportMessage(long chatId, ReportMessageModel model) =>
        Ask(_chatService, service => service.ReportMessage(chatId, model));

    /// <summary>
    /// One method covers both directions: true hides and false shows again. CloseMessageReport
    /// works the same way with isClosed, whereas likes use two separate methods.
    /// </summary>
    public Task<Result> SetReportMessageHidden(long chatId, long reportId, bool isHidden) =>
        Ask(_chatService, service => service.SetReportMessageHidden(chatId, reportId, isHidden));

    public Task<Result> CloseMessageReport(long chatId, long reportId, bool isClosed) =>
        Ask(_chatService, service => service.CloseMessageReport(chatId, reportId, isClosed));

    public Task<Result> DeleteMessage(long chatId, long messageId) =>
        Ask(_chatService, service => service.DeleteMessage(chatId, messageId));

    public Task<Result> MuteChatNotifications(long chatId, MuteChatTimeOptions option) =>
        Ask(_chatService, service => service.MuteChatNotifications(chatId, option));

    /// <summary>
    /// Has to follow BuildFileServices, because the uploader and cache are passed on without a null
    /// check.
    /// </summary>
    private void BuildChatServices(IHostProvider hosts)
    {
        // Shared by both constructors, so the posting service and the chat service cannot drift
        // apart on the endpoint name.
        const string END_POINT = "chat";
        // Created before the chat service because it is one of that service's constructor
        // arguments.
        var messages = new PostMessageService(hosts.ChatServerHost, _requestHelper, _serializer, _filesUploader!, _assetsCache!, END_POINT);
        _chatService = new ChatService(hosts.ChatServerHost, _requestHelper, _serializer, messages, END_POINT);
    }
}
