/*
 * Draws a line of points from a start to an end, displaced by three waves, an optional bend and
 * noise. CreateSpiral finds the child objects and gives the line its own material; if it gives up,
 * the renderer stays null and OnUpdate does nothing. Each frame GenerateSpiral moves the ends to
 * their targets and computes the points along Z, then PositionSpiral scrolls the texture and aims
 * the object at the end. The public wave properties are read anew for each point, so other
 * components can change them while it runs.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A glowing line between two points, wound like a spring and never still.</summary>
[Downloadable]
public sealed class SpiralGenerator : Component
{
    private const int FEWEST_POINTS = 15;

    /// <summary>Far more than one can see; a place from elsewhere could ask for any number.</summary>
    private const int MOST_POINTS = 2000;

    private const float SMALLEST_TILING = 0.01f;

    /// <summary>
    /// Zero at the start and the end, so the waves fade out towards both; in the middle 0.5 * 250 *
    /// 0.05 gives a height of up to 6.25 at the defaults.
    /// </summary>
    private static readonly CurveKey[] HILL = [new(0, 0), new(0.5f, 0.5f), new(1, 0)];

    [Optional] private Color _colorStart = new(1, 0.9216f, 0.0157f);
    [Optional] private Color _colorEnd = new(1, 0, 0);
    [Optional] private float _noise;
    [Optional] private float _noiseScale = 1;
    [Optional] private float _noiseSpeed = 1;
    [Optional] private float _lenghtOfLineRenderer = 100;
    [Optional] private bool _smooth = true;
    [Optional] private float _lenghtResolutionMultiplier = 0.05f;
    [Optional] private Material? _lineMaterial;
    [Optional] private float _offsetMaterialSpeed;
    [Optional] private float _offsetYMaterialSpeed;
    [Optional] private float _stretchMaterial = 10;
    [Optional] private float _stretchYMaterial = 1;
    [Optional] private float _widthStart = 0.1f;
    [Optional] private float _widthEnd = 0.2f;
    [Optional] private float _rotateSpeed;
    [Optional] private float _sineDepth = -0.02f;
    [Optional] private float _sineHeight = -0.05f;
    [Optional] private float _sineLenght;
    [Optional] private float _sineLenghtFrequency;
    [Optional] private AnimationCurve _growCurve = new(HILL);
    [Optional] private float _sineLenghtSpeed;
    [Optional] private float _sineHeightSpeed = -5;
    [Optional] private float _sineDepthSpeed = -5;
    [Optional] private bool _runOnceThenDisable;
    [Optional] private bool _bend;
    [Optional] private float _bendMultiplier = 1;
    [Optional] private AnimationCurve _bendCurve = new(HILL);
    [Optional] private bool _runSpiral = true;
    [Optional] private Transform? _start;
    [Optional] private Transform? _end;

    private LineRenderer? _lineRenderer;
    private Material? _lineRendererMat;

    [Optional] public Transform? TargetStart { get; set; }

    [Optional] public Transform? TargetEnd { get; set; }

    /// <summary>Degrees by which the beam is turned about the line.</summary>
    [Optional] public float RotationOffset { get; set; }

    /// <summary>How far the three waves swing, all together.</summary>
    [Optional] public float SineGrowMultiplier { get; set; } = 250;

    [Optional] public float SineHeightFrequency { get; set; } = 5;

    [Optional] public float SineDepthFrequency { get; set; } = 5.8f;

    protected override void OnStarted() => CreateSpiral();

    protected override void OnUpdate()
    {
        // GenerateSpiral and PositionSpiral rely on this check and use all three without testing
        // them again.
        if (_lineRenderer == null || _start == null || _end == null) return;

        // Comes first because it moves the start and end that PositionSpiral reads. Once
        // _runSpiral is off, the shape is frozen, but the texture still scrolls and the object
        // still turns.
        if (_runSpiral) GenerateSpiral((float)Time.Now);
        PositionSpiral((float)Time.Now);
    }

    protected override void OnDestroyed() => _lineRendererMat?.DestroyNow();

    private void CreateSpiral()
    {
        // A transform that was set beforehand wins; only a missing one is looked up among the
        // children by name.
        _start ??= Transform.Find("Start");
        _end ??= Transform.Find("End");
        if (Transform.Find("Beam") is not { } beam
            || (_lineMaterial ?? beam.SceneObject.GetComponent<LineRenderer>()?.Material) is not { } material)
        {
            Log.Warning($"The spiral '{Name}' needs a child \"Beam\" and a material.");
            return;
        }

        beam.Rotate(new Vector3(0, 0, RotationOffset));
        // A separate material, because PositionSpiral changes its texture area each frame;
        // OnDestroyed has to destroy it.
        _lineRendererMat = new Material(material);
        _lineRenderer = beam.SceneObject.GetOrAddComponent<LineRenderer>();
        _lineRenderer.Material = _lineRendererMat;
        if (_end != null && TargetEnd != null) _end.Position = TargetEnd.Position;
        if (_start != null && TargetStart != null) _start.Position = TargetStart.Position;
    }

    private void GenerateSpiral(float time)
    {
        Follow(_end!, TargetEnd);
        Follow(_start!, TargetStart);
        (_lineRenderer!.StartWidth, _lineRenderer.EndWidth) = (_widthStart, _widthEnd);
        (_lineRenderer.StartColor, _lineRenderer.EndColor) = (_colorStart, _colorEnd);

        var length = Vector3.Distance(_start!.Position, _end!.Position);
        // Smooth lines get points by length: 10 units give 10 * 100 * 0.05 = 50 points, while 1
        // unit gives 5, which the clamp raises to 15. Otherwise the count is the same at any
        // length.
        var wanted = _smooth ? length * _lenghtOfLineRenderer * _lenghtResolutionMultiplier : _lenghtOfLineRenderer;
        var count = (int)Math.Clamp(wanted, FEWEST_POINTS, MOST_POINTS);
        // The points are rewritten in place, so a new array is needed only when the count changes.
        if (_lineRenderer.Points.Length != count) _lineRenderer.Points = new Vector3[count];
        for (var i = 0; i < count; i++) _lineRenderer.Points[i] = GetPoint(i, count, length, time);
        if (_runOnceThenDisable) _runSpiral = false;
    }

    private Vector3 GetPoint(int index, int count, float length, float time)
    {
        var along = (float)index / count;
        var forward = length * along;
        var swing = _growCurve.Evaluate(along) * SineGrowMultiplier;
        // The test of the length keeps index / length from dividing by zero when both ends
        // coincide.
        if (_noise != 0 && length > 0)
            swing *= 1 + _noise * Noise.Perlin(count / 1000f * (index / length) * _noiseScale, _noiseSpeed * time);

        // A frequency of 0 switches the wave off; without this case all points would share one
        // phase and move up and down together.
        var height = SineHeightFrequency == 0
            ? 0
            : swing * _sineHeight * MathF.Sin(_sineHeightSpeed * time + forward * SineHeightFrequency);
        // Cosine here and sine for the height put the two a quarter turn apart, which winds the
        // line; the differing default frequencies, 5 and 5.8, let that angle drift along it.
        var depth = SineDepthFrequency == 0 ? 0 : swing * _sineDepth * MathF.Cos(_sineDepthSpeed * time + forward * SineDepthFrequency);
        var shift = _sineLenghtFrequency == 0
            ? 0
            : swing * _sineLenght * MathF.Sin(_sineLenghtSpeed * time + forward * _sineLenghtFrequency);
        var bend = _bend ? _bendCurve.Evaluate(along) * _bendMultiplier : 0;
        return new Vector3(bend + depth, height, forward + shift);
    }

    private void PositionSpiral(float time)
    {
        (_stretchMaterial, _stretchYMaterial) = (MathF.Max(_stretchMaterial, SMALLEST_TILING), MathF.Max(_stretchYMaterial, SMALLEST_TILING));
        // Only the fraction is passed on, so the offset stays between -1 and 1 however long the
        // scene runs.
        var offset = new Vector2(FractionOf(time * _offsetMaterialSpeed), FractionOf(time * _offsetYMaterialSpeed));
        _lineRendererMat!.SetTextureArea(new Vector2(_stretchMaterial, _stretchYMaterial), offset);

        if (TargetStart != null) Transform.Position = _start!.Position;
        // Its own up direction is passed so that the roll added by the next line adds up; a fixed
        // one would undo it each frame.
        Transform.LookAt(_end!.Position, Transform.Up);
        Transform.Rotate(new Vector3(0, 0, _rotateSpeed * Time.DeltaTime));
    }

    private static void Follow(Transform point, Transform? target)
    {
        if (target != null && point.Position != target.Position) point.Position = target.Position;
    }

    /// <summary>
    /// Keeps the sign: 2.75 gives 0.75 and -2.75 gives -0.75.
    /// </summary>
    private static float FractionOf(float value) => value - MathF.Truncate(value);
}
