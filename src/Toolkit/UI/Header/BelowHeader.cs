namespace UIManaging.Common;

/// <summary>Begins where the header of the current page ends. Messages that come out of its upper edge never cover a title.</summary>
public sealed class BelowHeader : Component
{
    protected override void OnLateUpdate()
    {
        if (!Transform.Children.Any(child => child.SceneObject.IsActive)) return;

        var (rect, top) = (SceneObject.Rect!, -KeptInSight.MeasureHeight());
        if (rect.OffsetMax.Y != top) rect.OffsetMax = rect.OffsetMax with { Y = top };
    }
}
