/*
 * Sets the crowd's tint in OnStarted, through the CrowdRenderer on the same object.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Tints a crowd once.</summary>
[Needs(typeof(CrowdRenderer))]
[Downloadable]
public sealed class CrowdColor : Component
{
    [Optional] private Color _spriteColor = Color.WHITE;

    protected override void OnStarted() => GetComponent<CrowdRenderer>()!.SetColor(_spriteColor);
}
