using Common;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Chats;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace Modules.Chat;

/// <summary>
/// Sends what is written in each chat, one message after the other, wherever its writer goes meanwhile. What can't be sent is a draft
/// again.
/// </summary>
public sealed class ChatOutbox(
    IChatService chatService, IChatRavura ravura, ChatDrafts drafts, LocalUserDataHolder localUser, SnackBarHelper snackBarHelper,
    ChatLocalization localization)
{
    public event Action<SentMessage>? Arrived;

    /// <summary>The messages that were on their way in a chat are drafts again, for this reason.</summary>
    public event Action<long, Result>? Returned;

    /// <summary>What is sent while another message is on its way follows it.</summary>
    public async void Send(SentMessage message)
    {
        var chatId = message.ChatId;

        // Else the server would take another photo for the one whose answer got lost.
        if (drafts.FindLost(chatId) is { } lost && lost.Photo != message.Photo) ravura.SettleMessage(chatId);

        drafts.AddSent(message);
        if (drafts.OnTheirWay(chatId).Count > 1) return;

        while (drafts.OnTheirWay(chatId) is [var next, ..])
        {
            var result = await chatService.PostMessage(chatId, next.ToModel());
            if (result.IsRequestCanceled) return; // its writer has logged out

            if (result.IsError)
            {
                TakeBack(chatId, result);
                return;
            }

            drafts.ForgetSent(next, (result as Result<ChatMessage>)?.Model?.Id);
            Arrived?.Invoke(next);
        }
    }

    /// <summary>What a chat shows by now need not be sent again, although its answer got lost.</summary>
    public void ForgetArrived(IChatModel chat)
    {
        if (drafts.FindLost(chat.ChatId) is not { } lost || !lost.IsAmong(chat.Messages, localUser.GroupId)) return;

        drafts.ForgetLost(chat.ChatId);
        ravura.SettleMessage(chat.ChatId);
        Arrived?.Invoke(lost);
    }

    private void TakeBack(long chatId, Result result)
    {
        drafts.TakeBack(chatId, mayHaveArrived: result.IsLost);
        Returned?.Invoke(chatId, result);
        var isShown = result.IsLost && drafts.FindLost(chatId) is null;
        if (!isShown) ReportFailure(result);
    }

    private void ReportFailure(Result result)
    {
        var code = ServerError.ReadCode(result.ErrorMessage);
        snackBarHelper.ShowFailSnackBar(
            MessageRefusal.Explain(result) ?? (code is { Length: > 0 } ? code : localization.SendFailedSnackbarMessage));
    }
}
