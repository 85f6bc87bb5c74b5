/*
 * Pairs calls on ServerRavura with the exact request that each has to send, for assets, sounds,
 * characters, levels, templates, tasks, rewards and purchases. An entry's text is the method, a
 * space and the path with its query, then, where there is a body, another space and the JSON. The
 * delegate beside it receives a ServerRavura and makes the call, so building the table sends
 * nothing. Property order, nulls and escapes are spelled out, so a renamed or reordered property
 * in a request model needs the same change in the text here. Two shared fragments keep repeated
 * parts of the bodies in one place.
 */
using Ravura.ClientServer.Assets;
using Ravura.Http;
using Ravura.Models.AdminService;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Models.ClientServer.Tasks;

namespace Ravura.Tests.Facade;

/// <summary>The requests for everything that a video is made of, and for what it earns.</summary>
public static class ContentRequests
{
    /// <summary>
    /// Has to stay above ALL: static fields are initialised in the order in which they are written,
    /// and ALL reads this one while it is being built. Placed below, it would still be null there,
    /// and the bodies would silently lose the property, since interpolation turns null into
    /// nothing. The version comes from EngineConstants, so a new one needs no edit in the table.
    /// The fragment is a bare property without comma or outer braces; it goes in as {{ENGINE}} in
    /// literals that start with $$, where single braces remain plain JSON.
    /// </summary>
    private static readonly string ENGINE = $"\"EngineVersion\":\"{EngineConstants.EngineVersion}\"";
    /// <summary>
    /// The body expected when a list of the user's own effects, body animations, set locations or
    /// camera filters is asked for with the arguments 7, 20, 0, which become Target, TakeNext and
    /// TakePrevious in that order. The wardrobe entries can't use it: their bodies carry further
    /// filters and put TakePrevious before TakeNext. Being a constant, it may stand before or after
    /// ALL, unlike ENGINE.
    /// </summary>
    private const string OWN_PAGE = """{"Target":7,"TakeNext":20,"TakePrevious":0}""";

