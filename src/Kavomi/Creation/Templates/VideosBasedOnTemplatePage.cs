/*
 * Fills one screen for either a template or a hashtag, depending on the args that open it.
 * OnDisplayStart sets the title, use count, button and grid, and hands the grid a loader that
 * fetches the videos and builds the args for a feed that starts at one of them. Loading the
 * creator and renaming are both awaited, so each keeps the args it began with and asks IsShowing
 * before it touches the page. Renaming leaves for another page and returns through a callback.
 */
using Common;
using Extensions;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VideosBasedOnTemplatePage;

/// <summary>One template, the videos that were made from it, and a button to make another.</summary>
public sealed class VideosBasedOnTemplatePage : GenericPage<BaseVideoTemplatePageArgs>
{
    /// <summary>
    /// Stands in the place where TemplateVideoListLoader gives a video's index in the grid; the
    /// original video is not looked up there.
    /// </summary>
    private const int ORIGINAL_VIDEO_FEED_INDEX = 10;

    [Expected] private Label _headerText = null!;
    [Expected] private Label _titleText = null!;
    [Expected] private Label _usedText = null!;
    [Expected] private UseTemplateButton _useTemplateButton = null!;
    [Expected] private VideoGrid _videosGrid = null!;
    [Expected] private VideoThumbnail _originalVideoThumbnail = null!;
    [Expected] private Button _originalVideoThumbnailButton = null!;
    [Expected] private SceneObject _hashtagMark = null!;
    [Expected] private SceneObject _templateCreatorGroup = null!;
    [Expected] private UserPortraitView _templateCreatorAvatar = null!;
    [Expected] private Label _templateCreatorName = null!;
    [Expected] private Button _contextMenuButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private FeedLocalization _feedLocalization = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private ITemplateManagingService _templateManagingService = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    /// <summary>
    /// Null on a hashtag page, so members that use it with "!" may run only when a template is
    /// shown.
    /// </summary>
    private TemplateInfo? Template => OpenPageArgs.TemplateInfo;

    public override PageId Id => PageId.VideosBasedOnTemplatePage;

    public void GoBack() => (OpenPageArgs.OnBackButtonRequested ?? Manager.MoveBack)();

    public void OpenCreatorProfile() => Manager.MoveNext(new UserProfileArgs(Template!.CreatorId, nickname: null));

    /// <summary>
    /// Needs a template with an original video. ShowTemplate hides the thumbnail's button without a
    /// template and disables it when OriginalVideoId is 0.
    /// </summary>
    public void OpenOriginalVideo() =>
        Manager.MoveNext(
            new VideosBasedOnTemplateFeedArgs(_videoManager, Template!.OriginalVideoId, ORIGINAL_VIDEO_FEED_INDEX, Template.Id));

    protected override void OnInit(PageManager pageManager) => _contextMenuButton.OnClick += () =>
        _popupManagerHelper.ShowVariantsPopup([new(_feedLocalization.TemplateEditOption, OpenRenaming)]);

    protected override void OnDisplayStart(BaseVideoTemplatePageArgs args)
    {
        ShowTitle(args);
        _usedText.Text = string.Format(_feedLocalization.RemixUsedCounterFormat, args.UsageCount.ToShortenedString());
        ShowTemplate(args.TemplateInfo);
        // Args without a hashtag must carry a TemplateInfo, since the other branch reads its Id
        // unchecked.
        if (args is VideosBasedOnHashtagPageArgs { HashtagInfo: { } hashtag })
        {
            _useTemplateButton.Setup(hashtag);
            _videosGrid.Initialize(new HashtagTemplateVideoListLoader(hashtag, _videoManager, Manager, _ravura));
        }
        else
        {
            _useTemplateButton.Setup(args.TemplateInfo!.Id, args.OnJoinTemplateRequested);
            _videosGrid.Initialize(new TemplateVideoListLoader(args.TemplateInfo.Id, _videoManager, Manager, _ravura));
        }

        base.OnDisplayStart(args);
    }

    /// <summary>
    /// A hashtag named "dance" shows as "#dance", a template of that name as "dance"; a template
    /// without a name leaves the label empty.
    /// </summary>
    private void ShowTitle(BaseVideoTemplatePageArgs args) =>
        _titleText.Text = args.TemplateType == TemplateType.Hashtag ? "#" + args.TemplateName : args.TemplateName ?? "";

