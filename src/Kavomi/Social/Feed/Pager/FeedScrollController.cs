namespace UIManaging.Pages.Feed.Core;

/// <summary>Which video is where: the first view stands above the screen, the second one on it, the others below.</summary>
public sealed class FeedScrollController(IEnumerable<FeedVideoView> views)
{
    public const int VISIBLE_POSITION = 1;

    private readonly List<FeedVideoView> _videoViews = [.. views];

    public IReadOnlyList<FeedVideoView> VideoViews => _videoViews;

    /// <summary>How many videos there are, and which of them is on screen.</summary>
    public int Amount { get; set; }

    public int Index { get; set; }

    public bool BlockScrolling { get; set; }

    public bool IsTopPosition => Index < 1;

    public bool IsBottomPosition => Index >= Amount - 1;

    /// <summary>One may leave a video that still loads only for one that has.</summary>
    public bool AllowToScrollDown() =>
        !BlockScrolling && (_videoViews[VISIBLE_POSITION].IsSettled || _videoViews[VISIBLE_POSITION + 1].IsSettled);

    public bool AllowToScrollUp() =>
        !BlockScrolling && (_videoViews[VISIBLE_POSITION].IsSettled || _videoViews[VISIBLE_POSITION - 1].IsSettled);

    public void StepDown()
    {
        Index++;
        Move(from: 0, to: _videoViews.Count - 1);
    }

    public void StepUp()
    {
        Index--;
        Move(from: _videoViews.Count - 1, to: 0);
    }

    private void Move(int from, int to)
    {
        var view = _videoViews[from];
        _videoViews.RemoveAt(from);
        _videoViews.Insert(to, view);
    }
}
