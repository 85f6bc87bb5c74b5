using Ravura.Models.ClientServer.Assets;

namespace Modules.WardrobeManaging;

/// <summary>A wardrobe that avatars have met.</summary>
public class WardrobeItem
{
    public WardrobeFullInfo? Wardrobe { get; init; }

    public bool IsEmpty => Wardrobe is null;
}

/// <summary>Something to wear in a slot. Without a wardrobe it stands for an empty slot.</summary>
public sealed class AccessoryItem : WardrobeItem
{
    public required string Slot { get; init; }

    public required string AssetName { get; init; }

    public static AccessoryItem Empty(string slot) => new() { Slot = slot, AssetName = "Empty" };
}

/// <summary>A ready set of measures for the body or face.</summary>
public sealed class PresetItem : WardrobeItem
{
    public required UmaBundleFullInfo PresetBundle { get; init; }

    public required string AssetName { get; init; }

    public string PresetCategory { get; init; } = "";
}
