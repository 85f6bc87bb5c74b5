namespace UIManaging.Common;

/// <summary>
/// Begins where the header of the current page ends. Messages that come out of its upper edge never cover a title, nor each other.
/// </summary>
public sealed class BelowHeader : Component
{
    /// <summary>What earlier messages take up. It stays when they leave: nobody reads a message that jumps.</summary>
    private float _taken;

    protected override void OnLateUpdate()
    {
        var showing = World.Current.Get<Showing>().Messages;
        if (!Transform.Children.Any(child => child.SceneObject.IsActive))
        {
            showing.Remove(this);
            return;
        }

        if (!showing.Contains(this))
        {
            _taken = showing.Select(message => message._taken + message.Height).DefaultIfEmpty().Max();
            showing.Add(this);
        }

        var (rect, top) = (SceneObject.Rect!, -KeptInSight.MeasureHeight() - _taken);
        if (rect.OffsetMax.Y != top) rect.OffsetMax = rect.OffsetMax with { Y = top };
    }

    protected override void OnDisabled() => World.Current.Get<Showing>().Messages.Remove(this);

    private float Height => Transform.Children.Where(child => child.SceneObject.IsActive).Max(child => child.SceneObject.Rect!.Height);

    private sealed class Showing
    {
        public List<BelowHeader> Messages { get; } = [];
    }
}
