/*
 * Sends a published video to chats and friends, or hands its link to the share sheet of the
 * device. Share opens the popup in which receivers are chosen, and Send runs when the choice is
 * confirmed. While the message is on its way a wait overlay lies over that popup, and a snack bar
 * tells the outcome. ShareLinkNativeAsync is independent of both and only turns the sheet's
 * callback into a task.
 */
using Engine.Device;
using Modules.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SharingPage;

/// <summary>Shares a published video: to chats and friends, or its link with the world outside.</summary>
public sealed class VideoSharingHelper(
    IChatService chatService, PopupManager popupManager, PopupManagerHelper popupManagerHelper, SnackBarHelper snackBarHelper,
    LocalUserDataHolder localUser, FeedLocalization localization, ShareToPopupLocalization shareToPopupLocalization,
    PublishingLocalization publishingLocalization)
{
    public void Share(Video video) =>
        popupManager.ShowPopup(new ShareToPopupConfiguration(chosen => Send(video, chosen), shareToPopupLocalization.SendButton)
        {
            VideoId = video.Id,
            OwnVideo = video.GroupId == localUser.GroupId,
            BlockConfirmButtonIfNoSelection = true,
        }, onTop: true);

    /// <summary>False when the user closed the share sheet without sharing.</summary>
    public Task<bool> ShareLinkNativeAsync(string personalizedVideoUrl)
    {
        // Completed by the sheet's callback, which may come only once, since SetResult throws on a
        // second call.
        var sharing = new TaskCompletionSource<bool>();
        new ShareSheet().SetLink(personalizedVideoUrl).SetCallback(result => sharing.SetResult(result == ShareResult.Shared)).Open();
        return sharing.Task;
    }

    private async void Send(Video video, ShareDestinationData destinations)
    {
        // The keyboard can still press the button below the overlay.
        if (popupManager.IsPopupOpen(PopupType.WaitVideoSharingPopup)) return;

        // Turns false once the overlay is closed, so that a late answer doesn't try to hide it
        // again. The message itself isn't cancelled by that, and its outcome is still told.
        var isAwaited = true;
        popupManagerHelper.ShowWaitVideoPublishOverlay(onClosed: () =>
        {
            isAwaited = false;
            popupManager.ClosePopupByType(PopupType.ShareTo);
        });
        var result = await chatService.PostMessage(destinations.ToMessage(video.Id));

        // Receivers that were missed are named first, even if the result counts as a success. A
        // result that is neither success nor error, and names nobody, is passed over in silence.
        if (destinations.FindMissed(result) is { } missed)
            snackBarHelper.ShowInformationSnackBar(string.Format(publishingLocalization.MessageSentToSome, ShareDestinationPreview.NamesOf(missed)));
        else if (result.IsSuccess) snackBarHelper.ShowSuccessDarkSnackBar(localization.VideoShareSuccessSnackbarMessage);
        if (result.IsError)
            snackBarHelper.ShowFailSnackBar(MessageRefusal.Explain(result) ?? localization.VideoShareFailedSnackbarMessage);
        if (isAwaited) popupManagerHelper.HideWaitVideoPublishOverlay();
    }
}
