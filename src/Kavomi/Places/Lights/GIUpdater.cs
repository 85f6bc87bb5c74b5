namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>
/// Marks a surface whose changing light should reach others. Surfaces light nothing here, so there is nothing to refresh.
/// </summary>
[Downloadable]
public sealed class GIUpdater : Component;
