using System.Reflection;
using System.Text;
using Ravura.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.CreatePage;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.Services._7Digital.Models;
using Ravura.Services.Advertising;
using Ravura.Services.UserProfile;
using Ravura.Services.UserProfile.PhoneLookup;
using Ravura.VideoServer;

namespace LocalServer.Tests;

/// <summary>Every request that a client may send, once, to a server with its whole sample world.</summary>
public class RequestTests(RequestTests.OneServer one) : IClassFixture<RequestTests.OneServer>
{
    private static readonly MethodInfo READ = typeof(Serializer).GetMethods().Single(method =>
        method is { Name: nameof(Serializer.DeserializeProtobuf), IsGenericMethod: true } && method.GetParameters() is [{ ParameterType.IsArray: true }]);

    /// <summary>Requests that answer with a record in protobuf, and with something in it.</summary>
    public static TheoryData<string, string?, Type> Records => new()
    {
        { "client/api/country/gb", null, typeof(CountryInfo) },
        { "client/api/country", null, typeof(List<CountryInfo>) },
        { "client/api/start-pack/metadata", null, typeof(MetadataStartPack) },
        { "client/api/start-pack/default-user-assets", null, typeof(DefaultUserAssets) },
        { "client/api/start-pack/pre-fetch", null, typeof(PreFetchPack) },
        { "client/api/editor-settings/default", null, typeof(EditorsSettings) },
        { "client/api/editor-settings/remix", null, typeof(EditorsSettings) },
        { "client/api/editor-settings/by-task/41", null, typeof(EditorsSettings) },
        { "client/api/emotion?&take=20&skip=0", null, typeof(List<Emotion>) },
        { "client/api/emotion/1/assets", null, typeof(EmotionAssetsSetup) },
        { "client/api/auth/age-confirmation/quiz", null, typeof(AgeConfirmationQuizResponse) },
        { "client/api/auth/age-confirmation/quiz/status", null, typeof(AgeConfirmationQuizResponse) },

        { "client/api/me", null, typeof(MyProfile) },
        { "client/api/me/balance", null, typeof(UserBalance) },
        { "client/api/me/PurchasedAssetsInfo", null, typeof(PurchasedAssetsData) },
        { "client/api/group/4", null, typeof(Profile) },
        { "client/api/group/public/mila.moves", null, typeof(PublicProfile) },
        { "client/api/group/kavomi-official", null, typeof(Profile) },
        { "client/api/group/2/follower?take=20&skip=0", null, typeof(List<Profile>) },
        { "client/api/group/2/following?take=20&skip=0", null, typeof(List<Profile>) },
        { "client/api/group/2/friends?take=20&skip=0&withCrewMembers=True&startChatOnly=False", null, typeof(List<Profile>) },
        { "client/api/group/top?count=20&skip=0&sorting=ByLevel&excludeMinors=True", null, typeof(List<Profile>) },
        { "client/api/group/star-creators-in-your-country", null, typeof(List<Profile>) },
        { "client/api/group/blocked-users", null, typeof(List<Profile>) },
        { "client/api/group", "[4,5]", typeof(List<GroupShortInfo>) },
        { "client/api/group/lookup", """["+441632960961",null,"0"]""", typeof(List<PhoneLookupInfo>) },
        { "client/api/group/follow-recommendations", null, typeof(List<FollowRecommendation>) },
        { "client/api/group/follow-back-recommendations", null, typeof(List<FollowRecommendation>) },
        { "client/api/invitation-code/my", null, typeof(InvitationCode) },
        { "client/api/creator-code/my", null, typeof(string) },
        { "client/api/social-action/personal?treatmentGroup=", null, typeof(List<SocialActionFullInfo>) },

        { "client/api/Level/1", null, typeof(LevelFullData) },
        { "client/api/Level/remix/1/shuffle", null, typeof(LevelFullData) },
        { "client/api/Level/video-message", null, typeof(LevelFullData) },
        { "client/api/Level/drafts?skip=21&take=21", null, typeof(List<LevelShortInfo>) },
        { "client/api/Level/500/info", null, typeof(LevelShortInfo) },
        { "client/api/Level/shuffle", """{"CharacterCount":1,"ShuffleAssets":7,"Events":[{"Id":1,"Characters":[{"CharacterId":1002}]}]}""", typeof(LevelShuffleResult) },
        { "client/api/Level/shuffle/level/ai", """{"Text":"pier","ShuffleAssets":1,"Events":[{"Id":1,"Characters":[{"CharacterId":1002,"BodyAnimationId":201}]}]}""", typeof(LevelShuffleResult) },
        { "client/api/Template/discovery/?top=20&skip=0", null, typeof(List<TemplateInfo>) },
        { "client/api/Template/trending/?top=20&skip=0&characterCount=1", null, typeof(List<TemplateInfo>) },
        { "client/api/Template/personal/?top=18&skip=0", null, typeof(List<TemplateInfo>) },
        { "client/api/Template/on-boarding/?top=20&skip=0", null, typeof(List<TemplateInfo>) },
        { "client/api/Template/on-boarding/randomized", null, typeof(List<TemplateInfo>) },
        { "client/api/Template/?top=20&skip=0&categoryId=1&filter=a", null, typeof(List<TemplateInfo>) },
        { "client/api/Template/1", null, typeof(TemplateInfo) },
        { "client/api/Template/1/level", null, typeof(LevelFullData) },

        { "client/api/assets/wardrobe/categories/by-gender", null, typeof(List<WardrobeCategoriesForGender>) },
        { "client/api/assets/Wardrobe/11101", null, typeof(WardrobeFullInfo) },
        { "client/api/assets/Wardrobe/11101/for-gender/2", null, typeof(WardrobeFullInfo) },
        { "client/api/assets/Wardrobe/by-name", """{"GenderId":1,"Names":["shirt_m_t_v1_v2"]}""", typeof(List<WardrobeFullInfo>) },
        { "client/api/assets/wardrobe", """{"GenderId":2,"TakeNext":28,"WardrobeCategoryId":11,"Sorting":1}""", typeof(List<WardrobeShortInfo>) },
        { "client/api/assets/wardrobe/my/info", """{"GenderId":2}""", typeof(MyWardrobesListInfo) },
        { "client/api/assets/Vfx", """{"RaceId":1,"TakeNext":20}""", typeof(List<VfxInfo>) },
        { "client/api/assets/BodyAnimation", """{"RaceId":1,"TakeNext":20,"CharacterCount":2}""", typeof(List<BodyAnimationInfo>) },
        { "client/api/assets/BodyAnimation/recommended", """{"TakeNext":20,"CharacterCount":1,"MovementTypeIds":[3]}""", typeof(List<BodyAnimationInfo>) },
        { "client/api/assets/BodyAnimation/171", null, typeof(BodyAnimationInfo) },
        { "client/api/assets/BodyAnimation/group/41", null, typeof(List<BodyAnimationInfo>) },
        { "client/api/assets/BodyAnimation/by-ids", "[171,173,171]", typeof(List<BodyAnimationInfo>) },
        { "client/api/assets/SetLocation", """{"RaceId":1,"TakeNext":20,"ForVideoMessageOnly":false}""", typeof(List<SetLocationFullInfo>) },
        { "client/api/assets/SetLocation/1", null, typeof(SetLocationFullInfo) },
        { "client/api/assets/SetLocation/background?take=20&skip=0", null, typeof(List<SetLocationBackground>) },
        { "client/api/assets/SetLocation/background-and-settings?take=20&skip=0", null, typeof(BackgroundOptions) },
        { "client/api/assets/CameraFilter", """{"TakeNext":20}""", typeof(List<CameraFilterInfo>) },
        { "client/api/assets/random-scene?characterNumber=2", null, typeof(RandomSetLocationSetup) },
        { "client/api/assets/promoted-song?take=20&skip=0", null, typeof(List<PromotedSong>) },

        { "client/api/assets/Song/1", null, typeof(Ravura.Models.ClientServer.Assets.SongInfo) },
        { "client/api/assets/Song", """{"Take":1500,"Skip":0}""", typeof(List<Ravura.Models.ClientServer.Assets.SongInfo>) },
        { "client/api/assets/UserSound/1", null, typeof(UserSoundFullInfo) },
        { "client/api/assets/UserSound/my", """{"Take":20,"Skip":0}""", typeof(List<UserSoundFullInfo>) },
        { "client/api/assets/UserSound/trending?filter=&take=20&skip=0", null, typeof(List<TrendingUserSound>) },
        { "client/api/assets/Sounds", """{"SongIds":[1],"UserSoundIds":[1],"ExternalSongIds":[9001]}""", typeof(SoundsResult) },
        { "client/api/assets/favorite-sound?take=20&skip=0&commercialOnly=False", null, typeof(List<FavouriteMusicInfo>) },
        { "client/api/music/search?q=moon&take=20&skip=0", null, typeof(List<TrackInfo>) },

        { "client/api/character/my?takeNext=20&takePrevious=0&universeId=1&filter=", null, typeof(List<CharacterInfo>) },
        { "client/api/character/friends?takeNext=20&takePrevious=0&universeId=1&filter=", null, typeof(List<CharacterInfo>) },
        { "client/api/character/stars?takeNext=20&takePrevious=0&universeId=1&filter=", null, typeof(List<CharacterInfo>) },
        { "client/api/character/style?takeNext=50&takePrevious=0&universeId=2&filter=", null, typeof(List<CharacterInfo>) },
        { "client/api/character/Characters", """{"Ids":[1002,1004]}""", typeof(List<CharacterFullInfo>) },
        { "client/api/character/1004", null, typeof(CharacterFullInfo) },
        { "client/api/Outfit?take=20&skip=0&saveMethod=Manual&genderId=2", null, typeof(List<OutfitShortInfo>) },
        { "client/api/Outfit/401", null, typeof(OutfitFullInfo) },

        { "client/api/task?&takeNext=5&takePrevious=0&type=4", null, typeof(List<TaskInfo>) },
        { "client/api/task/trending?&takeNext=5&takePrevious=0", null, typeof(List<TaskInfo>) },
        { "client/api/task/voting/my?&takeNext=5&takePrevious=0", null, typeof(List<TaskInfo>) },
        { "client/api/task/by-group/4?&takeNext=5&takePrevious=0", null, typeof(List<TaskInfo>) },
        { "client/api/task/11", null, typeof(TaskFullInfo) },
        { "client/api/task/11/level", null, typeof(LevelFullData) },
        { "client/api/gamification/current-season", null, typeof(CurrentSeason) },
        { "client/api/deals", null, typeof(List<Deal>) },

        { "client/api/crew?filter=&take=11&skip=0", null, typeof(List<CrewShortInfo>) },
        { "client/api/crew/top?filter=&take=20&skip=0&date=", null, typeof(List<CrewTopInfo>) },
        { "client/api/crew/1", null, typeof(CrewModel) },
        { "client/api/crew/1/members/top-list", null, typeof(List<CrewMember>) },
        { "client/api/language/crew", null, typeof(List<LanguageInfo>) },
        { "client/api/crew/my/chat", null, typeof(ChatShortInfo) },
        { "client/api/crew/invitations", null, typeof(List<long>) },
        { "client/api/crew/1/requests", null, typeof(List<CrewMemberRequest>) },
        { "client/api/crew/4/invited/groups", null, typeof(List<long>) },

        { "videos/video/my-videos?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/by-group/4?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/by-group/4/tasks?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/5/remixes?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/tagged/22?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/featured?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/my-friends-videos?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/by-task/41?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/template/2?&$takeNext=10", null, typeof(List<Video>) },
        { "videos/video/sound/1/0?targetVideo=&takeNext=10", null, typeof(List<Video>) },
        { "videos/video/1", null, typeof(Video) },
        { "videos/video/1/comment/root?key=&takeNewer=0&takeOlder=10", null, typeof(List<CommentInfo>) },
        { "videos/video/1/comment?$top=10&$skip=0", null, typeof(List<CommentInfo>) },
        { "videos/video/1/who-commented", null, typeof(VideoCommentAuthorsInfo) },
        { "videos/template/trending-challenges?top=3&skip=0&videoCount=3", null, typeof(List<TemplateChallenge>) },
        { "videos/hashtag/all?name=&skip=0&take=20", null, typeof(List<HashtagInfo>) },
        { "videos/battle/41", null, typeof(List<Battle>) },
        { "videos/battle/43/result", null, typeof(List<BattleResult>) },
        { "videos/style-transformation/style", null, typeof(List<TransformationStyle>) },
        { "videos/create-page/content?testGroup=", null, typeof(CreatePageContentResponse) },
        { "videos/create-page/row/1/videos?target=&takeNext=10", null, typeof(List<Video>) },
        { "videos/create-page/row/2/hashtags?target=&takeNext=10", null, typeof(List<HashtagInfo>) },
        { "videos/create-page/row/3/templates?target=&takeNext=10", null, typeof(List<TemplateInfo>) },
        { "videos/create-page/row/4/songs?target=&takeNext=10", null, typeof(List<ExternalSongInfo>) },

        { "chats/api/chat/my?skip=0&take=20", null, typeof(List<ChatShortInfo>) },
        { "chats/api/chat/201", null, typeof(ChatInfo) },
        { "chats/api/chat/private/40", null, typeof(ChatInfo) },
        { "chats/api/chat/202/message?target=&takeOlder=20&takeNewer=0", null, typeof(List<ChatMessage>) },
        { "chats/api/chat/report/reasons", null, typeof(List<ReportReason>) },
        { "chats/api/chat/201/message", """{"Text":"hi","ReplyToMessageId":201003}""", typeof(ChatMessage) },
        { "videos/video/1/comment", """{"Text":"@4 lovely"}""", typeof(CommentInfo) },
        { "manager/api/baking/characters", "[1002]", typeof(List<CharacterFullInfo>) },
    };