    private void ShowTemplate(TemplateInfo? template)
    {
        _headerText.Text = template is null ? _feedLocalization.HashtagPageHeader : _feedLocalization.TemplatePageHeader;
        // Hidden until ShowCreator has a profile, so that the creator from an earlier display does
        // not stay beside a new template.
        _templateCreatorGroup.SetActive(false);
        _originalVideoThumbnailButton.SceneObject.SetActive(template is not null);
        _hashtagMark.SetActive(template is null);
        // Only the template's creator gets the menu. With no profile loaded the comparison is with
        // null and the menu stays hidden.
        _contextMenuButton.SceneObject.SetActive(template is not null && template.CreatorId == _ravura.Profile?.GroupId);
        if (template is null) return;

        _originalVideoThumbnail.Initialize(new VideoThumbnailModel(_ravura.GetTemplateVideoUrl(template), VideoStills.KeyOf(template)));
        _originalVideoThumbnailButton.Enabled = template.OriginalVideoId != 0;
        ShowCreator(template);
    }

    /// <summary>
    /// Leaves the creator group hidden when the id is 0, the request fails or the page has moved on
    /// to other args.
    /// </summary>
    private async void ShowCreator(TemplateInfo template)
    {
        if (template.CreatorId == 0) return;

        // Kept from before the await, because OpenPageArgs may be different once the profile
        // arrives.
        var args = OpenPageArgs;
        var result = await Persistently.Ask(() => _ravura.GetProfile(template.CreatorId), () => IsShowing(args));
        if (!result.IsSuccess || !IsShowing(args)) return;

        _templateCreatorGroup.SetActive(true);
        _templateCreatorName.Text = result.Profile.NickName;
        _templateCreatorAvatar.InitializeFromProfile(result.Profile);
    }

    private void OpenRenaming()
    {
        // The callback runs after this page was left, so it holds on to these args and does not
        // read OpenPageArgs again.
        var args = OpenPageArgs;
        Manager.MoveNext(new EditTemplateFeedPageArgs
        {
            TemplateName = args.TemplateName, IsVideoPublic = true, OpenForRename = true, GenerateTemplate = true,
            NameUpdatedCallback = (_, name) => Rename(args, name),
        });
    }

    private async void Rename(BaseVideoTemplatePageArgs args, string name)
    {
        // An unchanged name costs no request and shows no message.
        if (name == args.TemplateName) return;

        var result = await _templateManagingService.ChangeTemplateName(args.TemplateInfo!, name);
        if (!result.IsSuccess)
        {
            _snackBarHelper.ShowVideoFailure(result, _feedLocalization.TemplateNotAvailableSnackbarMessage);
            return;
        }

        _snackBarHelper.ShowInformationSnackBar(_feedLocalization.TemplateRenameCompletedSnackbarMessage, SnackBarHelper.BRIEF_TIME);
        // Set only after success. Both copies of the name change, so a later display with these
        // args, and other holders of the same TemplateInfo, get the new one.
        args.TemplateName = args.TemplateInfo!.Title = name;
        if (IsShowing(args)) ShowTitle(args);
    }
}

public sealed class TemplateVideoListLoader(long templateId, VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        (await VideoManager.GetVideoForTemplate(templateId, targetId, takeNext, takePrevious, token)).Video;

    /// <summary>
    /// The index is the video's place among the loaded models, counted from 0: with ids 7, 9 and
    /// 12, video 12 gives 2.
    /// </summary>
    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) =>
        new VideosBasedOnTemplateFeedArgs(VideoManager, firstVideo, Models.FindIndex(video => video.Id == firstVideo), templateId);
}

/// <summary>
/// Differs from the template loader in its query and in its feed args, which take the hashtag
/// itself and no index.
/// </summary>
public sealed class HashtagTemplateVideoListLoader(HashtagInfo hashtagInfo, VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        (await VideoManager.GetHashtagVideos(hashtagInfo.Id, targetId, takeNext, takePrevious, token)).Video;

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new HashtagFeedArgs(hashtagInfo, VideoManager, firstVideo);
}
