using Modules.WardrobeManaging;

namespace UIManaging.Pages.LevelEditor;

public enum WardrobeSelectionProgressStepType
{
    Clothes = 0,
    Nails = 1,
    MakeUp = 2,
    Hair = 3,
    Outfit = 4,
}

/// <summary>Which categories of the wardrobe count for a step of dressing up, and where the wardrobe opens for it.</summary>
public sealed class WardrobeSelectionCategoryData : DataAsset
{
    [Optional] private WardrobeCategoryData? _startCategory;

    [Expected] public WardrobeSelectionProgressStepType ProgressStepType { get; private set; }

    [Optional] public List<WardrobeCategoryData> WardrobeCategories { get; private set; } = [];

    public WardrobeCategoryData StartCategory => _startCategory ?? WardrobeCategories.First(category => category.StartCategory);
}
