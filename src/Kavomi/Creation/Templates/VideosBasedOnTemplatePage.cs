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

/// <summary>One template or hashtag, the videos that were made with it, and a button to make another.</summary>
public sealed class VideosBasedOnTemplatePage : GenericPage<BaseVideoTemplatePageArgs>
{
    private const int ORIGINAL_VIDEO_FEED_INDEX = 10;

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

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private FeedLocalization _feedLocalization = null!;

    /// <summary>None for a hashtag.</summary>
    private TemplateInfo? _template;
    private Action? _onBack;

    public override PageId Id => PageId.VideosBasedOnTemplatePage;

    public void GoBack() => (_onBack ?? Manager.MoveBack)();

    public void OpenCreatorProfile() => Manager.MoveNext(new UserProfileArgs(_template!.CreatorId, nickname: null));

    public void OpenOriginalVideo() =>
        Manager.MoveNext(new VideosBasedOnTemplateFeedArgs(_videoManager, _template!.OriginalVideoId, ORIGINAL_VIDEO_FEED_INDEX, _template.Id));

    protected override void OnDisplayStart(BaseVideoTemplatePageArgs args)
    {
        (_template, _onBack) = (args.TemplateInfo, args.OnBackButtonRequested);
        var hashtag = (args as VideosBasedOnHashtagPageArgs)?.HashtagInfo;
        _titleText.Text = hashtag is null ? args.TemplateName ?? "" : "#" + args.TemplateName;
        _usedText.Text = string.Format(_feedLocalization.RemixUsedCounterFormat, args.UsageCount.ToShortenedString());
        _originalVideoThumbnailButton.SceneObject.SetActive(hashtag is null);
        _hashtagMark.SetActive(hashtag is not null);
        _templateCreatorGroup.SetActive(false);
        if (hashtag is null) ShowTemplate(_template!, args);
        else ShowHashtag(hashtag);
        base.OnDisplayStart(args);
    }

    private void ShowHashtag(HashtagInfo hashtag)
    {
        _useTemplateButton.Setup(hashtag);
        _videosGrid.Initialize(new HashtagTemplateVideoListLoader(hashtag, _videoManager, Manager, _ravura));
    }

    private void ShowTemplate(TemplateInfo template, BaseVideoTemplatePageArgs args)
    {
        _useTemplateButton.Setup(template.Id, args.OnJoinTemplateRequested);
        _originalVideoThumbnail.Initialize(new VideoThumbnailModel(_ravura.GetTemplateVideoUrl(template)));
        _originalVideoThumbnailButton.Enabled = template.OriginalVideoId != 0;
        _videosGrid.Initialize(new TemplateVideoListLoader(template.Id, _videoManager, Manager, _ravura));
        ShowCreator(template);
    }

    private async void ShowCreator(TemplateInfo template)
    {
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

public sealed class HashtagTemplateVideoListLoader(HashtagInfo hashtagInfo, VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        (await VideoManager.GetHashtagVideos(hashtagInfo.Id, targetId, takeNext, takePrevious, token)).Video;

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new HashtagFeedArgs(hashtagInfo, VideoManager, firstVideo);
}
