/*
 * Sets the emission colour of one material on _emissionObject when the controller reports a new
 * DayStatus: the scaled _emissionColor for Night, black for the other states. The component
 * listens while it is enabled. The renderer and the material's index are looked up when a change
 * first needs them and then kept.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Windows and signs that shine at night.</summary>
[Downloadable]
public sealed class EmissionToggle : Component
{
    private const string EMISSION_COLOR = "_EmissionColor";
    private const string EMISSION_MATERIAL = "Emission";

    [Optional] private SceneObject? _emissionObject;
    [Optional] private DayNightController2? _dayNightController;
    [Optional] private float _emissionIntensity;
    [Optional] private Color _emissionColor = Color.WHITE;

    private int? _materialIndex;

    private Renderer? Renderer => field ??= _emissionObject?.GetComponent<Renderer>();

    /// <summary>
    /// A failed search leaves null, so the next change searches again; a found index is kept.
    /// </summary>
    private int? MaterialIndex => _materialIndex ??= GetEmissionMaterialIndex();

    protected override void OnEnabled()
    {
        if (_dayNightController != null) _dayNightController.DayStatusChanged += OnDayStatusChanged;
    }

    protected override void OnDisabled()
    {
        if (_dayNightController != null) _dayNightController.DayStatusChanged -= OnDayStatusChanged;
    }

    private void OnDayStatusChanged(DayStatus status) =>
        ChangeEmission(status == DayStatus.Night ? _emissionColor * _emissionIntensity : Color.BLACK);

    private void ChangeEmission(Color color)
    {
        if (MaterialIndex is { } index) Renderer!.Materials[index].SetColor(EMISSION_COLOR, color);
    }

    private int? GetEmissionMaterialIndex()
    {
        var index = Array.FindIndex(
            Renderer?.Materials ?? [], material => material.Name.StartsWith(EMISSION_MATERIAL, StringComparison.Ordinal));
        return index < 0 ? null : index;
    }
}
