/*
 * Shows a newly published video with its details, its thumbnail, the creator's score and the ways
 * to share it. OnConfigure fills the panels from the configuration. If that has no sharing model,
 * the popup asks the server itself and shows the sharing panel when the answer comes. Taps end in
 * Navigate, which hides the popup before the flow handler opens the next page. _celebrated tells
 * late answers whether their video is still the one on show.
 */
using Models;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.PublishPage.Success;

/// <summary>
/// Carries what was read before the popup is queued, so only the sharing model may still be missing
/// when it opens.
/// </summary>
public sealed class PublishSuccessPopupConfiguration(
    Video video, CreatorScoreModel creatorScoreModel, VideoSharingModel? videoSharingModel, string? generateTemplateWithName)
    : PopupConfiguration(PopupType.PublishSuccess, null, null)
{
    public Video Video => video;

    public CreatorScoreModel CreatorScoreModel => creatorScoreModel;

    /// <summary>None when the server did not tell how the video can be shared. The popup asks again then.</summary>
    public VideoSharingModel? VideoSharingModel => videoSharingModel;

    /// <summary>The name of the template that will be made from the video, if any.</summary>
    public string? GenerateTemplateWithName => generateTemplateWithName;
}

/// <summary>Celebrates a published video with the creator's score, and invites to share it.</summary>
public sealed class PublishSuccessPopup : BasePopup<PublishSuccessPopupConfiguration>
{
    [Expected] private CreatorScorePanel _creatorScorePanel = null!;
    [Expected] private VideoDetailsPanel _videoDetailsPanel = null!;
    [Expected] private VideoSharingPanel _videoSharingPanel = null!;
    [Expected] private VideoThumbnail _videoThumbnail = null!;

    /// <summary>Stands in for the clip while that is on its way.</summary>
    [Expected] private LevelThumbnail _levelThumbnail = null!;

    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private PublishSuccessNavigationFlowHandler _navigationFlowHandler = null!;
    [Inject] private IVideoRavura _ravura = null!;

    /// <summary>
    /// Null while the popup is hidden. AskHowToShare compares its video with this one to learn
    /// whether its answer is still of use.
    /// </summary>
    private Video? _celebrated;

    internal override bool HidesPage => true;

    public void OpenVideo() => Navigate(PublishSuccessNavigationCommand.VideoInFeed);

    public void OpenCreatorScorePage() => Navigate(PublishSuccessNavigationCommand.CreatorScore);

    /// <summary>
    /// Subscribes once for the popup's life, not in OnConfigure, where handlers would pile up with
    /// each new video.
    /// </summary>
    protected override void OnCreated()
    {
        _videoDetailsPanel.VideoAttributeClicked += OnVideoAttributeClicked;
        _videoDetailsPanel.SongClicked += OpenVideo;
        // The page is opened by the panel's side here, so the popup only has to get out of the
        // way.
        _videoDetailsPanel.PageRequested += Hide;
        // Blocks the whole popup while the share sheet is open, so that no tap can navigate away
        // beneath it.
        _videoSharingPanel.LoadingToggled += isOn => _canvasGroup.Interactable = !isOn;
    }

    protected override void OnConfigure(PublishSuccessPopupConfiguration configuration)
    {
        var video = configuration.Video;
        _creatorScorePanel.Initialize(configuration.CreatorScoreModel);
        _videoDetailsPanel.Initialize(new VideoDetailsModel(video, configuration.GenerateTemplateWithName));
        // A video without a level has no level thumbnail to stand in, and null is passed.
        _levelThumbnail.Initialize(video.LevelId is { } levelId ? new Level { Id = levelId } : null);
        _videoThumbnail.Initialize(new Navigation.Args.VideoThumbnailModel(video.ThumbnailUrl, signedCookies: video.SignedCookies));
        // Hidden until there is a model, or the panel would offer the link of a video shown
        // before.
        _videoSharingPanel.SceneObject.SetActive(false);
        // Must be set before AskHowToShare, whose IsWanted compares with it.
        _celebrated = video;
        if (configuration.VideoSharingModel is { } sharing) OfferSharing(sharing);
        else AskHowToShare(video);
    }

    protected override void OnHidden() => _celebrated = null;

    private void OfferSharing(VideoSharingModel sharing)
    {
        _videoSharingPanel.SceneObject.SetActive(true);
        _videoSharingPanel.Initialize(sharing);
    }

    /// <summary>
    /// Asks for as long as IsWanted holds. The check is repeated after the wait, since the popup
    /// may have been hidden, or configured for another video, while the last answer was on its way.
    /// </summary>
    private async void AskHowToShare(Video video)
    {
        var result = await Persistently.Ask(() => _ravura.GetVideoSharingInfo(video.Id), IsWanted);
        if (result.IsSuccess && IsWanted()) OfferSharing(new VideoSharingModel(video, result.Model));

        bool IsWanted() => _celebrated == video;
    }

    /// <summary>
    /// Only these three attributes lead somewhere. Another one that becomes clickable needs a
    /// command here, or the tap throws.
    /// </summary>
    private void OnVideoAttributeClicked(VideoAttributeType type) => Navigate(type switch
    {
        VideoAttributeType.OriginalCreator => PublishSuccessNavigationCommand.OriginalCreator,
        VideoAttributeType.TaggedUsers => PublishSuccessNavigationCommand.TaggedUsers,
        VideoAttributeType.UsedTemplate => PublishSuccessNavigationCommand.Template,
        _ => throw new ArgumentOutOfRangeException(nameof(type), "Navigation is not supported for this video attribute"),
    });

    private void Navigate(PublishSuccessNavigationCommand command)
    {
        // A second tap while the popup is closing would otherwise navigate twice.
        if (IsLeaving) return;

        // Hides first, so the popup closes even when the handler refuses to navigate. Config is
        // read after that and has to outlast Hide.
        Hide();
        _navigationFlowHandler.Navigate(command, Config!.Video);
    }
}
