using System.Numerics;

namespace Kavomi.Walk;

/// <summary>Tells whether a finger on an object's middle would get to it.</summary>
internal static class Reach
{
    public static Vector2 MiddleOf(SceneObject target) => target.Rect!.GetWorldRect().Center;

    public static bool IsWithin(SceneObject inner, SceneObject outer) => Lineage(inner).Contains(outer);

    /// <summary>Not faded out. It may still lie under something, or beyond the edge of its list.</summary>
    public static bool IsShown(SceneObject target) => Lineage(target).All(node => node.GetComponent<CanvasGroup>() is not { Alpha: <= 0 });

    /// <summary>What keeps a tap from the target; null when nothing does.</summary>
    public static string? FindObstacle(SceneObject target)
    {
        var middle = MiddleOf(target);
        if (!new Rect(0, 0, Screen.WIDTH, Screen.HEIGHT).Contains(middle)) return "it lies outside the screen";
        if (EventSystem.Current.HitsAt(middle) is not [var topmost, ..]) return "it takes no touches";

        var (hit, control) = (topmost.SceneObject, FindControl(target));
        var isHit = IsWithin(hit, target) || (control == null ? IsWithin(target, hit) : FindControl(hit) == control);
        if (!isHit) return $"{PathOf(topmost.SceneObject)} lies above it";

        // A press on a moving list only stops it.
        if (Lineage(target).Any(node => node.GetComponent<ScrollView>() is { } list && IsMoving(list))) return "its list is moving";

        return control?.GetComponent<Selectable>() is { CanInteract: false } ? "it is switched off" : null;
    }

    /// <summary>All that a finger would get to.</summary>
    public static Button[] FindFreeButtons() => [.. Target.All<Button>().Where(IsFree)];

    public static bool IsFree(Component control) => IsShown(control.SceneObject) && FindObstacle(control.SceneObject) is null;

    /// <summary>The list that has scrolled the target out of sight, if any.</summary>
    public static ScrollView? FindHidingList(SceneObject target) =>
        Lineage(target).Skip(1).Select(node => node.GetComponent<ScrollView>())
            .FirstOrDefault(list => list != null && list.Hides(target.Rect!));

    /// <summary>One that was pulled beyond its end stands still for a moment before it springs back.</summary>
    private static bool IsMoving(ScrollView list) =>
        list.IsTweening || list.Enabled && Vector2.Distance(list.Position, Vector2.Clamp(list.Position, Vector2.Zero, list.Range)) > 1;

    /// <summary>The button or field that an object is a part of.</summary>
    private static SceneObject? FindControl(SceneObject part) =>
        EventSystem.FindHandler<IPointerClickHandler>(part) ?? EventSystem.FindHandler<IKeyHandler>(part);

    private static string PathOf(SceneObject target) => string.Join('/', Lineage(target).Reverse().Select(node => node.Name));

    private static IEnumerable<SceneObject> Lineage(SceneObject start)
    {
        for (var node = start.Transform; node is not null; node = node.Parent) yield return node.SceneObject;
    }
}
