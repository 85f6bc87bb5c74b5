using Ravura.Models.ClientServer.Level.Shuffle;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The user's choice of what to shuffle, which lasts from one shuffle to the next.</summary>
public sealed class AssetTypeListModel(ShuffleAssetTypesSettings settings)
{
    public event Action<ShuffleAssets>? ItemSelectionChanged;

    public IReadOnlyList<ShuffleAssets> Items => settings.AssetTypes;

    public ShuffleAssets Selected { get; private set; } =
        settings.SelectedAssetTypes.Intersect(settings.AssetTypes).Aggregate(default(ShuffleAssets), (all, type) => all | type);

    public bool IsLocked(ShuffleAssets type) => settings.LockedAssetTypes.Contains(type);

    public void SetSelected(ShuffleAssets type, bool isSelected)
    {
        if (IsLocked(type) || Selected.HasFlag(type) == isSelected) return;

        Selected ^= type;
        ItemSelectionChanged?.Invoke(type);
    }
}
