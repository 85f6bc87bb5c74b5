namespace Engine.UI;

/// <summary>A component that sizes its own rectangle or places its children, one axis after the other.</summary>
public abstract class LayoutNode : Component
{
    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>What depends on this node is out of date; clean ones are passed over with all below them.</summary>
    internal bool IsStale { get; set; } = true;

    internal abstract void Arrange(Axis axis);

    /// <summary>The room that the content asks for has changed.</summary>
    internal virtual void ForgetWishes() => IsStale = true;

    /// <summary>Widths have changed, and heights may follow.</summary>
    internal virtual void ForgetHeight() => IsStale = true;

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;

        field = value;
        if (IsActiveAndEnabled) LayoutQueue.MarkWishChanged(Rect);
    }

    protected override void OnEnabled() => LayoutQueue.MarkWishChanged(Rect);

    protected override void OnDisabled() => LayoutQueue.MarkWishChanged(Rect);

    protected override void OnRectSizeChanged() => LayoutQueue.MarkResized(Rect);
}
