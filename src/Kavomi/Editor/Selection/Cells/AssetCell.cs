using Common.UI;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The parts that the template of a cell gives to its view. Large cells have a price and a level, small ones a marker.</summary>
public sealed class AssetCell : CellView
{
    [Expected] public RectTransform Tile { get; private set; } = null!;
    [Expected] public AssetThumbnail Thumbnail { get; private set; } = null!;
    [Expected] public SceneObject Ring { get; private set; } = null!;
    [Expected] public CanvasGroup LoadingCircle { get; private set; } = null!;
    [Expected] public Label Title { get; private set; } = null!;
    [Optional] public SceneObject? NewBadge { get; private set; }
    [Optional] public PriceHolder? Price { get; private set; }
    [Optional] public SceneObject? LevelBadge { get; private set; }
    [Optional] public Label? LevelText { get; private set; }
    [Optional] public Image? Marker { get; private set; }
}
