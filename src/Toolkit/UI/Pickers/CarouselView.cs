using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Common.Carousel;

/// <summary>A scroll view over a few plain children, which comes to rest at the nearest one.</summary>
public sealed class CarouselView : ScrollView
{
    /// <summary>So that a short flick is enough to get to the next child.</summary>
    private const float LOOK_AHEAD = 150;

    public event Action<RectTransform>? ObjectSelected;

    /// <summary>How far from the start of the view a child comes to rest.</summary>
    [Optional] public float Offset { get; set; }

    [Optional] public float ScrollTime { get; set; } = 0.5f;

    public void ScrollToElemetPosition(RectTransform target, bool instantly = false)
    {
        ScrollTo(() => RestingPosition(target), instantly ? 0 : ScrollTime, Ease.OutCubic);
        ObjectSelected?.Invoke(target);
    }

    public override void OnEndDrag(PointerData pointer)
    {
        if (!IsDragging) return;

        base.OnEndDrag(pointer);
        var way = (pointer.Position - pointer.PressPosition) * new Vector2(-1, 1);
        var ahead = Position + (way == Vector2.Zero ? way : Vector2.Normalize(way) * LOOK_AHEAD);
        var nearest = Content.Children.OfType<RectTransform>().Reverse().MinBy(child => Vector2.Distance(RestingPosition(child), ahead));
        if (nearest is not null) ScrollToElemetPosition(nearest);
    }

    private Vector2 RestingPosition(RectTransform child)
    {
        var (content, area) = (Content.GetWorldRect(), child.GetWorldRect());
        var position = new Vector2(Horizontal ? area.XMin - content.XMin - Offset : 0, Vertical ? content.YMax - area.YMax - Offset : 0);
        return Vector2.Clamp(position, Vector2.Zero, Range);
    }
}
