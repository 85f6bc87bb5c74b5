using System.Collections;

namespace Engine;

/// <summary>A behaviour on a scene object. The engine calls its virtual methods at fixed moments.</summary>
public abstract class Component : EngineObject
{
    /// <summary>Positions in the runner's lists; -1 when not listed.</summary>
    internal int UpdateSlot = -1;
    internal int LateUpdateSlot = -1;

    private const double SHORTEST_PERIOD = 0.01;

    private SceneObject? _owner;
    private bool _enabled = true;
    private bool _isCreated;

    /// <summary>The object that carries this component. Asking a destroyed component is an error.</summary>
    public SceneObject SceneObject =>
        _owner is { } owner && !IsDestroyed ? owner : throw new NullReferenceException($"The {GetType().Name} has been destroyed.");

    public Transform Transform => SceneObject.Transform;

    public override string Name
    {
        get => _owner?.Name ?? "";
        set { if (_owner is not null) _owner.Name = value; }
    }

    /// <summary>A disabled component gets no frame steps and no pointer events.</summary>
    [Optional]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;

            _enabled = value;
            if (IsDestroyed || _owner is not { IsActiveInHierarchy: true }) return;
            if (value) Activate();
            else Deactivate();
        }
    }

    public bool IsActiveAndEnabled => IsRunning;

    /// <summary>Between the enabled and the disabled callback.</summary>
    internal bool IsRunning { get; private set; }

    internal bool IsStarted { get; set; }

    internal ComponentType ComponentType { get; private set; } = null!;

    public T? GetComponent<T>() where T : class => SceneObject.GetComponent<T>();

    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInParent<T>(includeInactive);

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentInChildren<T>(includeInactive);

    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentsInChildren<T>(includeInactive);

    /// <summary>Starts a routine that ends when this component's object is deactivated.</summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        if (_owner is not { IsActiveInHierarchy: true })
            throw new InvalidOperationException($"A routine cannot start on the inactive object '{Name}'.");

        return World.Current.Routines.Start(steps, this);
    }

    /// <summary>Calls first after some seconds, then once in every period, until this component's object is deactivated.</summary>
    public Routine StartRepeating(Action call, double delay, double period) =>
        StartRoutine(Repeat(call, delay, Math.Max(period, SHORTEST_PERIOD)));

    public void StopRoutine(IEnumerator steps) => World.Current.Routines.Stop(steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => World.Current.Routines.StopAllOf(this);

    internal void Attach(SceneObject owner, ComponentType type)
    {
        _owner = owner;
        ComponentType = type;
    }

    internal void RunAuthoringReset() => OnReset();

    /// <summary>Created at the first activation, then enabled, as one step.</summary>
    internal void Activate()
    {
        if (IsRunning || IsDestroyed || _owner is not { IsActiveInHierarchy: true }) return;

        if (!_isCreated)
        {
            _isCreated = true;
            Guarded.Run(this, static component => component.OnCreated());
        }

        if (!_enabled || IsRunning || IsDestroyed || !_owner.IsActiveInHierarchy) return;

        IsRunning = true;
        World.Current.Components.Add(this);
        Guarded.Run(this, static component => component.OnEnabled());
    }

    internal void Deactivate()
    {
        if (!IsRunning) return;

        IsRunning = false;
        World.Current.Components.Remove(this);
        Guarded.Run(this, static component => component.OnDisabled());
    }

    private static IEnumerator Repeat(Action call, double delay, double period)
    {
        for (var due = Time.Now + delay;; due += period)
        {
            while (Time.Now < due - 1e-6) yield return null;
            call();
        }
    }

    internal void NotifyParentChanged()
    {
        if (_isCreated) Guarded.Run(this, static component => component.OnParentChanged());
    }

    internal void NotifyRectSizeChanged() => Guarded.Run(this, static component => component.OnRectSizeChanged());

    internal void NotifyFocus(bool hasFocus) => Guarded.Run(() => OnApplicationFocus(hasFocus), this);

    internal void NotifyPause(bool isPaused) => Guarded.Run(() => OnApplicationPause(isPaused), this);

    internal void NotifyQuit() => Guarded.Run(this, static component => component.OnApplicationQuit());

    protected override void Release()
    {
        World.Current.Routines.StopAllOf(this);
        Deactivate();
        if (_isCreated) Guarded.Run(this, static component => component.OnDestroyed());
        _owner?.Forget(this);
    }

    /// <summary>Sets the values that a component has when it is first put on an object, before a document fills it.</summary>
    protected virtual void OnReset() { }

    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Runs once, before the first update, while the object is active.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    protected virtual void OnParentChanged() { }

    protected virtual void OnRectSizeChanged() { }

    protected virtual void OnApplicationFocus(bool hasFocus) { }

    protected virtual void OnApplicationPause(bool isPaused) { }

    protected virtual void OnApplicationQuit() { }
}
