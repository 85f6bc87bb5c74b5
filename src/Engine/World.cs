using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// One running program: its scenes, its clock and its frames. Several can live side by side, each on its own thread,
/// as tests do; code that runs in a world's frames or tasks finds it in <see cref="Current"/>.
/// </summary>
public sealed class World : IDisposable
{
    private static readonly AsyncLocal<World?> CURRENT = new();

    [ThreadStatic]
    private static World? t_ownThread;

    private readonly ConcurrentDictionary<Type, object> _modules = new();
    private readonly SynchronizationContext? _outerContext = SynchronizationContext.Current;
    private readonly World? _outerWorld = CURRENT.Value;
    private List<EngineObject> _dying = [];
    private List<EngineObject> _released = [];
    private bool? _hasFocus;

    public World(WorldSettings settings)
    {
        Settings = settings;
        CURRENT.Value = this;
        t_ownThread = this;
        Clock = new Clock(settings.Time);
        MainThread = new MainThread();
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Scenes = new SceneManager(this);

        Frame.Add(FramePhase.Input, Input.InputQueue.Step);
        Frame.Add(FramePhase.Posted, MainThread.RunPosted);
        Frame.Add(FramePhase.Layout, UI.LayoutQueue.RebuildAll);
        Frame.Add(FramePhase.Started, Components.StartNew);
        Frame.Add(FramePhase.Update, Components.Update);
        Frame.Add(FramePhase.Routines, Routines.Step);
        Frame.Add(FramePhase.LateUpdate, Components.LateUpdate);
        Frame.Add(FramePhase.FinalLayout, UI.LayoutQueue.RebuildAll);
        Frame.Add(FramePhase.EndOfFrame, Routines.StepEndOfFrame);
        Frame.Add(FramePhase.Destruction, DestroyDying);
    }

    /// <summary>Raised on the main thread for every line that this world's code logs.</summary>
    public event Action<LogEntry>? Logged;

    /// <summary>What components hear as a callback, for those who are none: false when the program is minimised or closes.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>The user has turned to the window, which may have been in sight all the while. Other programs may have changed files.</summary>
    public event Action? Activated;

    /// <summary>Raised when the world ends, after all objects have been destroyed.</summary>
    public event Action? Ended;

    public static World Current => CurrentOrNull ?? throw new InvalidOperationException("No world runs here.");

    /// <summary>For code that also runs without a world.</summary>
    public static World? CurrentOrNull => t_ownThread ?? CURRENT.Value;

    public WorldSettings Settings { get; }

    public Clock Clock { get; }

    public FrameLoop Frame { get; } = new();

    public MainThread MainThread { get; }

    public RoutineRunner Routines { get; } = new();

    public SceneManager Scenes { get; }

    /// <summary>The program has been asked to end, and does so after this frame.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>Nobody sees the program: it is minimised, or closes.</summary>
    public bool IsMinimized => _hasFocus is false;

    internal ComponentRunner Components { get; } = new();

    internal RoutineSource? RoutineSource { get; set; }

    /// <summary>The world's own instance of a part of the engine, made when first asked for.</summary>
    public T Get<T>() where T : class, new() => (T)_modules.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>Sets a part of the engine that needs more than a plain constructor.</summary>
    public void Set<T>(T module) where T : class => _modules[typeof(T)] = module;

    /// <summary>Runs one frame. What it begins belongs to this world, and whoever called does not have to wait for it.</summary>
    public void Step()
    {
        SynchronizationContext.SetSynchronizationContext(MainThread);
        if (_hasFocus is null) SetFocus(true);
        Clock.Advance();
        Frame.Run();
    }

    /// <summary>Asks the program to end.</summary>
    public void Close() => IsClosing = true;

    /// <summary>Tells all components whether the program has the user's attention: lost only when minimised or closing.</summary>
    public void SetFocus(bool hasFocus)
    {
        if (_hasFocus == hasFocus) return;

        _hasFocus = hasFocus;
        foreach (var component in Components.Running.ToArray()) component.NotifyFocus(hasFocus);
        foreach (var component in Components.Running.ToArray()) component.NotifyPause(!hasFocus);
        Guarded.RunAll(FocusChanged, hasFocus);
    }

    /// <summary>Tells everybody that the user has turned to the window.</summary>
    public void Activate() => Guarded.RunAll(Activated);

    /// <summary>Ends the program: focus lost, quit, then everything is disabled and destroyed.</summary>
    public void Dispose()
    {
        if (_hasFocus is true) SetFocus(false);
        foreach (var component in Components.Running.ToArray()) component.NotifyQuit();
        Scenes.DestroyAll();
        Ended?.Invoke();
        foreach (var module in _modules.Values) (module as IDisposable)?.Dispose();
        SynchronizationContext.SetSynchronizationContext(_outerContext);
        CURRENT.Value = _outerWorld;
        t_ownThread = _outerWorld;
    }

    internal void DestroyLater(EngineObject engineObject) => _dying.Add(engineObject);

    internal void Report(LogEntry entry)
    {
        if (MainThread.IsCurrent) Raise(entry);
        else MainThread.Post(() => Raise(entry with { IsFromMainThread = false }));

        void Raise(LogEntry reported)
        {
            if (Logged is null) return;
            foreach (var listener in Delegate.EnumerateInvocationList(Logged))
            {
                try
                {
                    listener(reported);
                }
                catch (Exception exception)
                {
                    // The log would only come back here.
                    Console.Error.WriteLine(exception);
                }
            }
        }
    }

    private void DestroyDying()
    {
        (_released, _dying) = (_dying, _released);
        foreach (var engineObject in _released) engineObject.DestroyNow();
        _released.Clear();
    }
}
