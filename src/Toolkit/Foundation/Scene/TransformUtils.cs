/*
 * Finds a transform by its exact name, recursing through the children.
 */
namespace Common;

public static class TransformUtils
{
    /// <summary>Depth first, beginning with the transform itself.</summary>
    public static Transform? FindChildInHierarchy(this Transform transform, string targetName)
    {
        if (transform.Name == targetName) return transform;

        // Select is lazy, so later branches aren't searched after a match.
        return transform.Children.Select(child => FindChildInHierarchy(child, targetName)).FirstOrDefault(found => found is not null);
    }
}
