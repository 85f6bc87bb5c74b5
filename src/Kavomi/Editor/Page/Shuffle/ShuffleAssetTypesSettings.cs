using Ravura.Models.ClientServer.Level.Shuffle;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Which kinds of asset the shuffle popup offers, which are chosen at first, and which cannot be changed.</summary>
public sealed class ShuffleAssetTypesSettings : DataAsset
{
    [Optional] public ShuffleAssets[] AssetTypes { get; set; } = [ShuffleAssets.SetLocation, ShuffleAssets.BodyAnimation];

    [Optional] public ShuffleAssets[] SelectedAssetTypes { get; set; } = [ShuffleAssets.SetLocation, ShuffleAssets.BodyAnimation];

    [Optional] public ShuffleAssets[] LockedAssetTypes { get; set; } = [];
}
