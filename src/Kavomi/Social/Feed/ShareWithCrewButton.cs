/*
 * Shares the video of the options sheet with the crew's chat, at once if it is public and after a
 * question otherwise. The crew is checked twice: first in the local profile, which answers without
 * waiting, and then in the model that ShareVideoToCrew refreshes, since the profile may be out of
 * date. The id of the chat comes from that refreshed model, and the outcome is told in a snack
 * bar.
 */
using Modules.Chat;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Sends a video to the chat of the user's crew.</summary>
public sealed class ShareWithCrewButton : Component
{
    private static string NoCrewMessage => Terms.Current.Get("SHARE_NO_CREW");

    [Expected] private Button _button = null!;
    [Expected] private FeedVideoOptions _options = null!;
    [Expected] private Sheet _sheet = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private IChatService _chatService = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private FeedLocalization _localization = null!;

    protected override void OnCreated() => _button.OnClick += OnShareWithCrewButtonClicked;

    private void OnShareWithCrewButtonClicked()
    {
        // Held in a local, so that a yes in the dialog shares the video that was tapped, whatever
        // the options show by then.
        var video = _options.ContextData!.Video;
        if (_localUser.UserProfile?.CrewProfile is null) _snackBarHelper.ShowInformationSnackBar(NoCrewMessage);
        else if (video.Access == VideoAccess.Public) ShareVideoToCrew(video.Id);
        else
        {
            // Whoever gets a video from its maker may watch it.
            var isOwn = video.GroupId == _localUser.GroupId;
            _popupManagerHelper.ShowDialogPopup(
                Terms.Current.Get("SHARE_NOT_PUBLIC_TITLE"), Terms.Current.Get(isOwn ? "SHARE_OWN_NOT_PUBLIC_TEXT" : "SHARE_NOT_PUBLIC_TEXT"),
                Terms.Current.Get("ANSWER_NO"), null, Terms.Current.Get("ANSWER_YES"),
                () => ShareVideoToCrew(video.Id));
        }
    }

    /// <summary>The user may have left the crew on another device.</summary>
    private async void ShareVideoToCrew(long videoId)
    {
        _sheet.Close();
        // Remembered to be compared after the wait; a different id drops the share without a
        // message.
        var user = _localUser.GroupId;
        await _crewService.RefreshCrewDataAsync();
        if (_localUser.GroupId != user) return; // he has logged out, and the crew would be the next one's

        if (_crewService.Model is not { } crew)
        {
            var isMember = _localUser.UserProfile?.CrewProfile is not null; // and the crew could not be read
            _snackBarHelper.ShowInformationSnackBar(isMember ? _localization.VideoShareFailedSnackbarMessage : NoCrewMessage);
            return;
        }

        // The message carries nothing but the video's id.
        var result = await _chatService.PostMessage(crew.ChatId, new AddMessageModel { VideoId = videoId });
        // A refusal that MessageRefusal can explain gets its own words; where Explain gives null,
        // the general message takes their place.
        _snackBarHelper.ShowIfFailed(
            result, "Failed to share a video with the crew: ",
            MessageRefusal.Explain(result) ?? _localization.VideoShareFailedSnackbarMessage);
        if (result.IsSuccess) _snackBarHelper.ShowVideoSharedToCrewSnackBar(() => _pageManager.MoveNext(new CrewPageArgs()));
    }
}
