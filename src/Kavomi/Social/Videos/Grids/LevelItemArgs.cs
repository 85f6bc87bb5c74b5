using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>One item of a grid of videos: what it shows, and what a tap on it does.</summary>
public abstract class BaseLevelItemArgs(Video? video, bool showLikes, Action<BaseLevelItemArgs>? onClick) : VideoThumbnailModel(video?.ThumbnailUrl)
{
    public Video? Video => video;

    public long Likes => video?.KPI?.Likes ?? 0;

    public bool ShowLikes => showLikes && video is not null;

    public void OnInteracted() => onClick?.Invoke(this);
}

public sealed class LevelPreviewItemArgs(Video video, Action<BaseLevelItemArgs>? onClick, bool showLikes = true) : BaseLevelItemArgs(video, showLikes, onClick);
