using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Leads a group of lights from colour to colour.</summary>
[Downloadable]
public sealed class ColorChanger : PeriodicFade
{
    [Optional] private Light[] _colorLights = [];

    private protected override ColorCycle CreateCycle(Color[] colors) => new(_colorLights, [], "", colors);
}
