/*
 * Sets opacity, interaction and touch blocking of a canvas group together, so that the three don't
 * drift apart. Showing and hiding are two fixed combinations of these, and the switch with a flag
 * picks one of them.
 */
namespace Extensions;

public static class CanvasGroupExtensions
{
    public static void Set(this CanvasGroup canvasGroup, float alpha, bool interactable, bool blocksRaycasts)
    {
        canvasGroup.Alpha = alpha;
        canvasGroup.Interactable = interactable;
        canvasGroup.BlocksTouches = blocksRaycasts;
    }

    /// <summary>
    /// Overwrites a partial opacity too: a group at 0.5 goes to 1.
    /// </summary>
    public static void Enable(this CanvasGroup canvasGroup) => canvasGroup.Set(1, true, true);

    /// <summary>Invisible and out of the way of touches; the layout stays.</summary>
    public static void Disable(this CanvasGroup canvasGroup) => canvasGroup.Set(0, false, false);

    public static void SetEnable(this CanvasGroup canvasGroup, bool enable)
    {
        if (enable) canvasGroup.Enable();
        else canvasGroup.Disable();
    }
}
