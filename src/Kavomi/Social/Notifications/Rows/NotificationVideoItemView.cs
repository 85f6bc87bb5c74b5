/*
 * Shows notifications about a video, with a second row type for finished ratings that adds a claim
 * button. Initialization clears what the former notification left, then loading fetches the video
 * beside the base class's own data. LoadVideoThumbnail stores the result in Video, which the
 * rating row reads only after awaiting the base load. Video, text and claim buttons all end in
 * GoToVideo, which needs just the ids in the notification, not the loaded video.
 */
using Models;
using Modules.Notifications;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Ravura.Models.VideoServer;
using Ravura.NotificationServer;
using UIManaging.Common;

namespace UIManaging.Pages.Notifications;

/// <summary>What a user has done to a video. Its picture leads there, and to the comment if there is one.</summary>
public class NotificationVideoItemView : UserBasedNotificationItemView<NotificationVideoItemModel>
{
    [Expected] private LevelThumbnail _levelThumbnail = null!;
    [Expected] private Button _videoButton = null!;
    [Expected] private SceneObject _contentNotAvailableOverlay = null!;

    [Inject] private VideoManager _videoManager = null!;

    /// <summary>Null until it has been read.</summary>
    protected Video? Video { get; private set; }

    /// <summary>
    /// Named types are matched first, so the reply check decides only among the remaining ones: a
    /// reply to the user's own comment gets the reply text, anything else the text for a video he
    /// has commented on.
    /// </summary>
    protected override string Description => string.Format(
        ContextData!.Type switch
        {
            NotificationType.NewLikeOnVideo => Localization.NewLikeOnVideoFormat,
            NotificationType.YouTaggedOnVideo => Localization.TaggedOnVideoFormat,
            NotificationType.NonCharacterTagOnVideo => Localization.NonCharacterTagOnVideoFormat,
            NotificationType.YourVideoRemixed => Localization.YourVideoRemixedFormat,
            NotificationType.NewFriendVideo => Localization.FriendNewVideoFormat,
            NotificationType.NewCommentOnVideo => Localization.CommentOnYourVideoFormat,
            NotificationType.NewMentionInCommentOnVideo => Localization.NewMentionInCommentOnVideoFormat,
            NotificationType.NewMentionOnVideo => Localization.NewMentionOnVideoFormat,
            NotificationType.VideoRatingCompleted => Localization.YourVideoGotRatingFormat,
            _ when IsReplyToUser => Localization.NewMentionInReplyOnVideoFormat,
            _ => Localization.CommentOnVideoYouHaveCommentedFormat,
        },
        UserName);

    /// <summary>
    /// The author has to be non-null before the comparison; otherwise a comment without a reply
    /// author would match a user whose profile is absent, null being equal to null.
    /// </summary>
    private bool IsReplyToUser => ContextData!.CommentInfo?.ReplyTo?.CommentedBy?.Id is { } author && author == Ravura.Profile?.GroupId;

    public void GoToVideo() =>
        PageManager.MoveNext(new NotificationFeedArgs(_videoManager, PageManager, ContextData!.VideoId, ContextData.CommentInfo));

    protected override void OnCreated()
    {
        base.OnCreated();
        _videoButton.OnClick += GoToVideo;
    }

    protected override void OnInitialized()
    {
        // Cleared ahead of the base call, so that nothing run from there sees the video of the
        // former notification.
        Video = null;
        _contentNotAvailableOverlay.SetActive(false);
        base.OnInitialized();
    }

    protected override void BeforeCleanup()
    {
        base.BeforeCleanup();
        _levelThumbnail.CleanUp();
    }

    protected override Task LoadContextData()
    {
        // Starts before the base load and runs beside it; the returned task ends when both have
        // ended and fails if either fails.
        var picture = LoadVideoThumbnail(ContextData!, Loading);
        return Task.WhenAll(base.LoadContextData(), picture);
    }

    private async Task LoadVideoThumbnail(NotificationVideoItemModel model, CancellationToken token)
    {
        // Level id 0 gets the substitute picture at once, without waiting for the video request.
        if (model.LevelId == 0) _levelThumbnail.DisplayNonLevelVideoThumbnail();
        var result = await Ravura.GetVideoAsync(model.VideoId, token);
        // Checked before any field is written, so a late answer for a former notification can't
        // overwrite the present one.
        token.ThrowIfCancellationRequested();
        RetryIfLost(result);
        Video = result.IsSuccess ? result.ResultObject : null;
        _contentNotAvailableOverlay.SetActive(Video is null);
        // The thumbnail takes a Level, so a minimal one is built with a single event that carries
        // the picture's id and files. A missing video or missing picture info leads to the
        // substitute instead.
        if (Video is not null && model.ThumbnailEventInfo is { } picture)
            _levelThumbnail.Initialize(new Level { Id = model.LevelId, Event = [new Event { Id = picture.Id, Files = picture.Files }] });
        else _levelThumbnail.DisplayNonLevelVideoThumbnail();
    }
}

/// <summary>Others have rated the user's video. The coins for it are paid where the video plays.</summary>
public sealed class NotificationVideoGotRatingItemView : NotificationVideoItemView
{
    [Expected] private Button _overlayButton = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private Label _claimButtonLabel = null!;

    protected override bool IsTextClickable => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        _overlayButton.OnClick += GoToVideo;
        _claimButton.OnClick += GoToVideo;
    }

    protected override void OnInitialized()
    {
        // Hidden until the video has been read, because only its rating result tells whether there
        // is anything to claim.
        _claimButton.SceneObject.SetActive(false);
        base.OnInitialized();
    }

    protected override async Task LoadContextData()
    {
        // Read before the await: afterwards the property could already give the token of a newer
        // load, and the check below would miss the cancellation.
        var token = Loading;
        await base.LoadContextData();
        token.ThrowIfCancellationRequested();
        // No rating result keeps the button hidden. With one it is shown: enabled while the reward
        // is available, otherwise disabled with the claimed label.
        _claimButton.SceneObject.SetActive(Video?.RatingResult is not null);
        if (Video?.RatingResult is { } rating) UpdateClaimButtonState(rating.IsRewardAvailable);
    }

    protected override void OnDescriptionTextClick() => GoToVideo();

    private void UpdateClaimButtonState(bool interactable)
    {
        _claimButton.Interactable = interactable;
        _claimButtonLabel.Text = interactable ? Localization.ClaimUserInviteRewardButton : Localization.UserInviteRewardClaimedButton;
    }
}
