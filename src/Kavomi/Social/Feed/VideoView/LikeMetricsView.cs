using Modules.QuestManaging;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace Modules.VideoStreaming.Feed.Metrics;

/// <summary>
/// How many like a video, with the heart by which the user joins them. The count does not wait for the server, but goes back when it refuses.
/// </summary>
public sealed class LikeMetricsView : BaseContextDataView<Video>
{
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private Label _amountText = null!;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IQuestManager _questManager = null!;

    public event Action<bool>? ValueChanged;

    /// <summary>Works for videos without a heart too.</summary>
    public void Toggle()
    {
        if (IsActiveAndEnabled) _likeToggle.IsOn = !_likeToggle.IsOn;
        else Like(!ContextData!.LikedByCurrentUser);
    }

    public void Refresh()
    {
        _likeToggle.RefreshUI(ContextData!.LikedByCurrentUser);
        _amountText.Text = ContextData.KPI.Likes.ToString();
    }

    protected override void OnInitialized() => Refresh();

    protected override void OnEnabled() => _likeToggle.ValueChanged += OnLikeChanged;

    protected override void OnDisabled() => _likeToggle.ValueChanged -= OnLikeChanged;

    private void OnLikeChanged(bool isLiked)
    {
        Like(isLiked);
        ValueChanged?.Invoke(isLiked);
    }

    private void Like(bool isLiked)
    {
        var video = ContextData!;
        Set(video, isLiked);
        _videoManager.LikeVideo(video.Id, video.GroupId, isLiked, isLiked ? _questManager.ShowQuestLikesSnackBar : null, onFailure: () =>
        {
            if (video.LikedByCurrentUser == isLiked) Set(video, !isLiked);
        });
    }

    private void Set(Video video, bool isLiked)
    {
        video.KPI.Likes += isLiked ? 1 : -1;
        video.LikedByCurrentUser = isLiked;
        if (!IsDestroyed && ContextData == video) Refresh();
    }
}
