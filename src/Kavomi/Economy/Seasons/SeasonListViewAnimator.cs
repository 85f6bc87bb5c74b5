using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Lets a list glide from its top to where the user stands, once for each filling. A touch stops it.</summary>
public sealed class SeasonListViewAnimator : Component
{
    /// <summary>A glide swallows the tap that stops it, which surprises when it can hardly be seen.</summary>
    private const float SHORTEST_WAY = 120;

    [Expected] private RecyclingScroller _scroller = null!;
    [Optional] private float _duration = 1;
    [Optional] private Ease _ease = Ease.OutCubic;

    private float? _way;

    /// <param name="way">0 is the top of the list, 1 its end.</param>
    public void Initialize(float way) => _way = Math.Clamp(way, 0, 1);

    public void ScrollDown()
    {
        if (_way is not { } way) return;

        _way = null;
        LayoutQueue.RebuildAll();
        if (way * _scroller.ScrollSize > SHORTEST_WAY)
            _scroller.View.ScrollTo(() => new Vector2(0, way * _scroller.ScrollSize), _duration, _ease);
    }
}
