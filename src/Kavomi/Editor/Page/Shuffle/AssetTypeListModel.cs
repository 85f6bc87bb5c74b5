using Ravura.Models.ClientServer.Level.Shuffle;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The user's choice of what to shuffle, which lasts from one shuffle to the next.</summary>
public sealed class AssetTypeListModel(ShuffleAssetTypesSettings settings)
{
    private ShuffleAssets _selected =
        settings.SelectedAssetTypes.Intersect(settings.AssetTypes).Aggregate(default(ShuffleAssets), (all, type) => all | type);

    public event Action<ShuffleAssets>? ItemSelectionChanged;

    /// <summary>What the user can't choose in this video, and so couldn't choose back either.</summary>
    public ShuffleAssets Fixed { get; set; }

    public IReadOnlyList<ShuffleAssets> Items => [.. settings.AssetTypes.Where(type => !Fixed.HasFlag(type))];

    public ShuffleAssets Selected => _selected & ~Fixed;

    public bool IsLocked(ShuffleAssets type) => settings.LockedAssetTypes.Contains(type);

    public void SetSelected(ShuffleAssets type, bool isSelected)
    {
        if (IsLocked(type) || Selected.HasFlag(type) == isSelected) return;

        _selected ^= type;
        ItemSelectionChanged?.Invoke(type);
    }
}
