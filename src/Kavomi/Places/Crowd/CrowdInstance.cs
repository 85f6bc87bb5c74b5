namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Marks a single member for those who build places.</summary>
[Downloadable]
public sealed class CrowdInstance : Component
{
    [Optional] public SpriteAnimationData? SpriteAnimationData { get; private set; }
}
