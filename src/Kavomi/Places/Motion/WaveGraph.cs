/*
 * OnCreated lays copies of the template out as a square grid around this object, from -1 to 1 in
 * local X and Z. OnUpdate then sets each copy's height from the chosen wave, its own place and the
 * time. Without a template there are no copies, and the update has nothing to go through.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>How high a wave stands at a place and a time.</summary>
public delegate float Functions(float x, float z, float t);

/// <summary>A square of copies of one object, moved up and down by a wave.</summary>
[Downloadable]
public sealed class WaveGraph : Component
{
    private const float PI = MathF.PI;

    /// <summary>A place from elsewhere could ask for millions of copies.</summary>
    private const int MOST_ON_A_SIDE = 64;

    /// <summary>
    /// _function is an index into this array, so a new order would give existing places another
    /// wave.
    /// </summary>
    private static readonly Functions[] GRAPHS = [SineFunction, Sine2DFunction, MultiSineFunction];

    [Optional] private SceneObject? _gridTemplate;
    [Optional] private int _resolution = 10;
    [Optional] private int _function;
    [Optional] private float _speed;

    private Transform[] _cubes = [];

    protected override void OnCreated()
    {
        if (_gridTemplate == null) return;

        _resolution = Math.Clamp(_resolution, 1, MOST_ON_A_SIDE);
        // OnUpdate indexes the array without a check and relies on this: a value of 7 becomes 2.
        _function = Math.Clamp(_function, 0, GRAPHS.Length - 1);
        var step = 2f / _resolution;
        _cubes = new Transform[_resolution * _resolution];
        for (var i = 0; i < _cubes.Length; i++)
        {
            // Row and column of the copy: at a resolution of 10, i = 13 gives z = 1 and x = 3.
            var (z, x) = Math.DivRem(i, _resolution);
            _cubes[i] = _gridTemplate.Copy(Transform).Transform;
            // The half step puts each copy in the middle of its cell. With a step of 0.2, x = 3
            // lands at -0.3 and z = 1 at -0.7.
            _cubes[i].LocalPosition = new Vector3(step * (x + 0.5f) - 1, 0, step * (z + 0.5f) - 1);
            _cubes[i].LocalScale = new Vector3(step);
        }
    }

    protected override void OnUpdate()
    {
        var time = (float)(Time.Now * _speed);
        foreach (var cube in _cubes)
        {
            var place = cube.LocalPosition;
            // Only Y changes, so X and Z remain steady inputs for the next frame.
            cube.LocalPosition = place with { Y = GRAPHS[_function](place.X, place.Z, time) };
        }
    }

    private static float SineFunction(float x, float z, float t) => MathF.Sin(PI * (x + t));

    private static float Sine2DFunction(float x, float z, float t) => MathF.Sin(PI * (x + z + t));

    /// <summary>
    /// The second wave is half as high, half as long and travels twice as fast. Together they can't
    /// exceed 1.5, and the factor 2 / 3 brings that back within -1 to 1.
    /// </summary>
    private static float MultiSineFunction(float x, float z, float t) =>
        (MathF.Sin(PI * (x + t)) + 0.5f * MathF.Sin(2 * PI * (x + 2 * t))) * 2 / 3;
}
