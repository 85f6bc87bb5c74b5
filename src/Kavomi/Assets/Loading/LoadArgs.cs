using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.AssetsManaging.LoadArgs;

/// <summary>How one asset is to be loaded.</summary>
public abstract class LoadArgsBase
{
    public bool DeactivateOnLoad { get; set; }

    public CancellationToken CancellationToken { get; set; }
}

public abstract class LoadAssetArgs<T> : LoadArgsBase where T : IEntity;

public sealed class BodyAnimationLoadArgs : LoadAssetArgs<BodyAnimationInfo>;

public sealed class CharacterLoadArgs : LoadAssetArgs<CharacterFullInfo>
{
    public int? Layer { get; set; }

    /// <summary>Null for the character's own clothes.</summary>
    public OutfitFullInfo? Outfit { get; set; }

    public bool OptimizeMemory { get; set; }
}
