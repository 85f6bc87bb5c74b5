/*
 * Measures the frame rate and moves the camera's render scale in steps to hold FPSTarget. In each
 * late update that counts, TakeSample renews a rolling average and Adjust compares it with the
 * target, changing the scale once the settle time for that direction is over. Measuring starts
 * paused and begins when an event has loaded; an open asset selection pauses it again. High
 * quality rendering and a minimized world suspend it as well. The scale found on enabling is
 * restored on disabling, except in high quality.
 */
using Engine.Rendering;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.RenderingPipelineManagement;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Keeps the editor fluid: lowers the scene's resolution quickly when frames get slow, and raises it slowly again.</summary>
public sealed class EditorRenderingPerformanceManager : Component
{
    /// <summary>
    /// At 30 frames per second, 60 samples cover about two seconds, which is how long a single slow
    /// frame weighs on the average.
    /// </summary>
    private const int SAMPLE_CAPACITY = 60;

    [Optional] private AssetSelectionViewManager? _assetSelectionViewManager;
    [Optional] private bool _isDebuggerEnabled;

    [Inject] private ILevelPlayer _levelManager = null!;
    [Inject] private IRenderingPipelineManager _renderingPipelineManager = null!;

    /// <summary>
    /// A ring: _sampleIndex is the slot to overwrite next, and _sampleCount tells how many slots
    /// have been filled, up to the capacity.
    /// </summary>
    private readonly short[] _fpsArray = new short[SAMPLE_CAPACITY];

    private int _sampleIndex;
    private int _sampleCount;
    private int _averageFPS;
    /// <summary>
    /// Read only by the debug text, which shows FPSTarget until the first reduction.
    /// </summary>
    private int? _previousLowFramerate;
    /// <summary>
    /// Times before which no further step in that direction is taken. They start at 0, so the first
    /// step does not have to wait for a settle time.
    /// </summary>
    private double _nextAdjustTimeDecrease;
    private double _nextAdjustTimeIncrease;
    private float _initialRenderScale;
    private bool _paused = true;

    [Optional] public float FPSTarget { get; set; } = 30;

    /// <summary>
    /// Far longer than SettleTimeDecrease, and the raising step is half as large. With the
    /// defaults, going from 0.6 to 0.3 takes about 3 steps with 0.1 between them, and the way back
    /// about 6 steps with 10 between them.
    /// </summary>
    [Optional] public float SettleTimeIncrease { get; set; } = 10;

    [Optional] public float SettleTimeDecrease { get; set; } = 0.1f;

    [Optional] public float RenderScaleMin { get; set; } = 0.3f;

    [Optional] public float RenderScaleMax { get; set; } = 0.6f;

    [Optional] public float IncreaseScaleIncrement { get; set; } = 0.05f;

    [Optional] public float DecreaseScaleIncrement { get; set; } = 0.1f;

    private static float RenderScale
    {
        get => Camera.Quality.RenderScale;
        set => Camera.Quality.RenderScale = value;
    }

    protected override void OnEnabled()
    {
        _initialRenderScale = RenderScale;
        _levelManager.EventLoadingCompleted += Resume;
        if (_assetSelectionViewManager is null) return;

        _assetSelectionViewManager.Opened += Pause;
        _assetSelectionViewManager.Closed += Resume;
    }

    protected override void OnDisabled()
    {
        if (!_renderingPipelineManager.IsHighQuality()) RenderScale = _initialRenderScale;
        _levelManager.EventLoadingCompleted -= Resume;
        if (_assetSelectionViewManager is null) return;

        _assetSelectionViewManager.Closed -= Resume;
        _assetSelectionViewManager.Opened -= Pause;
    }

    protected override void OnLateUpdate()
    {
        // Comes before the check for pausing, so the debug controls stay on screen while nothing
        // is measured.
        if (_isDebuggerEnabled) DrawDebugger();
        if (_paused || World.Current.IsMinimized || _renderingPipelineManager.IsHighQuality()) return;

        TakeSample();
        Adjust();
    }

    private void Pause() => _paused = true;

    private void Resume() => _paused = false;

