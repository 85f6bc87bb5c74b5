/*
 * Takes the feed's start of a video as the moment to look for an unclaimed rating reward on one of
 * the user's own. AskForReward tests the copy that the feed holds, asks for a fresh one if a
 * reward seems to be there, and lets Offer test that again before the popup opens.
 */
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Pays the user for an own video that others have rated, when the feed comes to it.</summary>
public sealed class RatingRewardOffer : Component
{
    [Expected] private FeedManagerView _feedManagerView = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private VideoManager _videoManager = null!;

    protected override void OnCreated() => _feedManagerView.OnVideoStartedPlaying += AskForReward;

    /// <summary>The reward may have been claimed on another device.</summary>
    private void AskForReward(FeedVideoModel model)
    {
        var video = model.Video;
        if (video.GroupId != _localUser.GroupId || video.RatingResult is not { IsRewardAvailable: true }) return;

        _videoManager.GetVideoForUser(video.Id, onFail: null, fresh =>
        {
            // The answer comes later, when the user may have swiped on or left the page; a popup
            // would then belong to a video that is out of sight.
            if (IsActiveAndEnabled && _feedManagerView.TargetVideoView?.ContextData == model) Offer(fresh);
        });
    }

    private void Offer(Video video)
    {
        if (video.RatingResult is not { IsRewardAvailable: true } result) return;
        if (_popupManager.IsPopupOpen(PopupType.VideoRatingRewardPopup)) return;

        _popupManager.ShowPopup(new VideoRatingRewardPopupConfiguration(video.Id, result));
    }
}
