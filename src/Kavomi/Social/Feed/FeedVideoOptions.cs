using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.VideoSharing;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>What users can do with their own videos: say who may watch them, save them on the device, and delete them.</summary>
public sealed class FeedVideoOptions : BaseContextDataView<FeedVideoModel>
{
    private const int VIDEO_MESSAGE_LEVEL = 2;

    private static readonly VideoAccess[] CHOICES = [VideoAccess.Public, VideoAccess.ForFriends, VideoAccess.ForFollowers, VideoAccess.Private];

    [Expected] private Sheet _sheet = null!;
    [Expected] private Button _privacyButton = null!;
    [Expected] private Label _access = null!;
    [Expected] private SaveVideoButton _saveButton = null!;
    [Expected] private Button _deleteButton = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private FeedLocalization _localization = null!;

    public event Action? OnVideoDeleted;

    public event Action<long, VideoAccess>? OnPrivacyChangedEvent;

    private Video Video => ContextData!.Video;

    protected override void OnCreated()
    {
        _privacyButton.OnClick += ChoosePrivacy;
        _deleteButton.OnClick += AskBeforeDeletion;
    }

    protected override void OnInitialized()
    {
        _access.Text = AccessUtils.ToText(Video.Access);
        _saveButton.Initialize(new SaveVideoButtonArgs(Video.Id));
        _sheet.Open();
    }

    private void ChoosePrivacy()
    {
        var video = Video;
        _sheet.Close();
        _popupManager.SetupPopup(new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.ActionSheetDark,
            Description = _localization.VideoPrivacyQuestion,
            MainVariantIndexes = [Array.IndexOf(CHOICES, video.Access)],
            Variants = [.. CHOICES.Select(access => new KeyValuePair<string, Action?>(AccessUtils.ToText(access), () => OnResultSelected(video, access)))],
        });
        _popupManager.ShowPopup(PopupType.ActionSheetDark);
    }

    /// <summary>Others can go on using a template only as long as they may watch the video that it was made from.</summary>
    private void OnResultSelected(Video video, VideoAccess access)
    {
        if (access == video.Access) return;
        if (video.GeneratedTemplateId is null || access == VideoAccess.Public)
        {
            ChangeVideoPrivacy(video, access);
            return;
        }

        _popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = _localization.VideoPrivacyPopupTitle,
            Description = _localization.VideoPrivacyPopupDescription,
            YesButtonText = _localization.VideoPrivacyPopupConfirmButton,
            NoButtonText = _localization.VideoPrivacyPopupCancelButton,
            OnYes = () => ChangeVideoPrivacy(video, access),
        });
    }

    private void ChangeVideoPrivacy(Video video, VideoAccess access) => _videoManager.ChangeVideoPrivacy(
        video,
        access,
        [.. (video.TaggedGroups ?? []).Select(tagged => tagged.GroupId)],
        () =>
        {
            _snackBarHelper.ShowInformationSnackBar(string.Format(_localization.VideoPrivacyUpdateSuccessSnackbarMessageFormat, AccessUtils.ToText(access)));
            OnPrivacyChangedEvent?.Invoke(video.Id, access);
        },
        () => _snackBarHelper.ShowInformationSnackBar(_localization.VideoPrivacyUpdateFailedSnackbarMessage));

    private void AskBeforeDeletion()
    {
        var video = Video;
        _sheet.Close();
        _popupManager.SetupPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = _localization.DeleteVideoPopupTitle,
            Description = video.LevelId is null || video.LevelTypeId == VIDEO_MESSAGE_LEVEL ? _localization.DeleteVideoPopupUploadedOrMessageDescription
                : video.GeneratedTemplateId is not null ? _localization.DeleteVideoPopupTemplateDescription
                : _localization.DeleteVideoPopupDescription,
            YesButtonText = _localization.DeleteVideoPopupConfirmButton,
            YesButtonSetTextColorRed = true,
            NoButtonText = _localization.DeleteVideoPopupCancelButton,
            OnYes = () => DeleteVideo(video.Id),
        });
        _popupManager.ShowPopup(PopupType.DialogDark);
    }

    private async void DeleteVideo(long videoId)
    {
        _popupManager.SetupPopup(new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = _localization.VideoDeleteLoadingTitle });
        _popupManager.ShowPopup(PopupType.Loading);
        var isDeleted = await _videoManager.DeleteVideo(videoId);
        _popupManager.ClosePopupByType(PopupType.Loading);
        if (isDeleted)
        {
            OnVideoDeleted?.Invoke();
            _snackBarHelper.ShowInformationSnackBar(_localization.VideoDeletedSnackbarMessage);
        }
        else _snackBarHelper.ShowFailSnackBar(_localization.VideoDeleteFailedSnackbarMessage);
    }
}
