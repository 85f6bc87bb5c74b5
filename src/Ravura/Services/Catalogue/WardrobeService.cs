/*
 * Fetches wardrobe categories, single items and lists of items. For the whole wardrobe and for the
 * user's own items there is a pair of methods each: one takes separate arguments, packs them into
 * a filter struct and calls the other, which sends it. Lookups by id put the ids in the path,
 * while lists and the lookup by names send an object along. Nothing is cached here, so each call
 * leads to a request.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Clothes, hair and make-up. Lists are paged around a target item, with which the page after it begins.</summary>
public interface IWardrobeService
{
    Task<ArrayResult<WardrobeCategoriesForGender>> GetWardrobeCategoriesPerGender(CancellationToken token = default);
    Task<Result<WardrobeFullInfo>> GetWardrobe(long id, CancellationToken token = default);

    /// <summary>The item that takes the place of this one for the other gender.</summary>
    Task<Result<WardrobeFullInfo>> GetFitGenderWardrobe(long targetWardrobeId, long genderId, CancellationToken token = default);

    /// <summary>
    /// Separate arguments suit callers who set a few values; the engine version is added for them.
    /// </summary>
    Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(
        long? target, int takeNext, int takePrevious, long? wardrobeCategoryId = null, long? wardrobeSubCategoryId = null,
        long genderId = 0,
        AssetSorting sorting = AssetSorting.NewestFirst, AssetPriceFilter assetPriceFilter = AssetPriceFilter.None, long? taskId = null,
        long[]? tags = null, long? themeCollectionId = null, CancellationToken token = default);
    /// <summary>
    /// Here the caller fills in everything, EngineVersion included.
    /// </summary>
    Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(WardrobeFilter filter, CancellationToken token = default);
    /// <summary>
    /// The category type has no default although it may be null, so callers have to decide on it.
    /// </summary>
    Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(
        long? target, int takeNext, int takePrevious, long? wardrobeCategoryTypeId, long genderId = 0, long? wardrobeCategoryId = null,
        long? wardrobeSubCategoryId = null, long? themeCollectionId = null, CancellationToken token = default);
    Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(MyWardrobeFilterModel filter, CancellationToken token = default);
    /// <summary>
    /// Takes the same narrowing values as the list of the user's own items but no target or page
    /// size, since it describes the list and not a page of it.
    /// </summary>
    Task<Result<MyWardrobesListInfo>> GetMyWardrobeListInfo(
        long? wardrobeCategoryTypeId, long genderId, long? wardrobeCategoryId, long? wardrobeSubCategoryId, long? themeCollectionId,
        CancellationToken token = default);
    /// <summary>
    /// Yields full infos, unlike its namesakes, which yield short ones. The array of names as
    /// second argument is what selects this overload.
    /// </summary>
    Task<ArrayResult<WardrobeFullInfo>> GetWardrobeList(long genderId, string[] wardrobeNames, CancellationToken token = default);
}

public sealed class WardrobeService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IWardrobeService
{
    /// <summary>
    /// Takes no gender: the answer is a list with an entry type per gender, so one request serves
    /// them.
    /// </summary>
    public Task<ArrayResult<WardrobeCategoriesForGender>> GetWardrobeCategoriesPerGender(CancellationToken token = default) =>
        SendRequestForListModels<WardrobeCategoriesForGender>(BuildUrl("wardrobe/categories/by-gender"), token);

    public Task<Result<WardrobeFullInfo>> GetWardrobe(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<WardrobeFullInfo>(BuildUrl($"Wardrobe/{id}"), token);

    /// <summary>
    /// The item's id comes first and the gender wanted comes last: item 15 for gender 2 gives
    /// "Wardrobe/15/for-gender/2". Both are long, so swapped arguments would compile and ask for
    /// something else.
    /// </summary>
    public Task<Result<WardrobeFullInfo>> GetFitGenderWardrobe(long targetWardrobeId, long genderId, CancellationToken token = default) =>
        SendRequestForSingleModel<WardrobeFullInfo>(BuildUrl($"Wardrobe/{targetWardrobeId}/for-gender/{genderId}"), token);

    /// <summary>
    /// Note the order of the first three arguments: takeNext comes before takePrevious, and both
    /// are int, so a swap goes unnoticed by the compiler. A gender that is left out is sent as 0,
    /// and tags that are left out as null.
    /// </summary>
    public Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(
        long? target, int takeNext, int takePrevious, long? wardrobeCategoryId = null, long? wardrobeSubCategoryId = null,
        long genderId = 0,
        AssetSorting sorting = AssetSorting.NewestFirst, AssetPriceFilter assetPriceFilter = AssetPriceFilter.None, long? taskId = null,
        long[]? tags = null, long? themeCollectionId = null, CancellationToken token = default) =>
        GetWardrobeList(new WardrobeFilter
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            WardrobeCategoryId = wardrobeCategoryId,
            WardrobeSubCategoryId = wardrobeSubCategoryId,
            GenderId = genderId,
            Sorting = sorting,
            PriceFilter = assetPriceFilter,
            TaskId = taskId,
            TagIds = tags,
            ThemeCollectionId = themeCollectionId,
            EngineVersion = EngineConstants.EngineVersion,
        }, token);

    /// <summary>
    /// Sends the filter unchanged. A default WardrobeFilter has 0 for both TakeNext and
    /// TakePrevious, so callers need to set the page size.
    /// </summary>
    public Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(WardrobeFilter filter, CancellationToken token = default) =>
        SendRequestForListModels<WardrobeShortInfo>(BuildUrl("wardrobe"), token, filter);

    /// <summary>
    /// Unlike the whole wardrobe, this list has no sorting, price filter, tags, task or engine
    /// version, because MyWardrobeFilterModel has no place for them.
    /// </summary>
    public Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(
        long? target, int takeNext, int takePrevious, long? wardrobeCategoryTypeId, long genderId = 0, long? wardrobeCategoryId = null,
        long? wardrobeSubCategoryId = null, long? themeCollectionId = null, CancellationToken token = default) =>
        GetMyWardrobeList(new MyWardrobeFilterModel
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            WardrobeCategoryTypeId = wardrobeCategoryTypeId,
            GenderId = genderId,
            WardrobeCategoryId = wardrobeCategoryId,
            WardrobeSubCategoryId = wardrobeSubCategoryId,
            ThemeCollectionId = themeCollectionId,
        }, token);

    /// <summary>
    /// The filter goes out as given, with the same rule for page sizes: both are 0 until set.
    /// </summary>
    public Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(MyWardrobeFilterModel filter, CancellationToken token = default) =>
        SendRequestForListModels<WardrobeShortInfo>(BuildUrl("wardrobe/my"), token, filter);

    /// <summary>
    /// To describe the same items as GetMyWardrobeList, it must be given the same gender,
    /// categories and collection. The property names match those of MyWardrobeFilterModel, so a
    /// narrowing value added there belongs here too, or the info and the list would drift apart.
    /// </summary>
    public Task<Result<MyWardrobesListInfo>> GetMyWardrobeListInfo(
        long? wardrobeCategoryTypeId, long genderId, long? wardrobeCategoryId, long? wardrobeSubCategoryId, long? themeCollectionId,
        CancellationToken token = default) =>
        SendRequestForSingleModel<MyWardrobesListInfo>(BuildUrl("wardrobe/my/info"), token, body: new
        {
            GenderId = genderId,
            WardrobeCategoryTypeId = wardrobeCategoryTypeId,
            WardrobeCategoryId = wardrobeCategoryId,
            WardrobeSubCategoryId = wardrobeSubCategoryId,
            ThemeCollectionId = themeCollectionId,
        });

    /// <summary>
    /// The argument wardrobeNames is sent under the name Names, so the anonymous object, not the
    /// signature, fixes what the request says.
    /// </summary>
    public Task<ArrayResult<WardrobeFullInfo>> GetWardrobeList(long genderId, string[] wardrobeNames, CancellationToken token = default) =>
        SendRequestForListModels<WardrobeFullInfo>(BuildUrl("Wardrobe/by-name"), token, new { GenderId = genderId, Names = wardrobeNames });
}
