/*
 * Sits on a scene object and passes its events on to plain callbacks: destruction, enabling,
 * pointer presses, animator movement and a change of scene. All but enabling keep their callbacks
 * in a list that AddOnce fills and a handler method walks; enabling is an ordinary event. The
 * animator's event is subscribed only while its list has entries, and _currentScene holds the last
 * scene seen so that a change can be told.
 */
using System.Numerics;

namespace Extensions;

/// <summary>Lets code that is no component hear what happens to a scene object.</summary>
public class SceneObjectEventsListener : Component, IPointerDownHandler, IPointerUpHandler
{
    private readonly List<Action?> _destroyCallbacks = [];
    private readonly List<Action<Vector3, Quaternion>?> _onAnimatorMoveCallbacks = [];
    private readonly List<Action<Scene>?> _onMovedToAnotherSceneCallbacks = [];
    private readonly List<Action<PointerData>?> _onPointerDownCallbacks = [];
    private readonly List<Action<PointerData>?> _onPointerUpCallbacks = [];
    private Scene _currentScene = null!;

    public event Action? SceneObjectEnabled;

    public void AddListenerToDestroyEvent(Action? callback) => AddOnce(_destroyCallbacks, callback);

    public void RemoveListenerToDestroyEvent(Action? callback) => _destroyCallbacks.Remove(callback);

    /// <summary>While someone listens, the animator on this object does not move it by itself.</summary>
    public void AddListenerToOnAnimatorMove(Action<Vector3, Quaternion>? callback)
    {
        // Checked before the callback is added: only the step from none to one subscribes, so each
        // movement arrives once however many callbacks there are.
        if (_onAnimatorMoveCallbacks.Count == 0 && GetComponent<Animator>() is { } animator) animator.RootMoved += OnAnimatorMove;
        AddOnce(_onAnimatorMoveCallbacks, callback);
    }

    public void RemoveListenerFromOnAnimatorMove(Action<Vector3, Quaternion>? callback)
    {
        // An unknown callback, or one that leaves others behind, ends here; the subscription goes
        // with the last one.
        if (!_onAnimatorMoveCallbacks.Remove(callback) || _onAnimatorMoveCallbacks.Count > 0) return;
        if (GetComponent<Animator>() is { } animator) animator.RootMoved -= OnAnimatorMove;
    }

    public void AddListenerToOnMovedToAnotherScene(Action<Scene>? callback) => AddOnce(_onMovedToAnotherSceneCallbacks, callback);

    public void RemoveListenerFromOnMovedToAnotherScene(Action<Scene>? callback) => _onMovedToAnotherSceneCallbacks.Remove(callback);

    public void AddListenerToOnPointerDown(Action<PointerData>? callback) => AddOnce(_onPointerDownCallbacks, callback);

    public void RemoveListenerToOnPointerDown(Action<PointerData>? callback) => _onPointerDownCallbacks.Remove(callback);

    public void AddListenerToOnPointerUp(Action<PointerData>? callback) => AddOnce(_onPointerUpCallbacks, callback);

    public void RemoveListenerToOnPointerUp(Action<PointerData>? callback) => _onPointerUpCallbacks.Remove(callback);

    public void OnPointerDown(PointerData pointer)
    {
        foreach (var callback in _onPointerDownCallbacks) callback?.Invoke(pointer);
    }

    public void OnPointerUp(PointerData pointer)
    {
        foreach (var callback in _onPointerUpCallbacks) callback?.Invoke(pointer);
    }

    protected override void OnCreated() => _currentScene = SceneObject.Scene;

    protected override void OnEnabled() => SceneObjectEnabled?.Invoke();

    protected override void OnParentChanged()
    {
        // A new parent within the same scene is not reported.
        if (SceneObject.Scene == _currentScene) return;

        _currentScene = SceneObject.Scene;
        foreach (var callback in _onMovedToAnotherSceneCallbacks) callback?.Invoke(_currentScene);
    }

    /// <summary>From the last to the first, so that a callback may remove itself.</summary>
    protected override void OnDestroyed()
    {
        // With three callbacks the order is 2, 1, 0; if 2 removes itself, 1 and 0 keep their
        // places.
        for (var i = _destroyCallbacks.Count - 1; i >= 0; i--) _destroyCallbacks[i]?.Invoke();
    }

    private void OnAnimatorMove(Vector3 step, Quaternion turn)
    {
        // Count is read at each step, so a callback added during the walk is called for this
        // movement too.
        for (var i = 0; i < _onAnimatorMoveCallbacks.Count; i++) _onAnimatorMoveCallbacks[i]?.Invoke(step, turn);
    }

    private static void AddOnce<T>(List<T> callbacks, T callback)
    {
        // Delegates with the same target and method are equal, so a callback added twice runs once
        // and one removal is enough. Null is stored like any other, hence the null checks at the
        // calls.
        if (!callbacks.Contains(callback)) callbacks.Add(callback);
    }
}
