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

    protected override void OnCreated() => _feedManagerView.OnVideoStartedPlaying += Offer;

    private void Offer(FeedVideoModel model)
    {
        var video = model.Video;
        if (video.GroupId != _localUser.GroupId || video.RatingResult is not { IsRewardAvailable: true } result) return;
        if (_popupManager.IsPopupOpen(PopupType.VideoRatingRewardPopup)) return;

        _popupManager.ShowPopup(new VideoRatingRewardPopupConfiguration(video.Id, result));
    }
}
