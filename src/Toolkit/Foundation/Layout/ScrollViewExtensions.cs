/*
 * Animates scroll positions, lists the cells in view and works out the position that centres a
 * point or an item. The tweens read and write the normalized position, and the caller gets them
 * back. Centring an item turns its middle into a point of the content and passes that on to the
 * method for points.
 */
using System.Numerics;
using Engine.Tweens;

namespace Extensions;

public static class ScrollRectExtensions
{
    public static Tween<float> TweenVerticalScroll(this ScrollView target, float endValue, float duration)
    {
        var tween = Tween.To(
            () => target.NormalizedPosition.Y,
            value => target.NormalizedPosition = target.NormalizedPosition with { Y = value },
            endValue,
            duration);
        tween.For(target);
        return tween;
    }
}

public static class RecyclingScrollerExtensions
{
    public static Tween<float> TweenScroll(this RecyclingScroller target, float endValue, float duration)
    {
        var tween = Tween.To(() => target.NormalizedPosition, value => target.NormalizedPosition = value, endValue, duration);
        tween.For(target);
        return tween;
    }

    /// <summary>
    /// Runs lazily, so the visible range is read when the enumeration starts. A negative first
    /// index is raised to 0, and places without a cell are skipped.
    /// </summary>
    public static IEnumerable<CellView> GetActiveViews(this RecyclingScroller scroller)
    {
        var (first, last) = (scroller.FirstVisibleIndex, scroller.LastVisibleIndex);
        for (var index = Math.Max(first, 0); index <= last; index++)
        {
            if (scroller.GetCellViewAt(index) is { } cell) yield return cell;
        }
    }
}

/// <summary>Works out how far to scroll so that something stands in the middle of the view. The caller scrolls there.</summary>
public static class ScrollViewFocusFunctions
{
    /// <param name="scrollView">The view.</param>
    /// <param name="focusPoint">A point of the content, counted from its lower left corner.</param>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scrollView, Vector2 focusPoint)
    {
        var scale = new Vector2(scrollView.Content.LocalScale.X, scrollView.Content.LocalScale.Y);
        var view = ((RectTransform)scrollView.Content.Parent!).Size;
        // How far the content can be scrolled: 1000 high in a view of 200 leaves 800. A focus at
        // 500 needs an offset of 500 - 100 = 400, which is the position 0.5.
        var rest = scrollView.Content.Size * scale - view;
        var position = scrollView.NormalizedPosition;
        var focus = focusPoint * scale - view / 2;
        // An axis that is locked, or whose content fits the view, keeps its position; this also
        // avoids dividing by zero. Points near an edge are clamped, so they can't reach the
        // middle.
        if (scrollView.Horizontal && rest.X > 0) position.X = Math.Clamp(focus.X / rest.X, 0, 1);
        if (scrollView.Vertical && rest.Y > 0) position.Y = Math.Clamp(focus.Y / rest.Y, 0, 1);
        return position;
    }

    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scrollView, RectTransform item)
    {
        var content = scrollView.Content;
        var center = content.InverseTransformPoint(item.GetWorldCenterPosition());
        // The converted point counts from the pivot, so the pivot's distance from the lower left
        // corner is added: y = -300 in content 1000 high with its pivot at the top becomes 700.
        return scrollView.CalculateFocusedScrollPosition(new Vector2(center.X, center.Y) + content.Size * content.Pivot);
    }
}
