namespace Extensions;

public static class ComponentExtensions
{
    /// <summary>The component's object keeps its place in the world.</summary>
    public static void SetParent(this Component component, Transform? parent) => component.Transform.SetParent(parent);
}
