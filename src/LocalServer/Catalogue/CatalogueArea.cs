/*
 * Maps the client's asset requests to the services that answer them and registers those services.
 * Each POST route takes its filter or page as a body and is marked ReadingOnly, while the GET
 * routes take their values from the path or the query. Effects and camera filters have no service
 * of their own: two private methods here turn their filters into a page and a predicate for
 * AssetLists. Moves, places and clothes go to Moves, Places and Wardrobe, and a single move or
 * place is read straight from WorldTables.
 */
using LocalServer.Web;
using LocalServer.World;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;

namespace LocalServer.Catalogue;

/// <summary>What videos are made of: clothes, places, moves, effects and filters.</summary>
public static class CatalogueArea
{
    /// <summary>
    /// Target, the two counts and Name become the AssetPage. Only the category is tested here, and
    /// null there means every category.
    /// </summary>
    private sealed record FilterQuery(long? Target, int TakeNext, int TakePrevious, string? Name, long? CameraFilterCategoryId);
    private sealed record WardrobeNames(long GenderId, List<string> Names);

    /// <summary>
    /// WardrobeItems is a singleton because its constructor reads the whole wardrobe and describes
    /// each bundle, work that is then done once. Its records are therefore shared between requests,
    /// so a handler that changed one would change it for later callers too. Wardrobe depends on the
    /// Caller and is made anew for each scope.
    /// </summary>
    public static IServiceCollection AddCatalogue(this IServiceCollection services) => services
        .AddScoped<AssetLists>().AddScoped<Moves>().AddScoped<Places>().AddSingleton<WardrobeItems>().AddScoped<Wardrobe>();

    public static void MapCatalogue(this IEndpointRouteBuilder routes)
    {
        var assets = routes.MapArea("/client/api/assets");
        assets.MapPost("vfx", (Body<VfxFilterModel> body, AssetLists lists) => FindEffects(body, lists)).ReadingOnly();
        assets.MapPost("vfx/my", (Body<AssetPage> page, AssetLists lists) => lists.Own<VfxInfo>(AssetStoreAssetType.Vfx, page))
            .ReadingOnly();
        assets.MapPost("camerafilter", (Body<FilterQuery> body, AssetLists lists) => FindFilters(body, lists)).ReadingOnly();
        assets.MapPost("camerafilter/my", (Body<AssetPage> page, AssetLists lists) =>
            lists.Own<CameraFilterInfo>(AssetStoreAssetType.CameraFilter, page)).ReadingOnly();

        assets.MapPost("bodyanimation", (Body<BodyAnimationFilterModel> filter, Moves moves) => moves.Find(filter)).ReadingOnly();
        // Recommendations run the same search as the plain list, so equal filters give equal
        // answers.
        assets.MapPost("bodyanimation/recommended", (Body<BodyAnimationFilterModel> filter, Moves moves) => moves.Find(filter))
            .ReadingOnly();
        assets.MapPost("bodyanimation/my", (Body<AssetPage> page, AssetLists lists) =>
            lists.Own<BodyAnimationInfo>(AssetStoreAssetType.BodyAnimation, page)).ReadingOnly();
        assets.MapPost("bodyanimation/by-ids", (Body<List<long>> ids, Moves moves) => moves.Get(ids.Value)).ReadingOnly();
        assets.MapGet("bodyanimation/group/{id:long}", (long id, Moves moves) => moves.Group(id));
        assets.MapGet("bodyanimation/{id:long}", (long id, WorldTables tables) => tables.Get<BodyAnimationInfo>(WorldTable.MOVES, id));

        assets.MapPost("setlocation", (Body<SetLocationFilterModel> filter, Places places) => places.Find(filter)).ReadingOnly();
        assets.MapPost("setlocation/my", (Body<AssetPage> page, AssetLists lists) =>
            lists.Own<SetLocationFullInfo>(AssetStoreAssetType.SetLocation, page)).ReadingOnly();
        assets.MapGet("setlocation/background", (int take, int skip, Places places) => places.GetPictures(take, skip));
        assets.MapGet("setlocation/background-and-settings", (int take, int skip, Places places) => places.GetBackgrounds(take, skip));
        // The long constraint keeps this route from taking "setlocation/background", whose last
        // part is not a number.
        assets.MapGet("setlocation/{id:long}", (long id, WorldTables tables) => tables.Get<SetLocationFullInfo>(WorldTable.PLACES, id));
        // The parameter is bound by its name, so renaming characterNumber would change the query
        // key that clients must send.
        assets.MapGet("random-scene", (int characterNumber, Places places) => places.GetRandomScene(characterNumber));

        assets.MapPost("wardrobe", (Body<WardrobeFilter> filter, Wardrobe wardrobe) => wardrobe.Find(filter)).ReadingOnly();
        assets.MapPost("wardrobe/my", (Body<MyWardrobeFilterModel> filter, Wardrobe wardrobe) => wardrobe.FindOwn(filter)).ReadingOnly();
        assets.MapPost("wardrobe/my/info", (Body<MyWardrobeFilterModel> filter, Wardrobe wardrobe) => wardrobe.CountOwn(filter))
            .ReadingOnly();
        assets.MapPost("wardrobe/by-name", (Body<WardrobeNames> body, Wardrobe wardrobe) =>
            wardrobe.Get(body.Value.GenderId, body.Value.Names)).ReadingOnly();
        assets.MapGet("wardrobe/{id:long}", (long id, Wardrobe wardrobe) => wardrobe.Get(id));
        assets.MapGet("wardrobe/{id:long}/for-gender/{gender:long}", (long id, long gender, Wardrobe wardrobe) =>
            wardrobe.GetFor(id, gender));
    }

    /// <summary>
    /// A null category lets all effects through. WithAnimationOnly narrows the list only when it is
    /// true: null and false both keep effects that have no BodyAnimationAndVfx.
    /// </summary>
    private static List<VfxInfo> FindEffects(VfxFilterModel filter, AssetLists lists) =>
        lists.Find<VfxInfo>(WorldTable.EFFECTS, new AssetPage(filter.Target, filter.TakeNext, filter.TakePrevious, filter.Name), effect =>
            (filter.VfxCategoryId is null || effect.VfxCategoryId == filter.VfxCategoryId)
            && (filter.WithAnimationOnly != true || effect.BodyAnimationAndVfx is not null));

    private static List<CameraFilterInfo> FindFilters(FilterQuery filter, AssetLists lists) =>
        lists.Find<CameraFilterInfo>(WorldTable.FILTERS, new AssetPage(filter.Target, filter.TakeNext, filter.TakePrevious, filter.Name),
            look => filter.CameraFilterCategoryId is null || look.CameraFilterCategoryId == filter.CameraFilterCategoryId,
            look => look.CameraFilterVariants);
}
