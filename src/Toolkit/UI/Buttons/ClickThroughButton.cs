namespace UIManaging.Common;

/// <summary>Lets a tap reach what lies below it, and then takes it as well.</summary>
public sealed class ClickThroughButton : Button
{
    public override void OnPointerDown(PointerData pointer)
    {
        EventSystem.SendUp<IPointerDownHandler>(RaycastBelow(pointer), pointer, static (handler, data) => handler.OnPointerDown(data));
        base.OnPointerDown(pointer);
    }

    public override void OnPointerUp(PointerData pointer)
    {
        EventSystem.SendUp<IPointerUpHandler>(RaycastBelow(pointer), pointer, static (handler, data) => handler.OnPointerUp(data));
        base.OnPointerUp(pointer);
    }

    public override void OnPointerClick(PointerData pointer)
    {
        EventSystem.SendUp<IPointerClickHandler>(RaycastBelow(pointer), pointer, static (handler, data) => handler.OnPointerClick(data));
        base.OnPointerClick(pointer);
    }

    /// <summary>
    /// Only what is listed behind this button, or two of them would hand a tap to and fro for ever. Always at the place of the press,
    /// so that whoever was pressed is also released.
    /// </summary>
    private SceneObject? RaycastBelow(PointerData pointer)
    {
        var hits = EventSystem.Current.HitsAt(pointer.PressPosition).Select(hit => hit.SceneObject).ToList();
        return hits.ElementAtOrDefault(hits.FindLastIndex(IsOwn) + 1);
    }

    private bool IsOwn(SceneObject hit)
    {
        for (var node = hit.Transform; node is not null; node = node.Parent)
        {
            if (node == Transform) return true;
        }

        return false;
    }
}
