/*
 * Gives scene objects shorthands for components, parents and activity, and lets code subscribe to
 * an object's events. The Add methods for events reach a SceneObjectEventsListener through
 * GetListener, which attaches one when needed; the Remove methods use FindListener, which never
 * attaches one. Removing the last callback leaves the listener on the object, so later additions
 * reuse it.
 */
using System.Numerics;

namespace Extensions;

public static class SceneObjectExtensions
{
    public static T AddOrGetComponent<T>(this SceneObject sceneObject) where T : Component
    {
        // Makes a null or destroyed object fail here with an ArgumentNullException, before the
        // engine is asked for a component.
        ThrowIfMissing(sceneObject);
        return sceneObject.GetOrAddComponent<T>();
    }

    /// <summary>
    /// An existing component is left as it is; the result is dropped.
    /// </summary>
    public static void AddComponentIfMissed<T>(this SceneObject sceneObject) where T : Component => sceneObject.AddOrGetComponent<T>();

    /// <summary>The object keeps its place in the world.</summary>
    public static void SetParent(this SceneObject sceneObject, Transform? parent)
    {
        ThrowIfMissing(sceneObject);
        sceneObject.Transform.SetParent(parent);
    }

    public static void SetAllActive(this SceneObject[] objects, bool active)
    {
        // A null array throws; an empty one does nothing.
        ArgumentNullException.ThrowIfNull(objects);
        foreach (var sceneObject in objects) sceneObject.SetActive(active);
    }

    public static void AddListenerToDestroyEvent(this SceneObject sceneObject, Action callback) =>
        GetListener(sceneObject).AddListenerToDestroyEvent(callback);

    public static void RemoveListenerFromDestroyEvent(this SceneObject sceneObject, Action callback) =>
        FindListener(sceneObject)?.RemoveListenerToDestroyEvent(callback);

    /// <summary>
    /// A plain event, unlike the lists behind the other methods: the same callback added twice runs
    /// twice and needs two removals.
    /// </summary>
    public static void AddListenerToEnabledEvent(this SceneObject sceneObject, Action callback) =>
        GetListener(sceneObject).SceneObjectEnabled += callback;

    public static void RemoveListenerFromEnabledEvent(this SceneObject sceneObject, Action callback)
    {
        if (FindListener(sceneObject) is { } listener) listener.SceneObjectEnabled -= callback;
    }

    public static void AddListenerToOnSceneObjectMovedToAnotherScene(this SceneObject sceneObject, Action<Scene> callback) =>
        GetListener(sceneObject).AddListenerToOnMovedToAnotherScene(callback);

    public static void RemoveListenerFromOnSceneObjectMovedToAnotherScene(this SceneObject sceneObject, Action<Scene> callback) =>
        FindListener(sceneObject)?.RemoveListenerFromOnMovedToAnotherScene(callback);

    /// <summary>
    /// The object needs its Animator before the first callback is added, since the listener
    /// subscribes to it only when its list is empty.
    /// </summary>
    public static void AddListenerToOnAnimatorMove(this SceneObject sceneObject, Action<Vector3, Quaternion> callback) =>
        GetListener(sceneObject).AddListenerToOnAnimatorMove(callback);

    public static void RemoveListenerFromOnAnimatorMove(this SceneObject sceneObject, Action<Vector3, Quaternion> callback) =>
        FindListener(sceneObject)?.RemoveListenerFromOnAnimatorMove(callback);

    public static void AddListenerToOnPointerDown(this SceneObject sceneObject, Action<PointerData> callback) =>
        GetListener(sceneObject).AddListenerToOnPointerDown(callback);

    public static void RemoveListenerFromOnPointerDown(this SceneObject sceneObject, Action<PointerData> callback) =>
        FindListener(sceneObject)?.RemoveListenerToOnPointerDown(callback);

    public static void AddListenerToOnPointerUp(this SceneObject sceneObject, Action<PointerData> callback) =>
        GetListener(sceneObject).AddListenerToOnPointerUp(callback);

    public static void RemoveListenerFromOnPointerUp(this SceneObject sceneObject, Action<PointerData> callback) =>
        FindListener(sceneObject)?.RemoveListenerToOnPointerUp(callback);

    private static SceneObjectEventsListener GetListener(SceneObject sceneObject) =>
        sceneObject.AddOrGetComponent<SceneObjectEventsListener>();

    private static SceneObjectEventsListener? FindListener(SceneObject sceneObject)
    {
        ThrowIfMissing(sceneObject);
        var listener = sceneObject.GetComponent<SceneObjectEventsListener>();
        // Reached when the object has no listener component; the callers then skip the removal. A
        // callback unknown to an existing listener is passed over without a warning.
        if (listener is null) Log.Warning($"No listeners added to {sceneObject.Name}");
        return listener;
    }

    /// <summary>A destroyed object counts as missing.</summary>
    private static void ThrowIfMissing(SceneObject? sceneObject)
    {
        // Uses == because a null pattern would bypass an overloaded operator, and with it the
        // check for destroyed objects.
        if (sceneObject == null) throw new ArgumentNullException(nameof(sceneObject));
    }
}
