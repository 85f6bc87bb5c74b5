using System.Diagnostics;
using Engine.Input;
using Engine.Rendering;
using Engine.Tweens;
using Engine.UI;
using SkiaSharp;

namespace Engine.Windowing;

/// <summary>A world in a window: feeds it what the user does, runs its frames and shows what it draws.</summary>
public sealed class GameApp : IDisposable
{
    private const int FRAMES_UNTIL_REST = 30;

    /// <summary>What wakes the program often takes a few frames to be done with.</summary>
    private const int FRAMES_AFTER_WAKING = 6;

    /// <summary>The longest sleep, for code that looks in every frame whether something has changed.</summary>
    private static readonly TimeSpan REST = TimeSpan.FromMilliseconds(100);

    /// <summary>For a minimised program without a 3D scene, whose motions and sounds would fall apart.</summary>
    private static readonly TimeSpan LONGEST_REST = TimeSpan.FromMilliseconds(400);

    /// <summary>
    /// While a movie is written, the window only shows that it goes on: each drawing holds the movie up, and may take this part of the time.
    /// </summary>
    private const double SHARE_BESIDE_MOVIE = 0.01;

    private static readonly TimeSpan LONGEST_BETWEEN_DRAWINGS = TimeSpan.FromSeconds(1);

    private readonly GameWindow _window;
    private readonly List<WindowEvent> _events = [];
    private bool _isDrawn, _isEarly, _hasInput;
    private int _stillFrames;
    private long _drawnAt;
    private TimeSpan _drawingTook;
    private volatile bool _isResting;

    /// <summary>Nothing but the time has ended a rest.</summary>
    private bool _isAfterRest;

    public GameApp(WorldSettings settings, GameWindow window)
    {
        (_window, World) = (window, new World(settings));
        if (!window.IsOffscreen) AudioEngine.Current.OpenDevice();
        World.Frame.Add(FramePhase.Draw, Draw);
        World.MainThread.Posted += WakeUp;
        InputQueue.Current.Viewport = Viewport.For(window.Width, window.Height);
    }

    public World World { get; }

    private static bool HasScene => SceneDrawing.Current.Cameras.Count > 0;

    /// <summary>
    /// Nothing is seen to move. A 3D scene always does, and time that doesn't follow the wall belongs to a recording.
    /// </summary>
    private bool CanRest =>
        _stillFrames > FRAMES_UNTIL_REST && World.Clock.Source is RealTimeSource && (World.IsMinimized || !HasScene);

    /// <summary>What was drawn is a single picture, such as that of a blinking caret, and no reason to stay awake.</summary>
    private bool IsBlink => _isAfterRest && World.Get<MotionRunner>().SecondsUntilRest <= 0;

    private bool IsHeldBack => World.Clock.Source is MovieTimeSource && !_hasInput
        && Stopwatch.GetElapsedTime(_drawnAt) is var passed
        && passed < _drawingTook / SHARE_BESIDE_MOVIE && passed < LONGEST_BETWEEN_DRAWINGS;

    /// <summary>Runs frames until the user closes the window or the program ends itself.</summary>
    public void Run()
    {
        while (!World.IsClosing) RunFrame();
    }

    /// <summary>Runs one frame and waits until the next is due, or while nothing moves until there is something to do.</summary>
    public void RunFrame()
    {
        Step();
        if (!_isDrawn) _stillFrames += _isEarly ? 0 : 1;
        else _stillFrames = IsBlink ? FRAMES_UNTIL_REST - FRAMES_AFTER_WAKING : 0;
        _isAfterRest = false;
        if (CanRest && !_isEarly) Rest();
        else _isEarly = !FramePacer.Current.WaitForNext(isExact: _isDrawn || _isEarly, endsWithAnswer: !HasScene);
    }

    /// <summary>Runs one frame.</summary>
    public void Step()
    {
        var wasInSight = _window.IsInSight;
        _window.PumpEvents(_events);
        if (_window.IsInSight != wasInSight) World.SetFocus(_window.IsInSight);

        _hasInput = _events.Count > 0;
        foreach (var next in _events) Handle(next);
        _events.Clear();

        _isDrawn = false;
        World.Step();
        World.Get<MouseCursor>().Follow(_window);
        if (_isDrawn) Present();
        else _window.FinishFrame();
    }

    /// <summary>Saves the screen as it stands.</summary>
    public void SaveScreenshot(string path)
    {
        CanvasList.Current.HasChanged = true;
        (_drawnAt, _isEarly) = (0, false);
        Draw();
        _window.SaveScreenshot(path);
    }

    public void Dispose()
    {
        World.MainThread.Posted -= WakeUp;
        World.Dispose();
        _window.Dispose();
    }

    /// <summary>Sleeps until an event, an answer from another thread, or the next timer.</summary>
    private void Rest()
    {
        var longest = World.IsMinimized && !HasScene ? LONGEST_REST : REST;
        var untilTimer = Math.Clamp(World.Routines.SecondsUntilNextTimer, 0, longest.TotalSeconds);
        _isResting = true;
        var isWoken = World.MainThread.HasWaitingWork || _window.WaitForEvent(TimeSpan.FromSeconds(untilTimer));
        _isResting = false;
        World.Get<MotionRunner>().NoteSleep();
        if (isWoken) _stillFrames = FRAMES_UNTIL_REST - FRAMES_AFTER_WAKING;
        else _isAfterRest = true;
    }

    private void Present()
    {
        _window.Present();
        _drawingTook = Stopwatch.GetElapsedTime(_drawnAt);
    }

    private void WakeUp()
    {
        if (_isResting) _window.WakeUp();
    }

    private void Handle(WindowEvent next)
    {
        switch (next)
        {
            case CloseRequested:
                World.Close();
                break;
            case WindowResized resized:
                InputQueue.Current.Viewport = Viewport.For(resized.Width, resized.Height);
                CanvasList.Current.HasChanged = true;
                break;
            case WindowActivated:
                World.Activate();
                break;
            case WindowExposed:
                CanvasList.Current.HasChanged = true;
                break;
            default:
                InputQueue.Current.Add(next);
                break;
        }
    }

    private void Draw()
    {
        if (World.IsMinimized || !CanvasList.Current.HasChanged || _isEarly || IsHeldBack) return;

        (_isDrawn, _drawnAt) = (true, Stopwatch.GetTimestamp());
        var canvas = _window.Surface.Canvas;
        canvas.Save();
        canvas.Clear(SKColors.Black);
        canvas.SetMatrix(InputQueue.Current.Viewport.ToMatrix());
        canvas.ClipRect(SKRect.Create(Screen.WIDTH, Screen.HEIGHT));
        if (ScreenPicture.Current.Shown is { } scene)
            canvas.DrawImage(scene.Image, SKRect.Create(Screen.WIDTH, Screen.HEIGHT), new SKSamplingOptions(SKFilterMode.Linear));
        CanvasList.Current.Draw(canvas);
        canvas.Restore();
    }
}
