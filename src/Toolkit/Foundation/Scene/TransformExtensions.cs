/*
 * Replaces one axis of a transform's world or local rotation or position, and forwards destroy
 * listeners to its scene object. A setter reads the whole vector, changes one coordinate in a copy
 * made by the with expression and assigns that copy back; the assignment is the step that reaches
 * the transform. The listener methods go through GetObject, which rejects null.
 */
namespace Extensions;

/// <summary>Changes one coordinate and leaves the others.</summary>
public static class TransformExtensions
{
    /// <summary>
    /// Y and Z are written back as the getter reports them, so setting two axes one after the other
    /// costs two full reads and writes.
    /// </summary>
    public static void SetEulerAngleX(this Transform target, float val) => target.EulerAngles = target.EulerAngles with { X = val };

    public static void SetEulerAngleY(this Transform target, float val) => target.EulerAngles = target.EulerAngles with { Y = val };

    public static void SetEulerAngleZ(this Transform target, float val) => target.EulerAngles = target.EulerAngles with { Z = val };

    public static void SetLocalEulerAngleX(this Transform target, float val) =>
        target.LocalEulerAngles = target.LocalEulerAngles with { X = val };

    public static void SetLocalEulerAngleY(this Transform target, float val) =>
        target.LocalEulerAngles = target.LocalEulerAngles with { Y = val };

    public static void SetLocalEulerAngleZ(this Transform target, float val) =>
        target.LocalEulerAngles = target.LocalEulerAngles with { Z = val };

    public static void SetLocalPositionX(this Transform target, float val) => target.LocalPosition = target.LocalPosition with { X = val };

    public static void SetLocalPositionY(this Transform target, float val) => target.LocalPosition = target.LocalPosition with { Y = val };

    public static void SetLocalPositionZ(this Transform target, float val) => target.LocalPosition = target.LocalPosition with { Z = val };

    public static void SetPositionX(this Transform target, float val) => target.Position = target.Position with { X = val };

    public static void SetPositionY(this Transform target, float val) => target.Position = target.Position with { Y = val };

    public static void SetPositionZ(this Transform target, float val) => target.Position = target.Position with { Z = val };

    public static void AddListenerToDestroyEvent(this Transform transform, Action callback) =>
        GetObject(transform).AddListenerToDestroyEvent(callback);

    public static void RemoveListenerFromDestroyEvent(this Transform transform, Action callback) =>
        GetObject(transform).RemoveListenerFromDestroyEvent(callback);

    /// <summary>
    /// The parameter is nullable so that a null transform ends in an ArgumentNullException that
    /// names it, before SceneObject is read.
    /// </summary>
    private static SceneObject GetObject(Transform? transform) =>
        transform == null ? throw new ArgumentNullException(nameof(transform)) : transform.SceneObject;
}
