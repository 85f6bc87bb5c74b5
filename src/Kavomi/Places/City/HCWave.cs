/*
 * Tilts the object about x and z by two sine waves of Time.Now, at most _frontWave and _sideWave
 * degrees to each side.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Rocks a hovering or swimming thing.</summary>
[Downloadable]
public sealed class HCWave : Component
{
    private const float FRONT_SPEED = 2.8f, SIDE_SPEED = 3.4f, SCATTER = 0.5f;

    /// <summary>Degrees to the front and back.</summary>
    [Optional] private float _frontWave = 0.5f;

    [Optional] private float _sideWave = 1;

    /// <summary>
    /// Shifts both speeds, so that copies do not rock in step: the front wave gets 2.3 to 3.3
    /// radians a second.
    /// </summary>
    private float _scatter;

    protected override void OnStarted() => _scatter = PlaceRandom.Between(-SCATTER, SCATTER);

    protected override void OnUpdate()
    {
        var front = _frontWave * Math.Sin(Time.Now * (_scatter + FRONT_SPEED));
        var side = _sideWave * Math.Sin(Time.Now * (_scatter + SIDE_SPEED));
        Transform.LocalRotation = Rotations.FromEuler((float)front, Transform.LocalRotation.X, (float)side);
    }
}
