namespace UIManaging.Pages.Feed.Core;

/// <summary>A thin line that tells how far the video on screen is.</summary>
public sealed class VideoProgressBar : Component
{
    [Expected] private FeedManagerView _feedManagerView = null!;
    [Expected] private Image _fill = null!;

    protected override void OnLateUpdate() => _fill.FillAmount = _feedManagerView.TargetVideoView is { } target ? target.Progress : 0f;
}
