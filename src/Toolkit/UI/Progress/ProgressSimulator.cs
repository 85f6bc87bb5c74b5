namespace UIManaging.Common;

/// <summary>How long a wait seems to take, and the curves along which it seems to go.</summary>
public sealed class ProgressSimulatorSettings : DataAsset
{
    [Optional] public float MinDuration { get; private set; } = 5f;

    [Optional] public float MaxDuration { get; private set; } = 10f;

    [Expected] public List<AnimationCurve> Curves { get; private set; } = [];
}

/// <summary>
/// Moves a bar while nobody knows how long it will take: never back and never to the end. When the panel around it fades
/// away, the bar hurries, as if the work had just been finished.
/// </summary>
public sealed class ProgressSimulator : Component
{
    private const float HIGHEST_VALUE = 0.99f;
    private const float HURRY = 15f;

    [Optional] private bool _resetOnActivation = true;
    [Expected] private ProgressSimulatorSettings _settings = null!;

    private IProgressBar? _progress;
    private CanvasGroup? _panel;
    private float _lastAlpha;
    private float _duration;
    private float _start;
    private float _value;
    private double _elapsedTime;
    private float _speed;
    private AnimationCurve _curve = null!;

    /// <summary>Tells the values where the object has no bar.</summary>
    public event Action<float>? ProgressUpdated;

    public void StartSimulation() => Enabled = true;

    public void StopSimulation() => Enabled = false;

    protected override void OnCreated()
    {
        _progress = GetComponent<IProgressBar>();
        _panel = GetComponentInParent<CanvasGroup>(true);
    }

    protected override void OnEnabled()
    {
        _duration = float.Lerp(_settings.MinDuration, _settings.MaxDuration, Random.Shared.NextSingle());
        _curve = _settings.Curves[Random.Shared.Next(_settings.Curves.Count)];
        (_elapsedTime, _speed) = (0, 1f);
        _lastAlpha = _panel?.Alpha ?? 1f;
        _start = _value = _resetOnActivation ? 0f : _progress?.Value ?? 0f;
        if (_progress is not null) _progress.Value = _value;
    }

    protected override void OnUpdate()
    {
        if (_panel != null)
        {
            if (_panel.Alpha < _lastAlpha) _speed = HURRY;
            _lastAlpha = _panel.Alpha;
        }

        _elapsedTime += Time.UnscaledDeltaTime * _speed;
        var reached = float.Lerp(_start, 1f, _curve.Evaluate((float)_elapsedTime / _duration));
        _value = Math.Min(Math.Max(reached, _value), HIGHEST_VALUE);
        if (_progress is not null) _progress.Value = _value;
        else ProgressUpdated?.Invoke(_value);
    }
}
