using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>An object of a set location that a record of the server names by its GUID.</summary>
public abstract class GuidOwner : Component
{
    [Optional] private string _guid = "";

    public Guid Guid => _guid.Length == 0 ? Guid.Empty : Guid.Parse(_guid);
}

/// <summary>Where characters stand, looking along its forward axis.</summary>
[Downloadable]
public sealed class CharacterSpawnPositionBehaviour : GuidOwner
{
    [Optional] public LightGuidOwnersParent? LightGuidOwnersParent { get; private set; }
}

/// <summary>One light of a spawn position.</summary>
[Downloadable]
public sealed class LightBehaviour : GuidOwner
{
    [Expected] public Light LightComponent { get; private set; } = null!;
}
