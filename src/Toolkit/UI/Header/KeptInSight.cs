namespace UIManaging.Common;

/// <summary>
/// What no message covers where it stands at the top of a page: header, tabs, search field, balance, a form and its button. Titles and
/// switches that don't scroll need no mark.
/// </summary>
public sealed class KeptInSight : Component
{
    /// <summary>A message that rests lower would be overlooked.</summary>
    private const float LOWEST = 640;

    private const float ROOM_FOR_A_MESSAGE = 160;

    protected override void OnEnabled() => World.Current.Get<Shown>().Parts.Add(this);

    protected override void OnDisabled() => World.Current.Get<Shown>().Parts.Remove(this);

    /// <summary>A popup with a header of its own hides that of the page.</summary>
    private int Layer => Transform.Root.SceneObject.GetComponent<Canvas>()?.SortingOrder ?? 0;

    /// <summary>How far from the top of the screen a message has to rest.</summary>
    internal static float MeasureHeight() => World.Current.Get<Shown>().Parts.GroupBy(part => part.Layer).OrderByDescending(layer => layer.Key)
        .Select(MeasureHeight).FirstOrDefault(height => height > 0);

    private static float MeasureHeight(IEnumerable<KeptInSight> layer)
    {
        var parts = layer.Select(part => part.SceneObject.Rect!).ToList();
        foreach (var root in parts.Select(part => part.Root).Distinct().ToArray()) AddTitlesAndSwitches(root, parts);

        var height = 0f;
        foreach (var part in parts.Select(part => part.GetWorldRect()).OrderByDescending(part => part.YMax))
        {
            var (top, bottom) = (Screen.HEIGHT - part.YMax, Screen.HEIGHT - part.YMin);
            if (top < height + ROOM_FOR_A_MESSAGE && bottom <= LOWEST) height = Math.Max(height, bottom);
        }

        return height;
    }

    private static void AddTitlesAndSwitches(Transform inside, List<RectTransform> parts)
    {
        var smallestTitle = Look.Current.GetNumber("headline-size");
        foreach (var child in inside.Children)
        {
            var part = child.SceneObject;
            if (!part.IsActive || part.GetComponent<ScrollView>() is not null) continue;

            var isTitle = part.GetComponent<Label>() is { Text: not "" } label && label.FontSize >= smallestTitle;
            if (isTitle || part.GetComponent<ToggleGroup>() is not null) parts.Add(part.Rect!);
            AddTitlesAndSwitches(child, parts);
        }
    }

    private sealed class Shown
    {
        public List<KeptInSight> Parts { get; } = [];
    }
}
