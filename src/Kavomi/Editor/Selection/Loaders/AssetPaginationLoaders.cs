/*
 * Connects the paging of AssetSelectorPaginationLoader with the service calls for body animations,
 * camera filters, set locations, effects and characters. The base asks GetAssetListAsync for a
 * stretch of the list around or beyond a target item, trims the result, and passes what it keeps
 * to CreateItemModels, which makes the selector's entries. The loader type picks the service call,
 * except for characters, where the category does. A null task instead of a request means that
 * there is nothing to load, and the base then takes no page. The nested factories create the
 * loaders with their arguments.
 */
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;

namespace UIManaging.Pages.LevelEditor.Selection;

public sealed class BodyAnimationPaginationLoader(PaginationLoaderArgs args, IRavura ravura, IDataFetcher dataFetcher)
    : AssetSelectorPaginationLoader<BodyAnimationInfo>(args)
{
    /// <summary>
    /// Sent with the recommended, category and search requests, but not with that for the user's
    /// own animations. Set it before loading, since a change starts no new request.
    /// </summary>
    public int CharacterCount { get; set; }
    /// <summary>
    /// Needed by the recommended list alone; while it is null, that list stays empty and an error
    /// is logged.
    /// </summary>
    public long? MainMovementTypeId { get; set; }
    /// <summary>
    /// Narrows the category and search lists; the recommended list goes by MainMovementTypeId
    /// instead.
    /// </summary>
    public long[]? AllMovementTypeIds { get; set; }
    public long RaceId { get; set; }

    protected override Task<ArrayResult<BodyAnimationInfo>>? GetAssetListAsync(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token)
    {
        switch (Type)
        {
            // The filter and the category are not sent here, so they have no effect on this list.
            case PaginationLoaderType.MyAssets:
                return ravura.GetMyBodyAnimationListAsync(targetId, takeNext, takePrevious, token);
            case PaginationLoaderType.Recommended when MainMovementTypeId is { } movementTypeId:
                return ravura.GetRecommendedBodyAnimationListAsync(
                    targetId, takeNext, takePrevious, movementTypeId, CharacterCount, RaceId, filter, TaskId, token);
            // Reached only without a movement type, because the case above takes the others. The
            // null makes the base skip the page rather than fail.
            case PaginationLoaderType.Recommended:
                Log.Error("No movement id specified");
                return null;
            // Category and Search share this call: a category list has a null filter, and a search
            // over all categories has a null categoryId.
            default:
                return ravura.GetBodyAnimationListAsync(
                    targetId, takeNext, takePrevious, RaceId, filter, categoryId, TaskId, CharacterCount, null, AllMovementTypeIds, token);
        }
    }

    /// <summary>
    /// CategoryId is 0 for a loader without a category, so ItemFor gets 0 then and not null.
    /// </summary>
    protected override IEnumerable<AssetSelectionItemModel> CreateItemModels(IEnumerable<BodyAnimationInfo> page) =>
        page.Select(animation => dataFetcher.ItemFor(animation, CategoryId));

    public sealed class Factory : PaginationLoaderFactoryBase<BodyAnimationPaginationLoader, BodyAnimationInfo>;
}

public sealed class CameraFilterPaginationLoader(PaginationLoaderArgs args, IRavura ravura, IDataFetcher dataFetcher)
    : AssetSelectorPaginationLoader<CameraFilterInfo>(args)
{
    /// <summary>
    /// Camera filters have no recommended list; RefuseType logs that and returns null, which the
    /// base treats as no page.
    /// </summary>
    protected override Task<ArrayResult<CameraFilterInfo>>? GetAssetListAsync(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token) => Type switch
    {
        PaginationLoaderType.MyAssets => ravura.GetMyCameraFilterListAsync(targetId, takeNext, takePrevious, token),
        PaginationLoaderType.Recommended => RefuseType(),
        _ => ravura.GetCameraFilterListAsync(targetId, takeNext, takePrevious, filter, categoryId, TaskId, token),
    };

    protected override IEnumerable<AssetSelectionItemModel> CreateItemModels(IEnumerable<CameraFilterInfo> page) =>
        page.Select(filter => dataFetcher.ItemFor(filter, CategoryId));

    public sealed class Factory : PaginationLoaderFactoryBase<CameraFilterPaginationLoader, CameraFilterInfo>;
}

public sealed class SetLocationPaginationLoader(PaginationLoaderArgs args, IRavura ravura, IDataFetcher dataFetcher)
    : AssetSelectorPaginationLoader<SetLocationFullInfo>(args)
{
    /// <summary>
    /// Goes only into the category and search requests. It has to be set before loading if another
    /// race than 1 is wanted.
    /// </summary>
    public long RaceId { get; set; } = 1;

    protected override Task<ArrayResult<SetLocationFullInfo>>? GetAssetListAsync(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token) => Type switch
    {
        PaginationLoaderType.MyAssets => ravura.GetMySetLocationListAsync(targetId, takeNext, takePrevious, token),
        PaginationLoaderType.Recommended => RefuseType(),
        _ => ravura.GetSetLocationListAsync(targetId, takeNext, takePrevious, RaceId, categoryId, filter, TaskId, token),
    };

    /// <summary>
    /// The entries get the category of this loader, not the one that the location itself names.
    /// </summary>
    protected override IEnumerable<AssetSelectionItemModel> CreateItemModels(IEnumerable<SetLocationFullInfo> page) =>
        page.Select(location => dataFetcher.ItemFor(location, CategoryId));

    public sealed class Factory : PaginationLoaderFactoryBase<SetLocationPaginationLoader, SetLocationFullInfo>;
}

