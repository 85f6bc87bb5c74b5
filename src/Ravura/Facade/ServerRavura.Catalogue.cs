/*
 * Answers the catalogue requests of ServerRavura by passing each to the service for its kind of
 * asset. BuildCatalogueServices creates these services for one set of hosts and keeps them in
 * fields that are null until it has run. A public method gives Ask the field, a lambda that
 * carries its arguments, and the token, then returns the task of Ask unchanged. Only
 * GetRewardWardrobe decides something itself: it checks the reward first and continues through
 * GetFitGenderWardrobe.
 */
using Ravura.Authorization;
using Ravura.ClientServer;
using Ravura.ClientServer.Assets;
using Ravura.Models.AsseManager;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Ravura;

/// <summary>The catalogue of everything that a video is made of.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// These fields are nullable because BuildCatalogueServices, not a constructor argument, fills
    /// them, and not readonly because each run replaces them. A request reads its field once, when
    /// it is called, and hands that instance to Ask.
    /// </summary>
    private ISetLocationService? _setLocationService;
    private IBodyAnimationService? _bodyAnimationService;
    private IVfxService? _vfxService;
    private ICameraFilterService? _cameraFilterService;
    private IRandomAssetsService? _randomAssetsService;
    private IEmotionService? _emotionService;
    private IWardrobeService? _wardrobeService;
    private IEditorSettingsService? _editorSettingsService;

    /// <summary>
    /// Sets the pattern for the requests below. The lambda calls its own parameter instead of the
    /// field, so it uses the instance that Ask passes in. The token is given twice, once to the
    /// service and once to Ask; leaving out either would keep cancellation from that side.
    /// </summary>
    public Task<Result<SetLocationFullInfo>> GetSetLocationAsync(long id, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetSetLocationAsync(id, token), token);

    /// <summary>
    /// The window is given by an optional target and two counts: target 120, takeNext 10 and
    /// takePrevious 5 go to the service just so, with no range check here. Filters left out travel
    /// as null.
    /// </summary>
    public Task<ArrayResult<SetLocationFullInfo>> GetSetLocationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, long? setLocationCategoryId = null, string? filter = null,
        long? taskId = null, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetSetLocationListAsync(
            target, takeNext, takePrevious, raceId, setLocationCategoryId, filter, taskId, token), token);

    /// <summary>
    /// The type of the first argument selects this overload; paging and filters then come from the
    /// model, which is passed on as it is.
    /// </summary>
    public Task<ArrayResult<SetLocationFullInfo>> GetSetLocationListAsync(
        SetLocationFilterModel filter, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetSetLocationListAsync(filter, token), token);

    public Task<ArrayResult<SetLocationFullInfo>> GetMySetLocationListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetMySetLocationListAsync(target, takeNext, takePrevious, token), token);

    public Task<ArrayResult<SetLocationFullInfo>> GetVideoMessageSetLocationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetVideoMessageSetLocationListAsync(
            target, takeNext, takePrevious, raceId, token), token);

    /// <summary>
    /// Pages by count and offset instead of a target id. Take comes first: with pages of 20, the
    /// third is take 20, skip 40. Both are ints, so a swap compiles unnoticed.
    /// </summary>
    public Task<ArrayResult<SetLocationBackground>> GetSetLocationBackgroundListAsync(
        int take, int skip, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetSetLocationBackgroundListAsync(take, skip, token), token);

    public Task<Result<BackgroundOptions>> GetSetLocationBackgroundOptionsAsync(int take, int skip, CancellationToken token = default) =>
        Ask(_setLocationService, service => service.GetSetLocationBackgroundOptionsAsync(take, skip, token), token);

    /// <summary>
    /// categoryId and taskId are neighbours of the same type, so the compiler does not notice if
    /// they change places. Keep the order of the lambda equal to that of the service when adding a
    /// filter, or name the arguments.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, string? filter = null, long? categoryId = null, long? taskId = null,
        int? characterCount = null, long? emotionId = null, long[]? movementTypeIds = null, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetBodyAnimationListAsync(
            target, takeNext, takePrevious, raceId, filter, categoryId, taskId, characterCount, emotionId, movementTypeIds, token), token);

    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationListAsync(
        BodyAnimationFilterModel filterModel, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetBodyAnimationListAsync(filterModel, token), token);

    /// <summary>
    /// Unlike in the plain list, movementTypeId and characterCount are required here and stand
    /// before raceId. movementTypeId and raceId are both long, so check their places when turning
    /// one call into the other.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetRecommendedBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, long movementTypeId, int characterCount, long raceId, string? filter = null,
        long? taskId = null, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetRecommendedBodyAnimationListAsync(
            target, takeNext, takePrevious, movementTypeId, characterCount, raceId, filter, taskId, token), token);

    public Task<ArrayResult<BodyAnimationInfo>> GetRecommendedBodyAnimationListAsync(
        BodyAnimationFilterModel filterModel, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetRecommendedBodyAnimationListAsync(filterModel, token), token);

    public Task<ArrayResult<BodyAnimationInfo>> GetMyBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetMyBodyAnimationListAsync(target, takeNext, takePrevious, token), token);

    /// <summary>
    /// One id yields a list here, while GetBodyAnimationAsync yields a single animation for its id.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationGroupAsync(long id, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetBodyAnimationGroupAsync(id, token), token);

    /// <summary>
    /// The array is not copied on the way to the service, so the caller should leave it unchanged
    /// until the task has ended.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationByIdsAsync(long[] ids, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetBodyAnimationByIdsAsync(ids, token), token);

    public Task<Result<BodyAnimationInfo>> GetBodyAnimationAsync(long id, CancellationToken token = default) =>
        Ask(_bodyAnimationService, service => service.GetBodyAnimationAsync(id, token), token);

    /// <summary>
    /// withAnimationOnly has three states. Left out it goes on as false, not as null; a caller who
    /// wants null has to pass it.
    /// </summary>
    public Task<ArrayResult<VfxInfo>> GetVfxListAsync(
        long? target, int takeNext, int takePrevious, long raceId, string? filter = null, long? categoryId = null, long? taskId = null,
        bool? withAnimationOnly = false, CancellationToken token = default) =>
        Ask(_vfxService, service => service.GetVfxListAsync(
            target, takeNext, takePrevious, raceId, filter, categoryId, taskId, withAnimationOnly, token), token);

    public Task<ArrayResult<VfxInfo>> GetVfxListAsync(VfxFilterModel filterModel, CancellationToken token = default) =>
        Ask(_vfxService, service => service.GetVfxListAsync(filterModel, token), token);

    public Task<ArrayResult<VfxInfo>> GetMyVfxListAsync(long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_vfxService, service => service.GetMyVfxListAsync(target, takeNext, takePrevious, token), token);

    /// <summary>
    /// Takes no raceId, unlike the lists of set locations, body animations and effects, so the
    /// fourth argument is already the text filter.
    /// </summary>
    public Task<ArrayResult<CameraFilterInfo>> GetCameraFilterListAsync(
        long? target, int takeNext, int takePrevious, string? filter = null, long? categoryId = null, long? taskId = null,
        CancellationToken token = default) =>
        Ask(_cameraFilterService, service => service.GetCameraFilterListAsync(
            target, takeNext, takePrevious, filter, categoryId, taskId, token), token);

    public Task<ArrayResult<CameraFilterInfo>> GetMyCameraFilterListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_cameraFilterService, service => service.GetMyCameraFilterListAsync(target, takeNext, takePrevious, token), token);

    public Task<Result<RandomSetLocationSetup>> GetRandomSetLocationSetup(int characterCount, CancellationToken token = default) =>
        Ask(_randomAssetsService, service => service.GetRandomSetLocationSetup(characterCount, token), token);

    public Task<ArrayResult<Emotion>> GetEmotionsAsync(int take, int skip, CancellationToken token = default) =>
        Ask(_emotionService, service => service.GetEmotionsAsync(take, skip, token), token);

    public Task<Result<EmotionAssetsSetup>> GetEmotionAssetsSetupAsync(long emotionId, CancellationToken token = default) =>
        Ask(_emotionService, service => service.GetEmotionAssetsSetupAsync(emotionId, token), token);

    public Task<ArrayResult<WardrobeCategoriesForGender>> GetWardrobeCategoriesPerGender(CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetWardrobeCategoriesPerGender(token), token);

    public Task<Result<WardrobeFullInfo>> GetWardrobe(long id, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetWardrobe(id, token), token);

    /// <summary>
    /// Both ids are long, the wardrobe item first and the gender second. GetRewardWardrobe relies
    /// on this method for its request.
    /// </summary>
    public Task<Result<WardrobeFullInfo>> GetFitGenderWardrobe(long targetWardrobeId, long genderId, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetFitGenderWardrobe(targetWardrobeId, genderId, token), token);

    /// <summary>
    /// Here the category and subcategory stand before genderId, which goes on as 0 when left out,
    /// not as null. GetMyWardrobeList has another order.
    /// </summary>
    public Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(
        long? target, int takeNext, int takePrevious, long? wardrobeCategoryId = null, long? wardrobeSubCategoryId = null,
        long genderId = 0, AssetSorting sorting = AssetSorting.NewestFirst, AssetPriceFilter assetPriceFilter = AssetPriceFilter.None,
        long? taskId = null, long[]? tags = null, long? themeCollectionId = null, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetWardrobeList(
            target, takeNext, takePrevious, wardrobeCategoryId, wardrobeSubCategoryId, genderId, sorting, assetPriceFilter, taskId, tags,
            themeCollectionId, token), token);

    public Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(WardrobeFilter filter, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetWardrobeList(filter, token), token);

    /// <summary>
    /// wardrobeCategoryTypeId has no default, so even null must be written out, and genderId
    /// precedes the category. The arguments null, 20, 0, 5, 7, 2 mean type 5, gender 7, category 2
    /// here, but category 5, subcategory 7, gender 2 in GetWardrobeList. Both compile, since long
    /// converts to a nullable long.
    /// </summary>
    public Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(
        long? target, int takeNext, int takePrevious, long? wardrobeCategoryTypeId, long genderId = 0, long? wardrobeCategoryId = null,
        long? wardrobeSubCategoryId = null, long? themeCollectionId = null, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetMyWardrobeList(
            target, takeNext, takePrevious, wardrobeCategoryTypeId, genderId, wardrobeCategoryId, wardrobeSubCategoryId, themeCollectionId,
            token), token);

    public Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(MyWardrobeFilterModel filter, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetMyWardrobeList(filter, token), token);

    /// <summary>
    /// Takes the same five filters in the same order as GetMyWardrobeList, but no window. Pass the
    /// same values to both when the info is to match a list; none has a default here, so each is a
    /// deliberate choice.
    /// </summary>
    public Task<Result<MyWardrobesListInfo>> GetMyWardrobeListInfo(
        long? wardrobeCategoryTypeId, long genderId, long? wardrobeCategoryId, long? wardrobeSubCategoryId, long? themeCollectionId,
        CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetMyWardrobeListInfo(
            wardrobeCategoryTypeId, genderId, wardrobeCategoryId, wardrobeSubCategoryId, themeCollectionId, token), token);

    /// <summary>
    /// The string array in second place tells this overload from the windowed one. It has no
    /// paging, and the array is passed on without a copy.
    /// </summary>
    public Task<ArrayResult<WardrobeFullInfo>> GetWardrobeList(long genderId, string[] wardrobeNames, CancellationToken token = default) =>
        Ask(_wardrobeService, service => service.GetWardrobeList(genderId, wardrobeNames, token), token);

    public Task<Result<EditorsSettings>> GetDefaultSettings(CancellationToken token = default) =>
        Ask(_editorSettingsService, service => service.GetDefaultSettings(token), token);

    public Task<Result<EditorsSettings>> GetRemixSettings(CancellationToken token = default) =>
        Ask(_editorSettingsService, service => service.GetRemixSettings(token), token);

    /// <summary>
    /// Of the three settings requests, only this one depends on an id.
    /// </summary>
    public Task<Result<EditorsSettings>> GetSettingForTask(long taskId, CancellationToken token = default) =>
        Ask(_editorSettingsService, service => service.GetSettingForTask(taskId, token), token);

    /// <summary>
    /// The pattern fails for a reward without an asset as well as for an asset of another type;
    /// both get a finished task with an error, and no request is made. A wardrobe asset with id 42
    /// and gender 2 becomes GetFitGenderWardrobe(42, 2, token). The reward itself must not be null,
    /// since it is read before there is a task to carry an error.
    /// </summary>
    public Task<Result<WardrobeFullInfo>> GetRewardWardrobe(IRewardModel reward, long genderId, CancellationToken token = default) =>
        reward.Asset is { AssetType: AssetStoreAssetType.Wardrobe } asset
            ? GetFitGenderWardrobe(asset.Id, genderId, token)
            : Task.FromResult(Result<WardrobeFullInfo>.Error("Reward does not have a wardrobe"));

    /// <summary>
    /// Must run before the first catalogue request, and after _requestHelper and _serializer are
    /// set, because each service receives both in its constructor. Assigning those fields later
    /// does not change what the services were given; running this again does.
    /// </summary>
    private void BuildCatalogueServices(IHostProvider hosts)
    {
        // All the services here use the same ClientServerHost. A new one needs a field above and
        // an assignment here; without the assignment its field stays null, and the compiler does
        // not object.
        _setLocationService = new SetLocationService(hosts.ClientServerHost, _requestHelper, _serializer);
        _bodyAnimationService = new BodyAnimationService(hosts.ClientServerHost, _requestHelper, _serializer);
        _vfxService = new VfxService(hosts.ClientServerHost, _requestHelper, _serializer);
        _cameraFilterService = new CameraFilterService(hosts.ClientServerHost, _requestHelper, _serializer);
        _randomAssetsService = new RandomAssetsService(hosts.ClientServerHost, _requestHelper, _serializer);
        _emotionService = new EmotionService(hosts.ClientServerHost, _requestHelper, _serializer);
        _wardrobeService = new WardrobeService(hosts.ClientServerHost, _requestHelper, _serializer);
        _editorSettingsService = new EditorSettingsService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
