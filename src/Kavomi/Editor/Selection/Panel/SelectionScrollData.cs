using Extensions;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Which asset stood first in view, for each kind of asset, tab and form of the panel.</summary>
internal sealed class SelectionScrollData
{
    private readonly Dictionary<(DbModelType Type, int Tab, bool IsExpanded), long> _itemIds = [];

    /// <summary>A form that was never open begins where the other one stands.</summary>
    public long? Get(MainAssetSelectorModel model, bool isExpanded) =>
        _itemIds.TryGetValue((model.AssetType, model.CurrentTab, isExpanded), out var id)
        || _itemIds.TryGetValue((model.AssetType, model.CurrentTab, !isExpanded), out id)
            ? id
            : null;

    public void Set(MainAssetSelectorModel model, bool isExpanded, long itemId) =>
        _itemIds[(model.AssetType, model.CurrentTab, isExpanded)] = itemId;
}