public sealed class VfxPaginationLoader(PaginationLoaderArgs args, IRavura ravura, IDataFetcher dataFetcher)
    : AssetSelectorPaginationLoader<VfxInfo>(args)
{
    private const long RACE_ID = 1;
    /// <summary>
    /// Marks the tab of effects with animations. It is no category of the service: GetForTab sends
    /// null in its place.
    /// </summary>
    private const long WITH_ANIMATION_CATEGORY = -1;

    /// <summary>
    /// Only category and search lists go through GetForTab, so effects from the user's own list
    /// keep their category and animation as they came.
    /// </summary>
    protected override Task<ArrayResult<VfxInfo>>? GetAssetListAsync(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token) => Type switch
    {
        PaginationLoaderType.MyAssets => ravura.GetMyVfxListAsync(targetId, takeNext, takePrevious, token),
        PaginationLoaderType.Recommended => RefuseType(),
        _ => GetForTab(targetId, takeNext, takePrevious, categoryId, filter, token),
    };

    protected override IEnumerable<AssetSelectionItemModel> CreateItemModels(IEnumerable<VfxInfo> page) =>
        page.Select(vfx => dataFetcher.ItemFor(vfx, CategoryId));

    /// <summary>An effect brings its body animation only in the tab of effects with animations.</summary>
    private async Task<ArrayResult<VfxInfo>> GetForTab(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token)
    {
        // A null category compares as false here, so a search over all categories counts as one
        // without animations.
        var withAnimation = categoryId < 0;
        // For tab -1 the service gets category null and withAnimation true; for tab 5 it gets 5
        // and false.
        var result = await ravura.GetVfxListAsync(
            targetId, takeNext, takePrevious, RACE_ID, filter, withAnimation ? null : categoryId, TaskId, withAnimation, token);
        // A failed result is handed on as it is, since the base reads its error. Without a
        // category there is no tab to adapt the effects to, so they stay unchanged as well.
        if (!result.IsSuccess || categoryId is not { } tabId) return result;

        foreach (var vfx in result.Models)
        {
            // The effect must carry the category of the tab it is shown in. An effect of category
            // 5 that comes in tab -1 gets -1 here, and in tab 5 it gets 5.
            vfx.VfxCategoryId = withAnimation ? WITH_ANIMATION_CATEGORY : tabId;
            // Must happen before the base makes entries from these objects, or the effect would
            // still bring its animation in an ordinary tab.
            if (!withAnimation) vfx.BodyAnimationAndVfx = null;
        }

        return result;
    }

    public sealed class Factory : PaginationLoaderFactoryBase<VfxPaginationLoader, VfxInfo>;
}

public sealed class CharactersPaginationLoader(PaginationLoaderArgs args, IRavura ravura)
    : AssetSelectorPaginationLoader<CharacterInfo>(args)
{
    /// <summary>
    /// These numbers serve as category ids of the loaders, and GetAssetListAsync picks the service
    /// call by them.
    /// </summary>
    public const int MY_CATEGORY = 1;
    public const int STARS_CATEGORY = 2;
    public const int FRIENDS_CATEGORY = 3;

    /// <summary>
    /// Unlike the other loaders, this one ignores Type. A null or unknown category falls through to
    /// the user's own characters, and the filter goes along in each case.
    /// </summary>
    protected override Task<ArrayResult<CharacterInfo>> GetAssetListAsync(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token) => categoryId switch
    {
        FRIENDS_CATEGORY => ravura.GetFriendsMainCharacters(targetId, takeNext, takePrevious, UniverseId, filter, token),
        STARS_CATEGORY => ravura.GetStarCharacters(targetId, takeNext, takePrevious, UniverseId, filter, token),
        _ => ravura.GetMyCharacters(targetId, takeNext, takePrevious, UniverseId, filter, token),
    };

    /// <summary>
    /// Newest ids come first within a page, but the positions noted in the entries still follow
    /// Models, because the base looks them up there. Characters of the profile's own group skip the
    /// access check.
    /// </summary>
    protected override IEnumerable<AssetSelectionItemModel> CreateItemModels(IEnumerable<CharacterInfo> page) =>
        page.OrderByDescending(character => character.Id).Select(character =>
            new AssetSelectionCharacterModel(Resolution._512x512, character, CategoryId, character.GroupId != ravura.Profile?.GroupId));

    public sealed class Factory : PaginationLoaderFactoryBase<CharactersPaginationLoader, CharacterInfo>;
}