    private void TakeSample()
    {
        // Unscaled time keeps slow motion from looking like a change of frame rate. A frame of
        // 0.02 seconds gives 50. A delta of zero gives infinity, which is stored as 0, and a rate
        // too large for a short is capped at 32767.
        var fps = MathF.Round(1 / Time.UnscaledDeltaTime);
        _fpsArray[_sampleIndex] = float.IsFinite(fps) ? short.CreateSaturating(fps) : (short)0;
        _sampleIndex = (_sampleIndex + 1) % SAMPLE_CAPACITY;
        _sampleCount = Math.Min(_sampleCount + 1, SAMPLE_CAPACITY);

        var sum = 0;
        // Slots not filled yet hold 0 and add nothing, so dividing by the count is right from the
        // start: 40 and 20 give 60 / 2 = 30. The division drops the fraction: 59 samples of 30 and
        // one of 29 give 1799 / 60 = 29, which is below a target of 30.
        foreach (var sample in _fpsArray) sum += sample;
        _averageFPS = sum / _sampleCount;
    }

    private void Adjust()
    {
        var isSlow = _averageFPS < FPSTarget;
        // An average equal to the target is not slow. Each direction has its own waiting time, and
        // a step one way does not put off the other.
        if (isSlow && Time.Now > _nextAdjustTimeDecrease)
        {
            _previousLowFramerate = _averageFPS;
            _nextAdjustTimeDecrease = Time.Now + SettleTimeDecrease;
            Reduce();
        }
        else if (!isSlow && Time.Now > _nextAdjustTimeIncrease)
        {
            _nextAdjustTimeIncrease = Time.Now + SettleTimeIncrease;
            Raise();
        }
    }

    /// <summary>
    /// The minimum limits the last step: 0.35 - 0.1 ends at 0.3 and not at 0.25.
    /// </summary>
    private void Reduce() => RenderScale = Math.Max(RenderScale - DecreaseScaleIncrement, RenderScaleMin);

    /// <summary>
    /// The maximum limits the result even when the scale began above it: 1 + 0.05 becomes 0.6, so a
    /// first raise can lower the scale.
    /// </summary>
    private void Raise() => RenderScale = Math.Min(RenderScale + IncreaseScaleIncrement, RenderScaleMax);

    /// <summary>
    /// Shows the current values and buttons to change them while running. The first two call the
    /// same steps as Adjust, but without regard to settle times or pausing.
    /// </summary>
    private void DrawDebugger()
    {
        const float LEFT = 10;
        const float TOP = 500;
        const float ROW_HEIGHT = Screen.HEIGHT * 0.04f;
        const float ROW_STEP = ROW_HEIGHT + Screen.HEIGHT * 0.005f;
        const float SCALE_STEP = 0.05f;
        const float TIME_STEP = 0.1f;

        var gui = DeveloperGui.Current;
        gui.FontSize = 24;
        gui.Label(
            new Rect(LEFT, TOP, Screen.WIDTH * 0.9f, ROW_HEIGHT),
            $" render scale:{RenderScale} fps average:{_averageFPS} fps last low:{_previousLowFramerate ?? FPSTarget} paused: {_paused}");
        gui.Label(
            new Rect(LEFT, TOP + ROW_STEP, Screen.WIDTH * 0.9f, ROW_HEIGHT * 2),
            $"scale min: {RenderScaleMin} scale max: {RenderScaleMax} \n" +
            $"Time2Decrease: {SettleTimeDecrease} Time2Increase {SettleTimeIncrease}");

        (string Text, Action Effect)[] buttons =
        [
            ("rscale+", Raise),
            ("rscale-", Reduce),
            ("rscaleMax+", () => RenderScaleMax += SCALE_STEP),
            ("rscaleMax-", () => RenderScaleMax -= SCALE_STEP),
            ("rscaleMin+", () => RenderScaleMin += SCALE_STEP),
            ("rscaleMin-", () => RenderScaleMin -= SCALE_STEP),
            ("Time2Increase+", () => SettleTimeIncrease += TIME_STEP),
            ("Time2Increase-", () => SettleTimeIncrease -= TIME_STEP),
            ("Time2Decrease+", () => SettleTimeDecrease += TIME_STEP),
            ("Time2Decrease-", () => SettleTimeDecrease -= TIME_STEP),
        ];
        // The index gives each button a row of its own, with the first one step below the start of
        // the column.
        foreach (var (row, button) in buttons.Index())
        {
            var top = TOP + Screen.HEIGHT * 0.15f + (row + 1) * ROW_STEP;
            if (gui.Button(new Rect(LEFT, top, Screen.WIDTH * 0.2f, ROW_HEIGHT), button.Text)) button.Effect();
        }
    }
}
