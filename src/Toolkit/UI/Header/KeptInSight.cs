namespace UIManaging.Common;

/// <summary>A part at the top of a page that no message covers: its title, tabs, search field or balance.</summary>
public sealed class KeptInSight : Component
{
    /// <summary>A message that rests lower would be overlooked.</summary>
    private const float LOWEST = 640;

    private const float ROOM_FOR_A_MESSAGE = 160;

    protected override void OnEnabled() => World.Current.Get<Shown>().Parts.Add(this);

    protected override void OnDisabled() => World.Current.Get<Shown>().Parts.Remove(this);

    /// <summary>How far from the top of the screen a message has to rest.</summary>
    internal static float MeasureHeight()
    {
        var height = 0f;
        var parts = World.Current.Get<Shown>().Parts.Select(part => part.SceneObject.Rect!.GetWorldRect());
        foreach (var part in parts.OrderByDescending(part => part.YMax))
        {
            var (top, bottom) = (Screen.HEIGHT - part.YMax, Screen.HEIGHT - part.YMin);
            if (top < height + ROOM_FOR_A_MESSAGE && bottom <= LOWEST) height = Math.Max(height, bottom);
        }

        return height;
    }

    private sealed class Shown
    {
        public List<KeptInSight> Parts { get; } = [];
    }
}
