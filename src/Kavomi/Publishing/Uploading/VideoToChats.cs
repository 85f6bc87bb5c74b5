/*
 * Posts a published video to the chosen chats and users, and keeps a video message in memory until
 * it has been sent. OnPublished has to run before ShareVideoToChats for a message, because only a
 * registered one gets the dialog with another try when posting fails; any other video gets a snack
 * bar. From that dialog the user sends again, picks other receivers or gives up, and the first two
 * lead back into ShareVideoToChats. Once a message is sent, or an ordinary video is published, the
 * local records of its level are forgotten.
 */
using Modules.Chat;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Ravura.Models;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>Sends a new video to the chats and users that were chosen with it.</summary>
public sealed class VideoToChats(
    IChatService chatService, UnsentVideoMessages unsentMessages, DraftChoices draftChoices, PublicationNote note, SecondTry secondTry,
    PopupManager popupManager, SnackBarHelper snackBars, PublishingLocalization texts, ShareToPopupLocalization shareTexts) : IUserDataOwner
{
    /// <summary>Videos that nobody finds but in a chat.</summary>
    private readonly Dictionary<long, Video> _messages = [];

    /// <summary>
    /// Ids of videos for which sending was begun. An id stays here after a failure, until
    /// ClearUserData.
    /// </summary>
    private readonly HashSet<long> _sent = [];

    /// <summary>A video message is unfinished until it has been sent.</summary>
    public void OnPublished(Video video)
    {
        // An ordinary video is finished once published, so its records go now; those of a message
        // are still needed if sending fails.
        if (video.IsPublishedAsMessage()) _messages[video.Id] = video;
        else Forget(video);
    }

    /// <summary>Also while it is still on its way to them.</summary>
    public bool HasReceivers(long videoId) => _sent.Contains(videoId);

    public async Task ShareVideoToChats(long videoId, MessagePublishInfo? messagePublishInfo)
    {
        if (!ExitToChatPageStateHelper.HasUserSelectedDirectMessageVideoSend(messagePublishInfo)) return;

        // Added before the await, so that HasReceivers is already true while the request runs. A
        // retry adds the same id again without effect.
        _sent.Add(videoId);
        var destinations = new ShareDestinationData(messagePublishInfo!.ShareDestination);
        var result = await chatService.PostMessage(destinations.ToMessage(videoId, messagePublishInfo.MessageText));
        if (result.IsSuccess)
        {
            // Finds nothing for an ordinary video, whose records were cleared in OnPublished.
            if (_messages.Remove(videoId, out var sent)) Forget(sent);
            // The post can succeed as a whole and still miss some receivers, who are then named to
            // the user.
            if (destinations.FindMissed(result) is { } missed)
                snackBars.ShowInformationSnackBar(string.Format(texts.MessageSentToSome, ShareDestinationPreview.NamesOf(missed)));
            else snackBars.ShowSuccessDarkSnackBar(texts.MessageSent);
            return;
        }

        // A result that is neither success nor error ends here silently, and a message stays in
        // _messages.
        if (!result.IsError) return;

        Log.Error($"Failed to post message: {result.ErrorMessage}");
        var problem = MessageRefusal.Explain(result) ?? texts.MessageNotSent;
        // Not registered as a message, so there is nothing to rescue and the snack bar is enough.
        if (!_messages.TryGetValue(videoId, out var message))
        {
            snackBars.ShowFailSnackBar(problem);
            return;
        }

        if (message.LevelId is { } level) note.Remove(new(level)); // its maker hears of it now
        var isReceiverGone = MessageRefusal.IsReceiverGone(result);
        // Having a level is not enough to be a draft: a level of the type VIDEO_MESSAGE does not
        // count as one.
        var isDraft = message.LevelId is not null && message.LevelTypeId != ServerConstants.LevelType.VIDEO_MESSAGE;
        // A draft gives StaysDraft, and a level of the type VIDEO_MESSAGE gives NotKept. Without a
        // level the text is empty if the receiver is gone, else TrySameText.
        var whatIsLeft = isDraft ? texts.StaysDraft : message.LevelId is not null ? texts.NotKept : isReceiverGone ? "" : texts.TrySameText;
        Offer();

        // When the receiver is gone the same destination would fail again, so the retry button
        // opens the choice of others instead.
        void Offer() => secondTry.Offer(
            problem, whatIsLeft, isReceiverGone ? ChooseOthers : Retry, GiveUp, isReceiverGone ? texts.ChooseReceivers : null);

        void Retry() => _ = ShareVideoToChats(videoId, messagePublishInfo);

        void ChooseOthers()
        {
            var isAnswered = false;
            popupManager.ShowPopup(new ShareToPopupConfiguration(chosen =>
            {
                // Set before the popup is closed, so that an OnCancelled raised by the closing
                // does not bring the offer back.
                isAnswered = true;
                popupManager.ClosePopupByType(PopupType.ShareTo);
                _ = ShareVideoToChats(videoId, new MessagePublishInfo
                {
                    MessageText = messagePublishInfo.MessageText, ShareDestination = new ShareDestination(chosen.Chats, chosen.Users),
                });
            }, shareTexts.SendButton)
            {
                BlockConfirmButtonIfNoSelection = true,
                OnCancelled = () =>
                {
                    // Cancelling the choice leads back to the dialog, so the message is not
                    // dropped without the user giving up.
                    if (!isAnswered) Offer();
                    isAnswered = true;
                },
            });
        }

        void GiveUp()
        {
            // A draft keeps its records, as the user can still go on with it. Without a level
            // Forget does nothing.
            if (!isDraft) Forget(message);
        }
    }

    /// <summary>Nothing on this device waits for it any more.</summary>
    public void Forget(long levelId)
    {
        unsentMessages.Forget(levelId);
        draftChoices.Forget(levelId);
        note.Remove(new(levelId));
    }

    public void ClearUserData()
    {
        // Empties only what this object holds in memory; the unsent messages, draft choices and
        // notes are not touched.
        _messages.Clear();
        _sent.Clear();
    }

    private void Forget(Video video)
    {
        if (video.LevelId is { } levelId) Forget(levelId);
    }
}
