/*
 * Fills the discovery page's items for videos and templates, and opens the videos made from a
 * template. Both items let their base class fill the shared part first and then add the owner or
 * creator. The template item also hands its template to an OpenTemplateButton, which uses it on a
 * click.
 */
using Modules.VideoStreaming.Feed;
using Modules.VideoStreaming.Feed.Metrics;
using Navigation.Args;
using Ravura.Models.ClientServer.Template;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;

namespace UIManaging.Pages.Discovery;

/// <summary>A video with its owner, which can be liked on the spot.</summary>
public sealed class DiscoveryVideoItem : VideoListItem
{
    [Expected] private UserProfileButton _portraitProfileButton = null!;
    [Expected] private UserPortraitView _userPortraitView = null!;
    [Expected] private Label _userNameText = null!;
    [Expected] private LikeMetricsView _likeMetricsView = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var video = ContextData!.Video!;
        // The name, portrait and profile button all come from the same video, so they must be set
        // together when the item is reused.
        _portraitProfileButton.Init(video.GroupId, video.Owner.Nickname);
        _userPortraitView.Initialize(UserPortraitModel.OwnerOf(video));
        _userNameText.Text = video.Owner.Nickname;
        _likeMetricsView.Initialize(video);
    }
}

/// <summary>A template with the name of its creator.</summary>
public sealed class DiscoveryTemplateRowItem : TemplateRowItem
{
    [Expected] private OpenTemplateButton _openTemplateButton = null!;
    [Expected] private Label _creatorNameText = null!;
    [Expected] private UserProfileButton _creatorNameButton = null!;

    [Inject] private DiscoveryPageLocalization _localization = null!;

    protected override string UsageFormat => _localization.SoundUsedCounterTextFormat;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var template = ContextData!;
        // The button keeps the template until the next Setup, so it has to be given the new one
        // each time the item gets other data.
        _openTemplateButton.Setup(template);
        _creatorNameText.Text = "@" + template.Creator?.Nickname;
        // Without a nickname the text would be a lone "@", so the label is hidden then.
        _creatorNameText.SceneObject.SetActive(!string.IsNullOrEmpty(template.Creator?.Nickname));
        // Uses the template's own CreatorId, which is there even when Creator is null; the name is
        // passed as empty.
        _creatorNameButton.Init(template.CreatorId, "");
    }
}

/// <summary>Leads to the videos that were made from a template, as a grid or one by one.</summary>
public sealed class OpenTemplateButton : ButtonBase
{
    public enum PageToOpen
    {
        TemplateVideoGrid = 0,
        TemplateVideoFeed = 1,
    }

    /// <summary>
    /// Set for each button, so the same class can lead to either page.
    /// </summary>
    [Expected] private PageToOpen _pageToOpen;

    [Inject] private VideoManager _videoManager = null!;

    private TemplateInfo _template = null!;

    /// <summary>
    /// Must run before the first click, as _template is null until then.
    /// </summary>
    public void Setup(TemplateInfo template) => _template = template;

    /// <summary>
    /// The grid is given the whole template, the feed only its id along with the video manager. A
    /// value outside the enum throws instead of opening a wrong page.
    /// </summary>
    protected override void OnClick() => Manager.MoveNext(_pageToOpen switch
    {
        PageToOpen.TemplateVideoGrid => VideosBasedOnTemplatePageArgs.For(_template),
        PageToOpen.TemplateVideoFeed => new VideosBasedOnTemplateFeedArgs(_videoManager, _template.Id),
        _ => throw new ArgumentOutOfRangeException(nameof(_pageToOpen), _pageToOpen, null),
    });
}
