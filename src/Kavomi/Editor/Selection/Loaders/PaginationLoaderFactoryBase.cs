/*
 * Bundles the arguments that define a list and offers one creation method for each loader type.
 * The methods fill in the type and leave out what it doesn't use, then pass the record to Create
 * of the base factory. The loader calls SelectorModel each time it has entries to hand over, and
 * goes on without adding them if that returns null.
 */
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Which list a loader loads, and for which selector.</summary>
public sealed record PaginationLoaderArgs(
    PaginationLoaderType Type, Func<AssetSelectorModel?> SelectorModel, long UniverseId, long? CategoryId, string? Filter, long? TaskId);

/// <summary>Makes the loaders of one kind of asset. The selector is asked for late, since its loaders are made before it.</summary>
public abstract class PaginationLoaderFactoryBase<TLoader, TModel> : Factory<PaginationLoaderArgs, TLoader>
    where TLoader : AssetSelectorPaginationLoader<TModel> where TModel : class, IEntity
{
    /// <summary>
    /// The only one that demands a category, as it becomes part of the loader's Key.
    /// </summary>
    public TLoader CreateCategoryLoader(long categoryId, Func<AssetSelectorModel?> selectorModel, long universeId, long? taskId = null) =>
        Create(new(PaginationLoaderType.Category, selectorModel, universeId, categoryId, null, taskId));

    /// <summary>
    /// The filter serves as the loader's Key; a null category searches all categories.
    /// </summary>
    public TLoader CreateSearchLoader(
        string filter, Func<AssetSelectorModel?> selectorModel, long universeId, long? categoryId = null, long? taskId = null) =>
        Create(new(PaginationLoaderType.Search, selectorModel, universeId, categoryId, filter, taskId));

    /// <summary>
    /// The key for this type is fixed and doesn't contain the category.
    /// </summary>
    public TLoader CreateMyAssetsLoader(
        Func<AssetSelectorModel?> selectorModel, long universeId, long? categoryId = null, long? taskId = null) =>
        Create(new(PaginationLoaderType.MyAssets, selectorModel, universeId, categoryId, null, taskId));

    /// <summary>
    /// Whether a recommended list exists depends on the loader; those that have none log an error
    /// and load nothing.
    /// </summary>
    public TLoader CreateRecommendedLoader(
        Func<AssetSelectorModel?> selectorModel, long universeId, long? categoryId = null, long? taskId = null) =>
        Create(new(PaginationLoaderType.Recommended, selectorModel, universeId, categoryId, null, taskId));
}
