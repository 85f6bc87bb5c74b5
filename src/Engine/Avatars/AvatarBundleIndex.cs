namespace Engine.Avatars;

/// <summary>A bundle that can be loaded, known before its file is opened.</summary>
public sealed class AvatarBundleEntry
{
    public required string Name { get; init; }

    public List<AvatarAssetItem> Items { get; } = [];

    /// <summary>The names of bundles that are loaded along.</summary>
    public List<string> Dependencies { get; init; } = [];
}

/// <param name="Slot">Where it is worn; empty for all that is no wardrobe recipe.</param>
public sealed record AvatarAssetItem(string FileName, string AssetName, int Hash, string Type, string Slot);
