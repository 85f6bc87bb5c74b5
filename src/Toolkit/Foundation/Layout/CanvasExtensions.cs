namespace Extensions;

public static class CanvasExtensions
{
    /// <summary>Switches the canvas off and on at once, which lays it out and draws it anew.</summary>
    public static void ForceRebuild(this Canvas canvas)
    {
        var isActive = canvas.SceneObject.IsActive;
        canvas.SceneObject.SetActive(!isActive);
        canvas.SceneObject.SetActive(isActive);
    }
}
