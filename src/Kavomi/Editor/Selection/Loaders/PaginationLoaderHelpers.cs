/*
 * Names the kinds of lists and builds the string keys for positions in them. One entry can stand
 * in several lists, so its ItemIndices holds a position per key.
 */
namespace UIManaging.Pages.LevelEditor.Selection;

public enum PaginationLoaderType
{
    Category = 0,
    Search = 1,
    MyAssets = 2,
    Recommended = 3,
}

/// <summary>The keys under which an entry notes its position in a list.</summary>
public static class PaginationLoaderHelpers
{
    /// <summary>
    /// A search is known by its filter alone, and a null filter gives an empty key.
    /// </summary>
    public static string LoaderTypeToString(PaginationLoaderType type, long? categoryId = null, string? filter = null) => type switch
    {
        PaginationLoaderType.Category => CategoryKey(categoryId),
        PaginationLoaderType.MyAssets => "MyAssetsCategory",
        PaginationLoaderType.Recommended => "RecommendedCategory",
        _ => filter ?? "",
    };

    /// <summary>
    /// The invariant culture keeps the minus sign of ids such as -1 the same everywhere:
    /// "CategoryId:-1". The prefixes keep equal ids of different kinds apart.
    /// </summary>
    public static string CategoryKey(long? categoryId) => FormattableString.Invariant($"CategoryId:{categoryId}");

    public static string SetLocationKey(long setLocationId) => FormattableString.Invariant($"SetLocationId:{setLocationId}");

    public static string CameraFilterKey(long cameraFilterId) => FormattableString.Invariant($"CameraFilterId:{cameraFilterId}");
}
