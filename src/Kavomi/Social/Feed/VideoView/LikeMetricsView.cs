/*
 * Shows a like at once and leaves it to OptimisticToggles to settle it with the server. A tap on
 * the heart or a call of Toggle ends in Like, which changes the Video, redraws and sends. When a
 * toggle settles, OnSettled redraws if it concerns the video shown now.
 */
using Modules.QuestManaging;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace Modules.VideoStreaming.Feed.Metrics;

/// <summary>How many like a video, with the heart by which the user joins them. Neither waits for the server.</summary>
public sealed class LikeMetricsView : BaseContextDataView<Video>
{
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private Label _amountText = null!;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IVideoRavura _ravura = null!;
    [Inject] private OptimisticToggles _hearts = null!;
    [Inject] private IQuestManager _questManager = null!;

    public event Action<bool>? ValueChanged;

    /// <summary>Works for videos without a heart too.</summary>
    public void Toggle()
    {
        // A disabled view is not subscribed to its heart, so it calls Like directly, and
        // ValueChanged is not raised.
        if (IsActiveAndEnabled) _likeToggle.IsOn = !_likeToggle.IsOn;
        else Like(!ContextData!.LikedByCurrentUser);
    }

    public void Refresh()
    {
        _likeToggle.RefreshUI(ContextData!.LikedByCurrentUser);
        _amountText.Text = ContextData.KPI.Likes.ToString();
    }

    protected override void OnCreated() => _hearts.Settled += OnSettled;

    protected override void OnInitialized() => Refresh();

    protected override void OnEnabled() => _likeToggle.ValueChanged += OnLikeChanged;

    protected override void OnDisabled() => _likeToggle.ValueChanged -= OnLikeChanged;

    protected override void OnDestroyed()
    {
        _hearts.Settled -= OnSettled;
        base.OnDestroyed();
    }

    private void OnLikeChanged(bool isLiked)
    {
        Like(isLiked);
        ValueChanged?.Invoke(isLiked);
    }

    private void Like(bool isLiked)
    {
        // Held in a local because the callbacks given to Send may run after the view has been
        // bound to another video.
        var video = ContextData!;
        Set(video, isLiked);
        Refresh();
        _hearts.Send(
            video, isLiked,
            () => _videoManager.LikeVideo(video.Id, video.GroupId, isLiked, isLiked ? _questManager.ShowQuestLikesSnackBar : null),
            () => _ravura.GetVideoAsync(video.Id), answer => answer.ResultObject.LikedByCurrentUser, isOn => Set(video, isOn));
    }

    private void OnSettled(object target)
    {
        if (target == ContextData) Refresh();
    }

    private static void Set(Video video, bool isLiked)
    {
        // Keeps flag and count in step however often the same state is set. From 7 likes, true
        // gives 8, true again leaves 8, and false returns to 7.
        if (video.LikedByCurrentUser == isLiked) return;

        video.LikedByCurrentUser = isLiked;
        video.KPI.Likes += isLiked ? 1 : -1;
    }
}
