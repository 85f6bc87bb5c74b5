using Extensions;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;

namespace UIManaging.Pages.VideosBasedOnTemplatePage;

/// <summary>One template, the videos that were made from it, and a button to make another.</summary>
public sealed class VideosBasedOnTemplatePage : GenericPage<BaseVideoTemplatePageArgs>
{
    private const int ORIGINAL_VIDEO_FEED_INDEX = 10;

    [Expected] private Label _titleText = null!;
    [Expected] private Label _usedText = null!;
    [Expected] private UseTemplateButton _useTemplateButton = null!;
    [Expected] private VideoGrid _videosGrid = null!;
    [Expected] private VideoThumbnail _originalVideoThumbnail = null!;
    [Expected] private Button _originalVideoThumbnailButton = null!;
    [Expected] private SceneObject _templateCreatorGroup = null!;
    [Expected] private UserPortraitView _templateCreatorAvatar = null!;
    [Expected] private Label _templateCreatorName = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private FeedLocalization _feedLocalization = null!;

    private TemplateInfo _template = null!;
    private Action? _onBack;

    public override PageId Id => PageId.VideosBasedOnTemplatePage;

    public void GoBack() => (_onBack ?? Manager.MoveBack)();

    public void OpenCreatorProfile() => Manager.MoveNext(new UserProfileArgs(_template.CreatorId, nickname: null));

    public void OpenOriginalVideo() =>
        Manager.MoveNext(new VideosBasedOnTemplateFeedArgs(_videoManager, _template.OriginalVideoId, ORIGINAL_VIDEO_FEED_INDEX, _template.Id));

    protected override void OnDisplayStart(BaseVideoTemplatePageArgs args)
    {
        (_template, _onBack) = (args.TemplateInfo!, args.OnBackButtonRequested);
        _titleText.Text = args.TemplateName ?? "";
        _usedText.Text = string.Format(_feedLocalization.RemixUsedCounterFormat, args.UsageCount.ToShortenedString());
        _useTemplateButton.Setup(_template.Id, args.OnJoinTemplateRequested);
        _originalVideoThumbnail.Initialize(new VideoThumbnailModel(_ravura.GetTemplateVideoUrl(_template)));
        _originalVideoThumbnailButton.Enabled = _template.OriginalVideoId != 0;
        _videosGrid.Initialize(new TemplateVideoListLoader(_template.Id, _videoManager, Manager, _ravura));
        ShowCreator(_template);
        base.OnDisplayStart(args);
    }

    private async void ShowCreator(TemplateInfo template)
    {
        _templateCreatorGroup.SetActive(false);
        if (template.CreatorId == 0) return;

        var result = await _ravura.GetProfile(template.CreatorId);
        if (!result.IsSuccess || IsDestroyed || _template != template) return;

        _templateCreatorGroup.SetActive(true);
        _templateCreatorName.Text = result.Profile.NickName;
        _templateCreatorAvatar.InitializeFromProfile(result.Profile);
    }
}

public sealed class TemplateVideoListLoader(long templateId, VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        (await VideoManager.GetVideoForTemplate(templateId, targetId, takeNext, takePrevious, token)).Video;

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) =>
        new VideosBasedOnTemplateFeedArgs(VideoManager, firstVideo, Models.FindIndex(video => video.Id == firstVideo), templateId);
}
