/*
 * When a drag ends, measures how far the scroll position lies outside its range and raises the
 * event if that exceeds the offset.
 */
namespace Engine.UI;

/// <summary>Tells when the user lets go of content that is pulled far past its edge.</summary>
public sealed class ScrollRectOutOfBounds : Component
{
    [Expected] private ScrollView _scrollRect = null!;
    [Optional] private float _outOfBoundsOffset = 200;
    [Optional] private bool _updateOnlyDownPull = true;

    public event Action? OnGetOutOfBoundsRelease;

    protected override void OnEnabled() => _scrollRect.OnEndDragEvent += OnEndDrag;

    protected override void OnDisabled() => _scrollRect.OnEndDragEvent -= OnEndDrag;

    private void OnEndDrag(PointerData pointer)
    {
        // Positive only outside the range: position -250 gives 250 before the start.
        var (beforeStart, behindEnd) = (-_scrollRect.Position, _scrollRect.Position - _scrollRect.Range);
        var sideways = Math.Max(beforeStart.X, behindEnd.X);
        // The flag ignores only the far vertical end; sideways, both ends still count.
        var upright = _updateOnlyDownPull ? beforeStart.Y : Math.Max(beforeStart.Y, behindEnd.Y);
        if (Math.Max(sideways, upright) > _outOfBoundsOffset) OnGetOutOfBoundsRelease?.Invoke();
    }
}
