namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Leads the tint of glowing materials from colour to colour.</summary>
[Downloadable]
public sealed class MaterialChanger : PeriodicFade
{
    /// <summary>Objects whose renderers are tinted.</summary>
    [Optional] private SceneObject[] _materials = [];

    private protected override ColorCycle CreateCycle(Color[] colors) => new([], _materials.GetOwnMaterials(), "_TintColor", colors);
}
