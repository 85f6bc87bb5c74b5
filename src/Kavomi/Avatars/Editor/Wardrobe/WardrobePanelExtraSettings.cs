/*
 * Answers, from a list of categories set up as data, whether a category is shown without the
 * others and which categories to leave out beside it.
 */
using Modules.WardrobeManaging;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Which categories of the wardrobe stand alone.</summary>
public sealed class WardrobePanelExtraSettings : DataAsset
{
    [Expected] public List<WardrobeCategoryData> WardrobeCategoryDatas { get; set; } = [];

    public bool ShouldShowOtherCategories(long categoryId) => EntryOf(categoryId) is not { ShowAlone: true };

    /// <summary>
    /// With 5 listed as alone and 6 listed as not alone, asking for 6 gives [5]. Asking for 5, for
    /// an unlisted id or for null gives an empty list.
    /// </summary>
    public long[] GetCategoriesToHide(long? categoryId) => EntryOf(categoryId) is { ShowAlone: false }
        ? [.. WardrobeCategoryDatas.Where(data => data.ShowAlone).Select(data => data.CategoryId)]
        : [];

    private WardrobeCategoryData? EntryOf(long? categoryId) => WardrobeCategoryDatas.Find(data => data.CategoryId == categoryId);
}
