using Models;

namespace Navigation.Args;

/// <summary>Opens the videos that the user rates while their own is uploaded.</summary>
public sealed class RatingFeedPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.RatingFeed;

    public Level LevelData { get; set; } = null!;
    public Action? MoveNextRequested { get; set; }
    public Action? SkipRatingRequested { get; set; }
}