    /// <summary>Requests that answer in JSON or plain text, or need only succeed.</summary>
    public static TheoryData<string, string, string?> Others => new()
    {
        { "GET", "client/api/task/voting/my/count", null },
        { "GET", "client/api/task/available/time", null },
        { "GET", "client/api/in-app-purchase/offers", null },
        { "GET", "client/api/creator-code/my/supporters/count", null },
        { "GET", "client/api/music/playlist/fresh", null },
        { "GET", "videos/video/feed/newestId", null },
        { "GET", "videos/video/1/player-url", null },
        { "GET", "videos/video/1/file-url", null },
        { "GET", "videos/video/1/sharing-info", null },
        { "GET", "videos/video-report/moderation/reasons", null },
        { "GET", "videos/battle/43/reward/claimed", null },
        { "GET", "chats/api/chat/message/unread/count", null },
        { "GET", "chats/api/chat/201/reports?skip=0&take=10", null },
        { "GET", "notices/api/notifications", null },
        { "GET", "files/api/File/PreUploadingUrl", null },
        { "GET", "files/api/File/PreConversionUrl/jpg", null },
        { "POST", "client/api/auth/age-confirmation/quiz", "[]" },
        { "POST", "client/api/me/status/online", null },
        { "POST", "client/api/me/advertising/tracking/abc", null },
        { "DELETE", "client/api/me/advertising/tracking", null },
        { "PATCH", "client/api/me", """{"bio":"Hello"}""" },
        { "POST", "client/api/group/40/follower", null },
        { "DELETE", "client/api/group/40/follower", null },
        { "POST", "client/api/group/block/41", null },
        { "POST", "client/api/group/unblock/41", null },
        { "POST", "client/api/external-playlists", """{"Target":null,"TakePrevious":0,"TakeNext":10}""" },
        { "POST", "client/api/assets/favorite-sound/2/0", null },
        { "DELETE", "client/api/assets/favorite-sound/2/0", null },
        { "POST", "client/api/assets/SetLocation/my", """{"TakeNext":20}""" },
        { "POST", "client/api/gamification/reward/past", null },
        { "POST", "client/api/gamification/reward/level/2001", null },
        { "PUT", "client/api/gamification/premium", null },
        { "POST", "client/api/deals/5204", null },
        { "POST", "client/api/deals/season-level", """{"TargetLevel":5}""" },
        { "POST", "client/api/in-app-purchase/exchange-hard-currency", """{"ExchangeProductId":1,"Platform":2}""" },
        { "POST", "client/api/crew/validate?name=Night%20%26%20Day", null },
        { "POST", "client/api/moderate/text", null },
        { "POST", "client/api/Level/shuffle/ai", """{"VideoId":1,"Text":"pier"}""" },
        { "POST", "client/api/ai/text-to-image/stable-diffusion-xl-1024-v1-0", """{"width":768,"height":1344,"text_prompts":[{"text":"a soft toy landscape"}]}""" },
        { "POST", "client/api/ai/v1/replicate", """{"version":"1","input":{"width":512,"height":512,"prompt":"a boat"}}""" },
        { "POST", "videos/video/1/like", null },
        { "POST", "videos/video/1/unlike", null },
        { "POST", "videos/video/views", """[{"VideoId":1,"ViewDate":"2030-05-15T12:00:00Z"}]""" },
        { "POST", "videos/video/5/access", """{"Access":0,"TaggedFriendIds":null}""" },
        { "POST", "videos/template/check-name", """{"name":"Something new"}""" },
        { "POST", "videos/video/1/report", """{"Message":"","ReasonId":1}""" },
        { "POST", "videos/transcoding/upload", null },
        { "POST", "videos/style-transformation/5", """{"StyleId":1}""" },
        { "POST", "chats/api/chat", """{"GroupIds":[33,34]}""" },
        { "POST", "chats/api/chat/message", """{"ChatIds":[201],"GroupIds":[35],"Text":"hello both"}""" },
        { "POST", "chats/api/chat/204/mute/3", null },
        { "POST", "chats/api/chat/201/report", """{"ChatMessageId":201001,"ReasonId":2,"ReportText":""}""" },
        { "PUT", "notices/api/notifications/mark-as-read", "[1,2]" },
        { "GET", "manager/api/baking/non-baked?count=2", null },
        { "POST", "manager/api/asset/moderation/wardrobe/baking/availability", """{"WardrobeId":11101,"Reason":"torn"}""" },
        { "GET", "selfie/health", null },
    };

