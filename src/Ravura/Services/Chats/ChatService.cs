/*
 * Covers chats, their messages and reports with one request per call, all under an end point given
 * to the constructor. Changes are sent in three ways: plainly, through SendInTurn where a later
 * choice must not be overtaken by an earlier one, and through SendOnce where a repeat must not
 * count twice. Messages to a single chat are left to PostMessageService, while messages to groups
 * are sent here. Reads take a cancellation token; changes offer none.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Chat;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.Scripts.ClientServer.Chat;

namespace Ravura.ClientServer.Chat;

/// <summary>The user's chats, their messages, and complaints about them.</summary>
public interface IChatService
{
    /// <summary>Two people have one chat: asked for again, it is answered again.</summary>
    Task<ChatCreationResult> CreateChat(SaveChatModel model);

    Task<Result> UpdateChat(long chatId, SaveChatModel model);
    Task<Result> InviteChatMembers(InviteMembersModel model);
    Task<Result> LeaveChat(long chatId);
    Task<ArrayResult<ChatShortInfo>> GetMyChats(int skip, int take, CancellationToken token = default);
    Task<Result<ChatInfo>> GetChatById(long id, CancellationToken token = default);
    Task<Result<ChatInfo>> GetDirectMessageChatByGroupId(long groupId, CancellationToken token = default);
    Task<CountResult> GetChatUnreadMessagesCount(CancellationToken token = default);

    /// <summary>Newest first. Older messages begin with the target itself, newer ones after it.</summary>
    Task<ArrayResult<ChatMessage>> GetChatMessages(
        long chatId, long? target, int takeOlder, int takeNewer, CancellationToken token = default);

    Task<ArrayResult<MessageReport>> GetMessageReports(long chatId, int skip, int take, CancellationToken token = default);
    Task<ArrayResult<ReportReason>> GetMessageReportReasons(CancellationToken token = default);
    Task<Result> LikeMessage(long chatId, long messageId);
    Task<Result> UnlikeMessage(long chatId, long messageId);

    /// <summary>A success is a <see cref="Result{T}"/> with the stored message.</summary>
    Task<Result> PostMessage(long chatId, AddMessageModel model);

    /// <summary>A success is a <see cref="Result{T}"/> with the <see cref="MissedReceivers"/>, or none when all have got it.</summary>
    Task<Result> PostMessage(SendMessageToGroupsModel model);

    /// <summary>A message has arrived whose answer got lost: the same words once more are another one.</summary>
    void SettleMessage(long chatId);

    Task<Result> ReportMessage(long chatId, ReportMessageModel model);
    Task<Result> SetReportMessageHidden(long chatId, long reportId, bool isHidden);
    Task<Result> CloseMessageReport(long chatId, long reportId, bool isClosed);
    Task<Result> DeleteMessage(long chatId, long messageId);
    Task<Result> MuteChatNotifications(long chatId, MuteChatTimeOptions option);
}

internal sealed class ChatService(
    string host, IRequestHelper requestHelper, ISerializer serializer, PostMessageService postMessageService, string endPoint)
    : ServiceBase(host, requestHelper, serializer), IChatService
{
    /// <summary>
    /// The answer is a bare number, which ChatCreationResult.Result wraps for the caller. SendOnce
    /// fits the promise that a repeated request leads to the same chat.
    /// </summary>
    public async Task<ChatCreationResult> CreateChat(SaveChatModel model) =>
        ChatCreationResult.Result(await SendOnce<long>(ChatUrl(), model));

    public Task<Result> UpdateChat(long chatId, SaveChatModel model) => SendPutRequest(ChatUrl($"/{chatId}"), model);

    public Task<Result> InviteChatMembers(InviteMembersModel model) => SendPostRequest(ChatUrl("/invites"), model);

    public Task<Result> LeaveChat(long chatId) => SendDeleteRequest(ChatUrl($"/{chatId}"));

    public Task<ArrayResult<ChatShortInfo>> GetMyChats(int skip, int take, CancellationToken token = default) =>
        SendRequestForListModels<ChatShortInfo>(ChatUrl($"/my?skip={skip}&take={take}"), token);

    public Task<Result<ChatInfo>> GetChatById(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<ChatInfo>(ChatUrl($"/{id}"), token);

    /// <summary>
    /// The id here is that of a group, not of a chat, and the segment "private" keeps the two
    /// lookups apart.
    /// </summary>
    public Task<Result<ChatInfo>> GetDirectMessageChatByGroupId(long groupId, CancellationToken token = default) =>
        SendRequestForSingleModel<ChatInfo>(ChatUrl($"/private/{groupId}"), token);

    public Task<CountResult> GetChatUnreadMessagesCount(CancellationToken token = default) =>
        SendRequestForCountModel(ChatUrl("/message/unread/count"), token);

    /// <summary>
    /// A null target is written as nothing: chat 7 with takeOlder 20 and takeNewer 0 gives
    /// "/7/message?target=&amp;takeOlder=20&amp;takeNewer=0".
    /// </summary>
    public Task<ArrayResult<ChatMessage>> GetChatMessages(
        long chatId, long? target, int takeOlder, int takeNewer, CancellationToken token = default) =>
        SendRequestForListModels<ChatMessage>(
            ChatUrl($"/{chatId}/message?target={target}&takeOlder={takeOlder}&takeNewer={takeNewer}"), token);

    public Task<ArrayResult<MessageReport>> GetMessageReports(long chatId, int skip, int take, CancellationToken token = default) =>
        SendRequestForListModels<MessageReport>(ChatUrl($"/{chatId}/reports?skip={skip}&take={take}"), token);

    public Task<ArrayResult<ReportReason>> GetMessageReportReasons(CancellationToken token = default) =>
        SendRequestForListModels<ReportReason>(ChatUrl("/report/reasons"), token);

    /// <summary>
    /// The url serves as the key for the turn as well. UnlikeMessage uses the same one, so a quick
    /// like and unlike of a message go out in the order they were made, and the last one decides.
    /// </summary>
    public Task<Result> LikeMessage(long chatId, long messageId)
    {
        var url = MessageLikesUrl(chatId, messageId);
        return SendInTurn(url, () => SendPostRequest(url));
    }

    /// <summary>
    /// Must keep the same key as LikeMessage; with a key of its own it could overtake the like.
    /// </summary>
    public Task<Result> UnlikeMessage(long chatId, long messageId)
    {
        var url = MessageLikesUrl(chatId, messageId);
        return SendInTurn(url, () => SendDeleteRequest(url));
    }

    public Task<Result> PostMessage(long chatId, AddMessageModel model) => postMessageService.PostMessage(chatId, model);

    /// <summary>
    /// The await is needed: a task of Result&lt;T&gt; cannot be returned as a task of Result,
    /// though its awaited value can. The type argument is nullable because the answer may hold no
    /// missed receivers.
    /// </summary>
    public async Task<Result> PostMessage(SendMessageToGroupsModel model) =>
        await SendOnce<MissedReceivers?>(ChatUrl("/message"), model);

    /// <summary>
    /// The key is the message url of this chat, which is not the "/message" url of the group
    /// overload, so group messages are not settled by this.
    /// </summary>
    public void SettleMessage(long chatId) => Settle(ChatUrl($"/{chatId}/message"));

    /// <summary>
    /// Goes through SendOnce, so that reporting again after a lost answer need not file a second
    /// report.
    /// </summary>
    public Task<Result> ReportMessage(long chatId, ReportMessageModel model) => SendOnce(ChatUrl($"/{chatId}/report"), model);

    /// <summary>
    /// The flag is part of the path and is written as "True" or "False", so one method both hides a
    /// report and shows it again.
    /// </summary>
    public Task<Result> SetReportMessageHidden(long chatId, long reportId, bool isHidden) =>
        SendPostRequest(ChatUrl($"/{chatId}/report/{reportId}/hidden/{isHidden}"));

    /// <summary>
    /// Works like the hidden flag: false opens the report again by the same path pattern.
    /// </summary>
    public Task<Result> CloseMessageReport(long chatId, long reportId, bool isClosed) =>
        SendPostRequest(ChatUrl($"/{chatId}/report/{reportId}/closed/{isClosed}"));

    public Task<Result> DeleteMessage(long chatId, long messageId) => SendDeleteRequest(ChatUrl($"/{chatId}/message/{messageId}"));

    /// <summary>
    /// The key leaves out the option, as each option has a url of its own. With the url as key, two
    /// choices for one chat would not wait for each other and the older could win. The option is
    /// sent as its number, so renumbering the enum changes the request.
    /// </summary>
    public Task<Result> MuteChatNotifications(long chatId, MuteChatTimeOptions option) =>
        SendInTurn($"muting of {chatId}", () => SendPostRequest(ChatUrl($"/{chatId}/mute/{(int)option}")));

    /// <summary>
    /// Used as both address and key by the two like methods, so it must depend on nothing but the
    /// two ids.
    /// </summary>
    private string MessageLikesUrl(long chatId, long messageId) => ChatUrl($"/{chatId}/message/{messageId}/like");

    /// <summary>
    /// Paths bring their own leading slash, since endPoint and path are joined as they are. An
    /// empty path gives the address of the chats themselves.
    /// </summary>
    private string ChatUrl(string path = "") => ConcatUrl(Host, endPoint + path);
}
