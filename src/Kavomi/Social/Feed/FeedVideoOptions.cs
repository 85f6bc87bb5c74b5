/*
 * Fills a sheet of options for the video in ContextData: privacy, saving, template editing and
 * deletion for its owner, and reporting for everybody. OnInitialized prepares the buttons and
 * opens the sheet; after that each tap starts a flow of its own. Flows that wait for the server or
 * a dialog may end when ContextData holds another video, so they carry the Video they began with
 * instead of reading the property again. Portraits are loaded in the background and put into the
 * privacy button's lists.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Core;
using Ravura.Models;
using Ravura.Models.ClientServer;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.VideoSharing;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.ReportPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>
/// Any video can be reported. For their own, users also say who may watch them, save them on the device, and delete them.
/// </summary>
public sealed class FeedVideoOptions : BaseContextDataView<FeedVideoModel>
{
    private const float DISABLED_BUTTON_ALPHA = 0.5f;

    [Expected] private Sheet _sheet = null!;
    [Expected] private PrivacyButton _privacyButton = null!;
    [Expected] private SaveVideoButton _saveButton = null!;
    [Expected] private Button _deleteButton = null!;
    [Expected] private Button _editTemplateButton = null!;
    [Expected] private CanvasGroup _editTemplateGroup = null!;
    [Expected] private Button _reportButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private VideoTemplateActions _templateActions = null!;
    [Inject] private PersonalTemplates _personalTemplates = null!;
    [Inject] private DraftChoices _draftChoices = null!;
    [Inject] private FeedLocalization _localization = null!;

    private readonly DelayedRetry _retry;
    /// <summary>
    /// Goes up with each request and down in both callbacks. While it is above 0, OnResultSelected
    /// sends even an unchanged choice, as video.Access may not yet show the outcome.
    /// </summary>
    private int _changesUnderWay;

    /// <summary>
    /// Set up in the constructor because a field initializer can't refer to this. The lambda reads
    /// Video when the retry runs, so it loads for the video shown then.
    /// </summary>
    public FeedVideoOptions() => _retry = new DelayedRetry(this, () => LoadPortraits(Video));

    public event Action<long>? OnVideoDeleted;

    private Video Video => ContextData!.Video;

    public void Close() => _sheet.Close();

    protected override void OnCreated()
    {
        _deleteButton.OnClick += AskBeforeDeletion;
        _reportButton.OnClick += () => _reportButton.Run(Report);
        _editTemplateButton.OnClick += () =>
        {
            _sheet.Close();
            _templateActions.Edit(Video);
        };
    }

    protected override void OnInitialized()
    {
        _retry.Reset();
        // Without a profile the right side is null and the comparison false, so the owner's
        // options stay hidden.
        var isOwner = Video.GroupId == _ravura.Profile?.GroupId;
        foreach (var option in new Component[] { _privacyButton, _saveButton, _editTemplateButton, _deleteButton })
            option.SceneObject.SetActive(isOwner);
        if (isOwner) PrepareOwnerOptions();
        _sheet.Open();
    }

    private void PrepareOwnerOptions()
    {
        // Has to precede LoadPortraits, which takes its users from the lists filled here.
        PreparePrivacyButton(Video);
        LoadPortraits(Video);
        _editTemplateGroup.Alpha = Video.TemplateFromVideo is { AllowFeature: true } ? 1f : DISABLED_BUTTON_ALPHA; // a tap tells why
        _saveButton.Initialize(new SaveVideoButtonArgs(Video.Id));
    }

    /// <summary>Those who may watch already are shown as chosen. The maker always may, and is none of them.</summary>
    private void PreparePrivacyButton(Video video)
    {
        _privacyButton.TaggedUsers = AsUsers(video.TaggedGroups);
        // Tagged users come first and each id stays once: 4 and 6 tagged, 6 and 8 from the other
        // list give 4, 6, 8. The result is a list of its own beside TaggedUsers.
        _privacyButton.SelectedUsers = [.. _privacyButton.TaggedUsers.UnionBy(AsUsers(video.NonCharacterTaggedGroups), user => user.Id)];
        // The callback holds the video, so a choice changes the one it was made for.
        _privacyButton.SelectedCallback = choice => OnResultSelected(video, choice);
        _privacyButton.Access = video.Access;

        List<GroupShortInfo> AsUsers(List<TaggedGroup>? tagged) =>
        [
            .. (tagged ?? []).Where(group => group.GroupId != video.GroupId)
                .Select(group => new GroupShortInfo { Id = group.GroupId, Nickname = group.GroupNickname }),
        ];
    }

    /// <summary>Nobody waits for them: the names are known.</summary>
    private async void LoadPortraits(Video video)
    {
        var chosen = _privacyButton.SelectedUsers;
        if (chosen.Count == 0) return;

        var result = await _ravura.GetProfilesShortInfo([.. chosen.Select(user => user.Id)]);
        if (result.IsError) Log.Error($"Failed to receive tagged and mentioned profiles, reason: {result.ErrorMessage}");
        // An answer for a former video must not be written into the lists, which belong to another
        // one by now.
        if (ContextData?.Video != video) return;

        if (!result.IsSuccess)
        {
            _retry.Schedule();
            return;
        }

        // Users are replaced in place, so their order stays; one without a profile in the answer
        // keeps the entry with just id and name.
        var profiles = result.Profiles.ToDictionary(user => user.Id);
        foreach (var users in new[] { _privacyButton.SelectedUsers, _privacyButton.TaggedUsers })
            for (var i = 0; i < users.Count; i++) users[i] = profiles.GetValueOrDefault(users[i].Id, users[i]);
    }

    /// <summary>Others can go on using a template only as long as they may watch the video that it was made from.</summary>
    private void OnResultSelected(Video video, PrivacyPopupResult choice)
    {
        var access = choice.Access;
        // The same access again counts as a change for tagged groups, since the chosen people may
        // differ. Public on a public video, however, does nothing unless a request is running.
        var isChange = access != video.Access || access == VideoAccess.ForTaggedGroups || _changesUnderWay > 0;
        if (!isChange) return;

        // No question is needed where there is no template, or where Public lets others go on
        // using it.
        if (video.GeneratedTemplateId is null || access == VideoAccess.Public)
        {
            ChangeVideoPrivacy(video, choice);
            return;
        }

        // Declining has no action of its own: nothing is sent, and the video keeps its access.
        _popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = _localization.VideoPrivacyPopupTitle,
            Description = _localization.VideoPrivacyPopupDescription,
            YesButtonText = _localization.VideoPrivacyPopupConfirmButton,
            NoButtonText = _localization.VideoPrivacyPopupCancelButton,
            OnYes = () => ChangeVideoPrivacy(video, choice),
        });
    }

    private void ChangeVideoPrivacy(Video video, PrivacyPopupResult choice)
    {
        _changesUnderWay++;
        _videoManager.ChangeVideoPrivacy(
            video,
            choice.Access,
            [.. choice.SelectedProfiles.Select(user => user.Id)],
            () =>
            {
                _changesUnderWay--;
                OnPrivacyChanged(video, choice);
            },
            () =>
            {
                _changesUnderWay--;
                _snackBarHelper.ShowInformationSnackBar(_localization.VideoPrivacyUpdateFailedSnackbarMessage);
            });
    }

    private void OnPrivacyChanged(Video video, PrivacyPopupResult choice)
    {
        // Tagged people stay out, so that the two lists don't overlap: with 4 tagged and 4 and 8
        // chosen, this holds 8. If TaggedGroups is null, the test yields null, which is not true,
        // and all chosen are taken.
        video.NonCharacterTaggedGroups =
        [
            .. choice.SelectedProfiles
                .Where(user => video.TaggedGroups?.Exists(tagged => tagged.GroupId == user.Id) != true)
                .Select(user => new TaggedGroup { GroupId = user.Id, GroupNickname = user.Nickname }),
        ];
        var message = string.Format(_localization.VideoPrivacyUpdateSuccessSnackbarMessageFormat, AccessUtils.ToText(choice.Access));
        _snackBarHelper.ShowInformationSnackBar(message);
    }

    /// <summary>A video that is gone meanwhile can't be reported.</summary>
    private async Task Report()
    {
        var video = Video;
        var result = await _ravura.GetVideoAsync(video.Id);
        // While the server answered, the user may have closed the sheet or opened it for another
        // video; neither should lead to a report page.
        if (IsDestroyed || !_sheet.IsOpen || ContextData?.Video != video) return;

        _sheet.Close();
        if (result.IsSuccess) _pageManager.MoveNext(new ReportPageArgs(video));
        else _snackBarHelper.ShowVideoFailure(result, _localization.ReportVideoFailedSnackbarMessage);
    }

    private void AskBeforeDeletion()
    {
        var video = Video;
        // The request starts before the deletion, so that KeepChoices can tell a draft that came
        // with it from an older one.
        var formerDraft = FindLatestDraft(); // the deletion itself waits for nothing
        var isUploadedOrMessage = video.LevelId is null || video.LevelTypeId == ServerConstants.LevelType.VIDEO_MESSAGE;
        _sheet.Close();
        _popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = _localization.DeleteVideoPopupTitle,
            Description = isUploadedOrMessage ? _localization.DeleteVideoPopupUploadedOrMessageDescription
                : video.GeneratedTemplateId is not null ? _localization.DeleteVideoPopupTemplateDescription
                : _localization.DeleteVideoPopupDescription,
            YesButtonText = _localization.DeleteVideoPopupConfirmButton,
            YesButtonSetTextColorRed = true,
            NoButtonText = _localization.DeleteVideoPopupCancelButton,
            OnYes = () => DeleteVideo(video, formerDraft),
        });
    }

    private async void DeleteVideo(Video video, Task<long?> formerDraft)
    {
        var result = await _popupManager.ShowLoadingWhile(_localization.VideoDeleteLoadingTitle, _ => _videoManager.DeleteVideo(video.Id));
        if (result.IsSuccess)
        {
            if (video.GeneratedTemplateId is not null) _personalTemplates.Forget();
            // Uploaded videos have no level and messages are left out, so neither has choices to
            // keep. The work isn't awaited, so the snack bar doesn't wait for the drafts.
            if (video is { LevelId: { } level, LevelTypeId: not ServerConstants.LevelType.VIDEO_MESSAGE })
                _ = KeepChoices(video, level, formerDraft);
            OnVideoDeleted?.Invoke(video.Id);
            _snackBarHelper.ShowInformationSnackBar(_localization.VideoDeletedSnackbarMessage);
        }

        if (result.IsError) _snackBarHelper.ShowFailSnackBar(_localization.VideoDeleteFailedSnackbarMessage);
    }

    /// <summary>Its scene is a draft again. One that others need, too, stays as it is, and the draft is a new copy.</summary>
    private async Task KeepChoices(Video deleted, long level, Task<long?> formerDraft)
    {
        // Uses the level's own id at once, for the case that it becomes the draft itself. A copy
        // shows as a higher latest id: former 12 and latest 15 keep 15 too, former 0 accepts a
        // first draft, and null on either side stops there.
        _draftChoices.Keep(level, deleted);
        // Without a copy, an older draft comes first once the latest has been published or given up meanwhile.
        if (await formerDraft is { } former && await FindLatestDraft() is { } latest && latest > former)
            _draftChoices.Keep(latest, deleted);
    }

    /// <returns>0 where there are none, null where nobody knows.</returns>
    private async Task<long?> FindLatestDraft()
    {
        var drafts = await _ravura.GetLevelDrafts(1, 0);
        // An empty answer gives 0, so that a first draft later counts as new; a failed one gives
        // null, so that KeepChoices draws no conclusion from it.
        return drafts.IsSuccess ? drafts.Models.FirstOrDefault()?.Id ?? 0 : null;
    }
}