    [Theory]
    [MemberData(nameof(Records))]
    public async Task A_record_can_be_read(string path, string? body, Type type)
    {
        using var answer = await one.Server.SendAsync(body is null ? "GET" : "POST", path, AsJson(body), one.Token, "application/vnd.google.protobuf");
        var bytes = await answer.Content.ReadAsByteArrayAsync();

        Assert.True(answer.IsSuccessStatusCode, $"{(int)answer.StatusCode}: {Encoding.UTF8.GetString(bytes)}");
        var record = READ.MakeGenericMethod(type).Invoke(new Serializer(), [bytes]);
        Assert.NotNull(record);
        if (record is System.Collections.ICollection list) Assert.NotEmpty(list);
    }

    [Theory]
    [MemberData(nameof(Others))]
    public async Task A_request_succeeds(string method, string path, string? body)
    {
        using var answer = await one.Server.SendAsync(method, path, AsJson(body), one.Token);
        var text = await answer.Content.ReadAsStringAsync();

        Assert.True(answer.IsSuccessStatusCode, $"{(int)answer.StatusCode}: {text}");
    }

    private static StringContent? AsJson(string? body) => body is null ? null : new StringContent(body, Encoding.UTF8, "application/json");

    public sealed class OneServer : IAsyncLifetime
    {
        public TestServer Server { get; private set; } = null!;
        public string Token { get; private set; } = "";

        public async Task InitializeAsync()
        {
            Server = await TestServer.StartAsync();
            Token = await Server.SignInSampleUserAsync();
        }

        public Task DisposeAsync() => Server.DisposeAsync().AsTask();
    }
}