    /// <summary>
    /// Argument order need not match the query: GetLevelDrafts(10, 20) gives skip=20&amp;take=10.
    /// Text in an address is escaped, so "a&amp;b" becomes a%26b. For characters a null filter
    /// still sends "filter=", whereas a null target is left out and a target of 0 is sent. Enums go
    /// into bodies as numbers, and ShuffleAssets combines flags: SetLocation alone is 1, with Vfx
    /// it is 5. The outfit query names its saveMethod instead. GetCurrentUserTasksAsync is given no
    /// group, yet its path ends in by-group/7, so the ServerRavura passed in must know 7 as its
    /// user's group.
    /// </summary>
    public static readonly (string Request, Func<ServerRavura, Task> Operation)[] ALL =
    [
        ("GET /client/api/start-pack/metadata", ravura => ravura.GetMetadataStartPackAsync()),
        ("GET /client/api/start-pack/default-user-assets", ravura => ravura.GetUserStartupAssetsDataAsync()),
        ("GET /client/api/country", ravura => ravura.GetCountriesListAsync()),
        ("GET /client/api/emotion?&take=10&skip=0", ravura => ravura.GetEmotionsAsync(10, 0)),
        ("GET /client/api/emotion/4/assets", ravura => ravura.GetEmotionAssetsSetupAsync(4)),
        ("GET /client/api/editor-settings/default", ravura => ravura.GetDefaultSettings()),
        ("GET /client/api/editor-settings/remix", ravura => ravura.GetRemixSettings()),
        ("GET /client/api/editor-settings/by-task/3", ravura => ravura.GetSettingForTask(3)),

        ("GET /client/api/assets/wardrobe/categories/by-gender", ravura => ravura.GetWardrobeCategoriesPerGender()),
        ("GET /client/api/assets/Wardrobe/5", ravura => ravura.GetWardrobe(5)),
        ("GET /client/api/assets/Wardrobe/5/for-gender/2", ravura => ravura.GetFitGenderWardrobe(5, 2)),
        ("POST /client/api/assets/wardrobe " +
         """{"WardrobeSubCategoryId":null,"WardrobeCategoryId":3,"GenderId":1,"TaskId":null,"TagIds":[4],"Sorting":1,"PriceFilter":""" +
         $$"""2,"Target":7,"TakePrevious":0,"TakeNext":20,"ThemeCollectionId":null,{{ENGINE}}}""",
            ravura => ravura.GetWardrobeList(7, 20, 0, 3, null, 1, AssetSorting.ByPriceAscending, AssetPriceFilter.WithSoftCurrency, tags: [4])),
        ("POST /client/api/assets/wardrobe/my " +
         """{"WardrobeCategoryTypeId":2,"WardrobeSubCategoryId":null,"WardrobeCategoryId":null,"GenderId":1,"Target":null,"TakePrevious":0,"TakeNext":20,"ThemeCollectionId":null}""",
            ravura => ravura.GetMyWardrobeList(null, 20, 0, 2, 1)),
        ("POST /client/api/assets/wardrobe/my/info " +
         """{"GenderId":1,"WardrobeCategoryTypeId":2,"WardrobeCategoryId":null,"WardrobeSubCategoryId":null,"ThemeCollectionId":null}""",
            ravura => ravura.GetMyWardrobeListInfo(2, 1, null, null, null)),
        ("""POST /client/api/assets/Wardrobe/by-name {"GenderId":1,"Names":["hat"]}""", ravura => ravura.GetWardrobeList(1, ["hat"])),
        ("POST /client/api/assets/Vfx " +
         $$"""{"RaceId":1,"VfxCategoryId":2,"Name":"fog","TaskId":null,"TagIds":null,{{ENGINE}},"Target":null,"TakePrevious":0,"TakeNext":20,"WithAnimationOnly":false}""",
            ravura => ravura.GetVfxListAsync(null, 20, 0, 1, "fog", 2)),
        ($"POST /client/api/assets/Vfx/my {OWN_PAGE}", ravura => ravura.GetMyVfxListAsync(7, 20, 0)),
        ("POST /client/api/assets/BodyAnimation/recommended " +
         """{"RaceId":1,"BodyAnimationCategoryId":null,"MovementTypeIds":[5],"Name":null,"TaskId":null,"TagIds":null,"EmotionId":null,""" +
         $$"""{{ENGINE}},"Target":null,"TakePrevious":0,"TakeNext":20,"CharacterCount":2,"BodyAnimationGroupId":null}""",
            ravura => ravura.GetRecommendedBodyAnimationListAsync(null, 20, 0, 5, 2, 1)),
        ($"POST /client/api/assets/BodyAnimation/my {OWN_PAGE}", ravura => ravura.GetMyBodyAnimationListAsync(7, 20, 0)),
        ("POST /client/api/assets/BodyAnimation/by-ids [171,173]", ravura => ravura.GetBodyAnimationByIdsAsync([171, 173])),
        ("GET /client/api/assets/BodyAnimation/group/3", ravura => ravura.GetBodyAnimationGroupAsync(3)),
        ("GET /client/api/assets/BodyAnimation/3", ravura => ravura.GetBodyAnimationAsync(3)),
        ("POST /client/api/assets/SetLocation " +
         """{"RaceId":1,"SetLocationCategoryId":null,"Name":null,"TaskId":null,"TagIds":null,"ForVideoMessageOnly":true,""" +
         $$"""{{ENGINE}},"Target":null,"TakePrevious":0,"TakeNext":20}""",
            ravura => ravura.GetVideoMessageSetLocationListAsync(null, 20, 0, 1)),
        ($"POST /client/api/assets/SetLocation/my {OWN_PAGE}", ravura => ravura.GetMySetLocationListAsync(7, 20, 0)),
        ("GET /client/api/assets/SetLocation/3", ravura => ravura.GetSetLocationAsync(3)),
        ("GET /client/api/assets/SetLocation/background?take=10&skip=5", ravura => ravura.GetSetLocationBackgroundListAsync(10, 5)),
        ("GET /client/api/assets/SetLocation/background-and-settings?take=10&skip=5", ravura => ravura.GetSetLocationBackgroundOptionsAsync(10, 5)),
        ("POST /client/api/assets/CameraFilter " +
         $$"""{"Target":null,"TakeNext":20,"TakePrevious":0,"Name":null,"CameraFilterCategoryId":2,"TaskId":null,{{ENGINE}}}""",
            ravura => ravura.GetCameraFilterListAsync(null, 20, 0, null, 2)),
        ($"POST /client/api/assets/CameraFilter/My {OWN_PAGE}", ravura => ravura.GetMyCameraFilterListAsync(7, 20, 0)),
        ("GET /client/api/assets/random-scene?characterNumber=2", ravura => ravura.GetRandomSetLocationSetup(2)),

        ("GET /client/api/assets/Song/3", ravura => ravura.GetSongAsync(3)),
        ("POST /client/api/assets/Song " +
         """{"Take":10,"Skip":0,"Name":"love","GenreId":null,"Ids":[1,2],"CommercialOnly":true,"EmotionId":null}""",
            ravura => ravura.GetSongsAsync(10, 0, "love", null, [1, 2], commercialOnly: true)),
        ("GET /client/api/assets/UserSound/3", ravura => ravura.GetUserSoundAsync(3)),
        ("""POST /client/api/assets/UserSound/my {"Take":10,"Skip":5}""", ravura => ravura.GetUserSoundsAsync(10, 5)),
        ("GET /client/api/assets/UserSound/trending?filter=a%26b&take=10&skip=0", ravura => ravura.GetTrendingUserSoundsAsync("a&b", 10, 0)),
        ("GET /client/api/assets/UserSound/trending?filter=&take=10&skip=0", ravura => ravura.GetTrendingUserSoundsAsync(null, 10, 0)),
        ("""PATCH /client/api/assets/UserSound/3 {"name":"Rain"}""", ravura => ravura.UpdateUserSoundNameAsync(3, "Rain")),
        ("""POST /client/api/assets/UserSound {"Duration":900,"Size":12,"Files":null,"CopyrightCheckResults":null}""",
            ravura => ravura.CreateUserSoundAsync(new CreateUserSoundModel { Duration = 900, Size = 12 })),
        ("""POST /client/api/assets/Sounds {"SongIds":[1],"UserSoundIds":[2],"ExternalSongIds":[]}""", ravura => ravura.GetSounds([1], [2], [])),
        ("GET /client/api/assets/favorite-sound?take=10&skip=0&commercialOnly=True",
            ravura => ravura.GetFavouriteSoundList(10, 0, commercialOnly: true)),
        ("POST /client/api/assets/favorite-sound/7/2", ravura => ravura.AddSoundToFavouriteList(SoundType.UserSound, 7)),
        ("DELETE /client/api/assets/favorite-sound/7/0", ravura => ravura.RemoveSoundFromFavouriteList(SoundType.Song, 7)),

        ("GET /client/api/character/my?takeNext=20&takePrevious=0&universeId=1&filter=", ravura => ravura.GetMyCharacters(null, 20, 0, 1)),
        ("GET /client/api/character/friends?takeNext=20&takePrevious=0&universeId=1&filter=a%26%20b&target=0",
            ravura => ravura.GetFriendsMainCharacters(0, 20, 0, 1, "a& b")),
        ("GET /client/api/character/stars?takeNext=0&takePrevious=5&universeId=1&filter=&target=9", ravura => ravura.GetStarCharacters(9, 0, 5, 1)),
        ("GET /client/api/character/style?takeNext=20&takePrevious=0&universeId=2&filter=", ravura => ravura.GetStyleCharacters(null, 20, 0, 2)),
        ("""POST /client/api/character/Characters {"Ids":[1,2]}""", ravura => ravura.GetCharacters([1, 2])),
        ("GET /client/api/character/3", ravura => ravura.GetCharacter(3)),
        ("POST /client/api/character " +
         """{"Id":0,"Name":"Ann","GenderId":1,"CharacterStyleId":0,"GroupId":0,"Files":null,"UmaRecipe":null,"WardrobeIds":[5],"UniverseId":1}""",
            ravura => ravura.SaveCharacter(new CharacterSaveModel { Name = "Ann", GenderId = 1, WardrobeIds = [5], UniverseId = 1 })),
        ("POST /client/api/character/3/name/a%2Fb", ravura => ravura.UpdateCharacterName(3, "a/b")),
        ("""POST /client/api/character/files {"Id":3,"Files":[]}""", ravura => ravura.UpdateCharacterThumbnails(3, [])),
        ("DELETE /client/api/character/3", ravura => ravura.DeleteCharacter(3)),
        ("GET /client/api/Outfit/3", ravura => ravura.GetOutfitAsync(3)),
        ("GET /client/api/Outfit?take=10&skip=0&saveMethod=Automatic&genderId=2",
            ravura => ravura.GetOutfitListAsync(10, 0, 2, SaveOutfitMethod.Automatic)),
        ("""POST /client/api/Outfit {"Id":0,"Name":null,"SaveMethod":0,"Files":null,"WardrobeIds":[5],"UmaSharedColors":[]}""",
            ravura => ravura.SaveOutfitAsync(new OutfitSaveModel { WardrobeIds = [5] })),
        ("DELETE /client/api/Outfit/3", ravura => ravura.DeleteOutfit(3)),
        ("GET /manager/api/baking/non-baked?count=5", ravura => ravura.GetNonBakedCharacters(5)),
        ("POST /manager/api/baking/characters []", ravura => ravura.GetCharactersAdminAccessLevel([])),
        ("""POST /manager/api/asset/moderation/wardrobe/baking/availability {"WardrobeId":5,"Reason":"torn"}""",
            ravura => ravura.InvalidateWardrobe(5, "torn")),
        ("PATCH /manager/api/baking/8 " +
         """{"CharacterId":3,"OutfitId":null,"ReadinessId":0,"HeelsHeight":0.5,"IsValid":true,"BakingMachineAgentName":null,"CharacterVersion":"00000000-0000-0000-0000-000000000000","Files":[]}""",
            ravura => ravura.UpdateBakedView(8, new CharacterBakedViewDto { CharacterId = 3, HeelsHeight = 0.5f, IsValid = true, Files = [] })),

        ("GET /client/api/Level/3", ravura => ravura.GetLevel(3)),
        ("GET /client/api/Level/3/info", ravura => ravura.GetLevelThumbnailInfo(3)),
        ("GET /client/api/Level/drafts?skip=20&take=10", ravura => ravura.GetLevelDrafts(10, 20)),
        ("GET /client/api/Level/video-message", ravura => ravura.GetLevelTemplateForVideoMessage()),
        ("""POST /client/api/Level/description {"Id":3,"Description":"Hi"}""", ravura => ravura.UpdateLevelDescription(3, "Hi")),
        ("POST /client/api/Level/events/thumbnails {}", ravura => ravura.UpdateEventThumbnails(new Dictionary<long, List<FileInfo>>())),
        ("""POST /client/api/Level/events/camera-animations {"5":[]}""",
            ravura => ravura.UpdateEventCameraAnimations(new Dictionary<long, List<FileInfo>> { [5] = [] })),
        ("DELETE /client/api/Level/3/mark-deleted", ravura => ravura.DeleteLevel(3)),
        ("GET /client/api/Level/remix/3/shuffle", ravura => ravura.GetShuffledLevel(3)),
        ("""POST /client/api/Level/shuffle {"CharacterCount":1,"ShuffleAssets":5,"Events":null}""",
            ravura => ravura.GetShuffledLevel(new LevelShuffleInput { CharacterCount = 1, ShuffleAssets = ShuffleAssets.SetLocation | ShuffleAssets.Vfx })),
        ("""POST /client/api/Level/shuffle/level/ai {"Text":"rain","CharacterCount":1,"ShuffleAssets":1,"Events":null}""",
            ravura => ravura.GetShuffledLevelAI(new LevelShuffleInputAI { Text = "rain", CharacterCount = 1, ShuffleAssets = ShuffleAssets.SetLocation })),
        ("""POST /client/api/Level/shuffle/ai {"VideoId":4,"Text":"rain"}""",
            ravura => ravura.GetShuffledLevelRemixAI(new MlRemixRequest { VideoId = 4, Text = "rain" })),

        ("GET /client/api/Template/discovery/?top=20&skip=0", ravura => ravura.GetDiscoveryEventTemplates(20, 0)),
        ("GET /client/api/Template/trending/?top=20&skip=0&characterCount=2", ravura => ravura.GetTrendingEventTemplates(20, 0, 2)),
        ("GET /client/api/Template/personal/?top=20&skip=0", ravura => ravura.GetPersonalEventTemplates(20, 0)),
        ("GET /client/api/Template/?top=10&skip=0&categoryId=5&characterCount=3", ravura => ravura.GetEventTemplates(10, 0, 5, null, 3, "")),
        ("GET /client/api/Template/?top=10&skip=0&subCategoryId=6&filter=a%20%26%23", ravura => ravura.GetEventTemplates(10, 0, subCategoryId: 6, filter: "a &#")),
        ("GET /client/api/Template/3", ravura => ravura.GetEventTemplate(3)),
        ("GET /client/api/Template/3/level", ravura => ravura.GetEventForEventTemplate(3)),
        ("GET /client/api/Template/on-boarding/?top=5&skip=0", ravura => ravura.GetOnBoardingEventTemplates(5, 0)),
        ("GET /client/api/Template/on-boarding/randomized", ravura => ravura.GetOnBoardingEventTemplatesRandomized()),
        ("""PUT /client/api/Template/7 {"name":"New"}""", ravura => ravura.RenameTemplate(7, "New")),

        ("GET /client/api/task?&takeNext=20&takePrevious=0&filter=a%26b&type=1&target=4",
            ravura => ravura.GetTasksAsync(4, 20, 0, "a&b", (TaskType)1)),
        ("GET /client/api/task/trending?&takeNext=20&takePrevious=0", ravura => ravura.GetTrendingTasksAsync(null, 20, 0)),
        ("GET /client/api/task/voting/my?&takeNext=20&takePrevious=0", ravura => ravura.GetJoinedVotingTasks(null, 20, 0)),
        ("GET /client/api/task/voting/my/count", ravura => ravura.GetJoinedVotingTasksCount()),
        ("GET /client/api/task/by-group/9?&takeNext=20&takePrevious=0", ravura => ravura.GetUserTasksAsync(9, null, 20, 0)),
        ("GET /client/api/task/by-group/7?&takeNext=20&takePrevious=0", ravura => ravura.GetCurrentUserTasksAsync(null, 20, 0)),
        ("GET /client/api/task/available/time", ravura => ravura.GetNextTaskReleaseDate()),
        ("GET /client/api/task/3", ravura => ravura.GetTaskFullInfoAsync(3)),
        ("GET /client/api/task/3/level", ravura => ravura.GetLevelForTaskAsync(3)),
        ("GET /videos/battle/3", ravura => ravura.GetVotingBattlePairs(3)),
        ("GET /videos/battle/3/result", ravura => ravura.GetVotingBattleResult(3)),
        ("GET /videos/battle/3/reward/claimed", ravura => ravura.GetBattleRewardStatus(3)),
        ("""POST /videos/battle/3/vote [{"BattleId":1,"VotedVideoId":2}]""",
            ravura => ravura.Vote(3, [new BattleVoteModel { BattleId = 1, VotedVideoId = 2 }])),

        ("GET /client/api/gamification/current-season", ravura => ravura.GetCurrentSeason()),
        ("PUT /client/api/gamification/premium", ravura => ravura.BuyPremium()),
        ("POST /client/api/gamification/reward/daily-quest/3", ravura => ravura.ClaimDailyQuestReward(3)),
        ("POST /client/api/gamification/reward/level/3", ravura => ravura.ClaimLevelReward(3)),
        ("POST /client/api/gamification/reward/season-quest/3", ravura => ravura.ClaimSeasonQuestReward(3)),
        ("POST /client/api/gamification/reward/creator-level/3", ravura => ravura.ClaimCreatorScoreReward(3)),
        ("POST /client/api/gamification/reward/battle/3", ravura => ravura.ClaimVotingBattleReward(3)),
        ("POST /client/api/gamification/reward/onboarding/3", ravura => ravura.ClaimOnboardingReward(3)),
        ("POST /client/api/gamification/reward/crew/3", ravura => ravura.ClaimTrophyHuntReward(3)),
        ("POST /client/api/gamification/reward/video-rater/3", ravura => ravura.ClaimVideoRaterReward(3)),
        ("POST /client/api/gamification/reward/rated-video/3", ravura => ravura.ClaimRatedVideoReward(3)),
        ("POST /client/api/gamification/reward/past", ravura => ravura.ClaimPastRewards()),
        ("POST /client/api/gamification/reward/invitee", ravura => ravura.ClaimRewardForInvitedUser()),
        ("POST /client/api/gamification/reward/inviter/9", ravura => ravura.ClaimRewardFromInvitedUser(9)),
        ("GET /client/api/deals", ravura => ravura.GetDeals()),
        ("POST /client/api/deals/3", ravura => ravura.PurchaseAsset(3)),
        ("""POST /client/api/deals/season-level {"TargetLevel":6,"Price":10}""", ravura => ravura.PurchaseSeasonLevel(6, 10)),
        ("GET /client/api/in-app-purchase/offers", ravura => ravura.GetProductOffers()),
        ("""POST /client/api/in-app-purchase/exchange-hard-currency {"ExchangeProductId":3,"Platform":2}""", ravura => ravura.ExchangeHardCurrency(3)),
    ];
}
