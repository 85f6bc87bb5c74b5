/*
 * Multiplies the fog colour by _factor in each update and passes it to the CrowdRenderer, but only
 * when it differs from the last one sent.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Tints a crowd like the fog, and so with the time of day.</summary>
[Needs(typeof(CrowdRenderer))]
[Downloadable]
public sealed class CrowdLit : Component
{
    /// <summary>
    /// A squared distance, so changes below 0.00001 are ignored.
    /// </summary>
    private const float SMALLEST_CHANGE = 1e-10f;

    [Optional] private Surroundings? _heighFog;
    [Optional] private float _factor = 1.2f;

    private CrowdRenderer _crowdRender = null!;
    /// <summary>
    /// Starts clear, so that the first opaque fog colour is sent.
    /// </summary>
    private Color _lastColor = Color.CLEAR;

    protected override void OnStarted() => _crowdRender = GetComponent<CrowdRenderer>()!;

    protected override void OnUpdate()
    {
        if (_heighFog == null) return;

        var color = _heighFog.FogColor * _factor;
        if (Vector4.DistanceSquared(color.ToVector(), _lastColor.ToVector()) < SMALLEST_CHANGE) return;

        _crowdRender.SetColor(color);
        _lastColor = color;
    }
}
