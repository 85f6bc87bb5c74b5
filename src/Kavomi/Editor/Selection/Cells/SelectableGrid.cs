using Modules.Amplitude;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The cells of a selector, as one strip or as rows.</summary>
public sealed class SelectableRecyclingScrollerGridSpawner
    : RecyclingScrollerGridSpawner<AssetSelectionItemView, SelectableOptimizedItemsRow, AssetSelectionItemModel>
{
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public void SetRow(RowData row)
    {
        SetRowPrototype(row);
        RowSize = row.RowSize + (_amplitudeManager.IsShoppingCartFeatureEnabled() ? row.PriceLineSize : 0);
    }
}

public sealed class SelectableOptimizedItemsRow : RecyclingScrollerOptimizedItemsRow<AssetSelectionItemView, AssetSelectionItemModel>;

/// <summary>The template of a row, with the room that it needs.</summary>
public sealed class RowData : CellView
{
    [Optional] public float RowSize { get; private set; } = 290;

    /// <summary>Comes on top while cells show prices.</summary>
    [Optional] public float PriceLineSize { get; private set; }
}
