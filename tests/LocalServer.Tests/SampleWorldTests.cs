/*
 * Starts one local server, signs in its sample user and checks over HTTP that the data it begins
 * with is present and consistent. The fixture holds the server and the user's token, and the tests
 * of the class share both, so whatever a request changes on the server stays there for the tests
 * that run after it. Two theories take their requests from tables: one deserializes each protobuf
 * answer into a list and wants it non-empty, the other looks only at the status. The remaining
 * tests compare answers with each other, such as a template's usage count with the videos listed
 * for it.
 */
using System.Collections;
using System.Reflection;
using System.Text;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Modules.Serialization;
using Ravura.Services._7Digital.Models;
using Ravura.Services.Advertising;
using Ravura.Services.UserProfile;
using Ravura.Services.UserProfile.PhoneLookup;
using Ravura.VideoServer;

namespace LocalServer.Tests;

/// <summary>What the sample world holds at the first start, and the requests that no operation of the client sends.</summary>
public class SampleWorldTests(SampleWorldTests.OneServer one) : IClassFixture<SampleWorldTests.OneServer>
{
    /// <summary>
    /// Reflection is needed because the record type is known only at run time, from the table row.
    /// The pattern picks the generic overload whose sole parameter is an array. Single throws when
    /// no overload or more than one fits, and since this runs in the static initializer, adding a
    /// second such overload to Serializer would break the whole class and not just one test.
    /// </summary>
    private static readonly MethodInfo READ = typeof(Serializer).GetMethods().Single(method =>
        method is { Name: nameof(Serializer.DeserializeProtobuf), IsGenericMethod: true }
            && method.GetParameters() is [{ ParameterType.IsArray: true }]);

    /// <summary>Pages that would look poor with an empty list, and the records in it.</summary>
    public static TheoryData<string, string?, Type> Lists => new()
    {
        { "client/api/country", null, typeof(CountryInfo) },
        { "client/api/emotion?&take=20&skip=0", null, typeof(Emotion) },
        { "client/api/group/2/follower?take=20&skip=0", null, typeof(Profile) },
        { "client/api/group/2/following?take=20&skip=0", null, typeof(Profile) },
        { "client/api/group/2/friends?take=20&skip=0&withCrewMembers=True&startChatOnly=False", null, typeof(Profile) },
        { "client/api/group/top?count=20&skip=0&sorting=ByLevel&excludeMinors=True", null, typeof(Profile) },
        { "client/api/group/star-creators-in-your-country", null, typeof(Profile) },
        { "client/api/group/blocked-users", null, typeof(Profile) },
        { "client/api/group", "[4,5]", typeof(GroupShortInfo) },
        { "client/api/group/lookup", """["+441632960961",null,"0"]""", typeof(PhoneLookupInfo) },
        { "client/api/group/follow-recommendations", null, typeof(FollowRecommendation) },
        { "client/api/group/follow-back-recommendations", null, typeof(FollowRecommendation) },
        { "client/api/social-action/personal?treatmentGroup=", null, typeof(SocialActionFullInfo) },
        { "client/api/Level/drafts?skip=0&take=21", null, typeof(LevelShortInfo) },
        { "client/api/Template/discovery/?top=20&skip=0", null, typeof(TemplateInfo) },
        { "client/api/Template/trending/?top=20&skip=0&characterCount=1", null, typeof(TemplateInfo) },
        { "client/api/Template/personal/?top=18&skip=0", null, typeof(TemplateInfo) },
        { "client/api/Template/on-boarding/?top=20&skip=0", null, typeof(TemplateInfo) },
        { "client/api/Template/on-boarding/randomized", null, typeof(TemplateInfo) },
        { "client/api/Template/?top=20&skip=0&categoryId=1&filter=a", null, typeof(TemplateInfo) },
        { "client/api/assets/wardrobe/categories/by-gender", null, typeof(WardrobeCategoriesForGender) },
        { "client/api/assets/Wardrobe/by-name", """{"GenderId":1,"Names":["shirt_m_t_v1_v2"]}""", typeof(WardrobeFullInfo) },
        { "client/api/assets/wardrobe", """{"GenderId":2,"TakeNext":28,"WardrobeCategoryId":11,"Sorting":1}""", typeof(WardrobeShortInfo) },
        { "client/api/assets/Vfx", """{"RaceId":1,"TakeNext":20}""", typeof(VfxInfo) },
        { "client/api/assets/Vfx", """{"RaceId":1,"TakeNext":20,"WithAnimationOnly":true}""", typeof(VfxInfo) },
        { "client/api/assets/BodyAnimation", """{"RaceId":1,"TakeNext":20,"CharacterCount":2}""", typeof(BodyAnimationInfo) },
        { "client/api/assets/BodyAnimation/recommended", """{"TakeNext":20,"CharacterCount":1,"MovementTypeIds":[3]}""", typeof(BodyAnimationInfo) },
        { "client/api/assets/BodyAnimation/group/41", null, typeof(BodyAnimationInfo) },
        { "client/api/assets/BodyAnimation/by-ids", "[171,173,171]", typeof(BodyAnimationInfo) },
        { "client/api/assets/SetLocation", """{"RaceId":1,"TakeNext":20,"ForVideoMessageOnly":false}""", typeof(SetLocationFullInfo) },
        { "client/api/assets/SetLocation/background?take=20&skip=0", null, typeof(SetLocationBackground) },
        { "client/api/assets/CameraFilter", """{"TakeNext":20}""", typeof(CameraFilterInfo) },
        { "client/api/assets/promoted-song?take=20&skip=0", null, typeof(PromotedSong) },
        { "client/api/assets/Song", """{"Take":1500,"Skip":0}""", typeof(Ravura.Models.ClientServer.Assets.SongInfo) },
        { "client/api/assets/UserSound/my", """{"Take":20,"Skip":0}""", typeof(UserSoundFullInfo) },
        { "client/api/assets/UserSound/trending?filter=&take=20&skip=0", null, typeof(TrendingUserSound) },
        { "client/api/assets/favorite-sound?take=20&skip=0&commercialOnly=False", null, typeof(FavouriteMusicInfo) },
        { "client/api/music/search?q=moon&take=20&skip=0", null, typeof(TrackInfo) },
        { "client/api/character/my?takeNext=20&takePrevious=0&universeId=1&filter=", null, typeof(CharacterInfo) },
        { "client/api/character/friends?takeNext=20&takePrevious=0&universeId=1&filter=", null, typeof(CharacterInfo) },
        { "client/api/character/stars?takeNext=20&takePrevious=0&universeId=1&filter=", null, typeof(CharacterInfo) },
        { "client/api/character/style?takeNext=50&takePrevious=0&universeId=2&filter=", null, typeof(CharacterInfo) },
        { "client/api/character/Characters", """{"Ids":[1002,1004]}""", typeof(CharacterFullInfo) },
        { "client/api/Outfit?take=20&skip=0&saveMethod=Manual&genderId=2", null, typeof(OutfitShortInfo) },
        { "client/api/task?&takeNext=5&takePrevious=0&type=4", null, typeof(TaskInfo) },
        { "client/api/task/trending?&takeNext=5&takePrevious=0", null, typeof(TaskInfo) },
        { "client/api/task/voting/my?&takeNext=5&takePrevious=0", null, typeof(TaskInfo) },
        { "client/api/task/by-group/4?&takeNext=5&takePrevious=0", null, typeof(TaskInfo) },
        { "client/api/deals", null, typeof(Deal) },
        { "client/api/crew?filter=&take=11&skip=0", null, typeof(CrewShortInfo) },
        { "client/api/crew/top?filter=&take=20&skip=0&date=", null, typeof(CrewTopInfo) },
        { "client/api/crew/1/members/top-list", null, typeof(CrewMember) },
        { "client/api/language/crew", null, typeof(LanguageInfo) },
        { "client/api/crew/invitations", null, typeof(long) },
        { "client/api/crew/1/requests", null, typeof(CrewMemberRequest) },
        { "videos/video/my-videos?&$takeNext=10", null, typeof(Video) },
        { "videos/video/by-group/4?&$takeNext=10", null, typeof(Video) },
        { "videos/video/by-group/4/tasks?&$takeNext=10", null, typeof(Video) },
        { "videos/video/5/remixes?&$takeNext=10", null, typeof(Video) },
        { "videos/video/tagged/22?&$takeNext=10", null, typeof(Video) },
        { "videos/video/featured?&$takeNext=10", null, typeof(Video) },
        { "videos/video/my-friends-videos?&$takeNext=10", null, typeof(Video) },
        { "videos/video/by-task/41?&$takeNext=10", null, typeof(Video) },
        { "videos/video/template/2?&$takeNext=10", null, typeof(Video) },
        { "videos/video/sound/1/0?targetVideo=&takeNext=10", null, typeof(Video) },
        { "videos/video/1/comment/root?key=&takeNewer=0&takeOlder=10", null, typeof(CommentInfo) },
        { "videos/video/1/comment?$top=10&$skip=0", null, typeof(CommentInfo) },
        { "videos/template/trending-challenges?top=3&skip=0&videoCount=3", null, typeof(TemplateChallenge) },
        { "videos/hashtag/all?name=&skip=0&take=20", null, typeof(HashtagInfo) },
        { "videos/battle/41", null, typeof(Battle) },
        { "videos/battle/43/result", null, typeof(BattleResult) },
        { "videos/style-transformation/style", null, typeof(TransformationStyle) },
        { "videos/create-page/row/1/videos?target=&takeNext=10", null, typeof(Video) },
        { "videos/create-page/row/2/hashtags?target=&takeNext=10", null, typeof(HashtagInfo) },
        { "videos/create-page/row/3/templates?target=&takeNext=10", null, typeof(TemplateInfo) },
        { "videos/create-page/row/4/songs?target=&takeNext=10", null, typeof(ExternalSongInfo) },
        { "chats/api/chat/my?skip=0&take=20", null, typeof(ChatShortInfo) },
        { "chats/api/chat/202/message?target=&takeOlder=20&takeNewer=0", null, typeof(ChatMessage) },
        { "chats/api/chat/report/reasons", null, typeof(ReportReason) },
        { "manager/api/baking/characters", "[1002]", typeof(CharacterFullInfo) },
    };

    /// <summary>
    /// Each row holds the HTTP method, the path and an optional JSON body. The method is spelled
    /// out here because a POST may have no body, as the tracking row shows, so it can't be inferred
    /// from the body as it is for Lists.
    /// </summary>
    public static TheoryData<string, string, string?> RareRequests => new()
    {
        { "GET", "client/api/in-app-purchase/offers", null },
        { "GET", "files/api/File/PreConversionUrl/jpg", null },
        { "POST", "client/api/assets/Wardrobe/by-name", """{"GenderId":1,"Names":["shirt_m_t_v1_v2"]}""" },
        { "POST", "client/api/me/advertising/tracking/abc", null },
    };

    /// <summary>
    /// Runs once per row of Lists, which gives the path, the JSON body or null, and the type of one
    /// record in the answer. To cover another list, add a row; the record type must be the element
    /// type, not the list type.
    /// </summary>
    [Theory]
    [MemberData(nameof(Lists))]
    public async Task The_sample_world_fills_every_list(string path, string? body, Type record)
    {
        // A null body means GET and anything else means POST, so a POST without a body can't be
        // expressed in Lists. The last argument names the protobuf media type, which the
        // deserialization below relies on.
        using var answer = await one.Server.SendAsync(body is null ? "GET" : "POST", path, AsJson(body), one.Token,
            "application/vnd.google.protobuf");
        // The body is read before the status is checked so that a failure message can include it.
        var bytes = await answer.Content.ReadAsByteArrayAsync();

        Assert.True(answer.IsSuccessStatusCode, $"{(int)answer.StatusCode}: {Encoding.UTF8.GetString(bytes)}");
        // For a row with typeof(CountryInfo) this calls
        // DeserializeProtobuf<List<CountryInfo>>(bytes). The brackets around bytes build the
        // argument array with the byte array as its single element. The cast goes to the
        // non-generic ICollection because that is shared by lists of any element type, including
        // the List<long> of the crew invitations. An exception from the serializer arrives wrapped
        // in a TargetInvocationException.
        var records = (ICollection)READ.MakeGenericMethod(typeof(List<>).MakeGenericType(record)).Invoke(new Serializer(), [bytes])!;
        Assert.NotEmpty(records);
    }

    /// <summary>
    /// Checks that the first file of each discovered template is an MP4 and that the address in
    /// each video's ThumbnailUrl answers with video content.
    /// </summary>
    [Fact]
    public async Task Every_template_and_video_can_be_watched()
    {
        var templates = await one.Server.ReadAsync<List<TemplateInfo>>("client/api/Template/discovery/?top=20&skip=0", one.Token);
        var videos = await one.Server.ReadAsync<List<Video>>("videos/video/fyp-v2?&$takeNext=50", one.Token);

        // Only the first entry of Files is examined, so the order of the files matters. Assert.All
        // also passes on an empty list; that discovery returns something at all is checked by its
        // row in Lists.
        Assert.All(templates, template => Assert.Equal(FileExtension.Mp4, template.Files[0].Extension));
        // A lower bound, so sample videos can be added without touching the test. It also keeps
        // the loop below from passing with nothing to check.
        Assert.True(videos.Count >= 36);
        foreach (var video in videos)
        {
            // ThumbnailUrl has to be absolute for Uri to parse it and give a path. The host is
            // dropped and the leading slash cut, so "/a/b?c=1" becomes "a/b?c=1", the relative
            // form the other requests use. No token is passed here.
            using var clip = await one.Server.SendAsync("GET", new Uri(video.ThumbnailUrl).PathAndQuery[1..]);
            // MediaType leaves out parameters such as a charset. An answer with no content type
            // yields null and fails the comparison.
            Assert.Equal("video/mp4", clip.Content.Headers.ContentType?.MediaType);
        }
    }

    /// <summary>
    /// Compares two answers given to the same account: the usage count in the trending list and the
    /// number of videos on the template's own page.
    /// </summary>
    [Fact]
    public async Task A_template_counts_the_videos_that_its_page_shows()
    {
        var newcomer = await one.Server.MakeAccountAsync();

        var templates = await one.Server.ReadAsync<List<TemplateInfo>>("client/api/template/trending?top=100&skip=0", newcomer);

        // The sort is stable, so templates with equal counts keep the order the server gave them.
        // Counts of 5, 3, 3 pass in either order of the tied pair, while 3, 5 fails.
        Assert.Equal(templates.OrderByDescending(template => template.UsageCount), templates);
        foreach (var template in templates)
        {
            // The page size limits what can be compared: a template used more than 100 times would
            // need a larger takeNext or further pages.
            var videos = await one.Server.ReadAsync<List<Video>>($"videos/video/template/{template.Id}?&$takeNext=100", newcomer);
            // The title is the same on both sides and can't cause a failure; it is there so that
            // the message names the template whose count is off.
            Assert.Equal((template.Title, videos.Count), (template.Title, template.UsageCount));
        }
    }

    [Fact]
    public async Task Each_sound_that_somebody_else_recorded_is_heard_in_a_video()
    {
        // Asks for 50, more than the 25 expected, so that surplus sounds would show up in the
        // count.
        var sounds = await one.Server.ReadAsync<List<TrendingUserSound>>(
            "client/api/assets/UserSound/trending?filter=&take=50&skip=0", one.Token);

        Assert.Equal(25, sounds.Count);
        // Exactly one sound has no owner, which leaves 24 with one. A change to the sample sounds
        // has to keep this and the total above in step.
        Assert.Single(sounds, sound => sound.Owner is null);
        Assert.All(sounds, sound => Assert.True(sound.UsageCount > 0));
    }

    /// <summary>
    /// Runs once per row of RareRequests and checks only for a success status; the body serves the
    /// failure message and is not parsed.
    /// </summary>
    [Theory]
    [MemberData(nameof(RareRequests))]
    public async Task A_request_succeeds(string method, string path, string? body)
    {
        using var answer = await one.Server.SendAsync(method, path, AsJson(body), one.Token);
        var text = await answer.Content.ReadAsStringAsync();

        Assert.True(answer.IsSuccessStatusCode, $"{(int)answer.StatusCode}: {text}");
    }

    /// <summary>
    /// Null gives a request without content instead of one with an empty JSON body.
    /// </summary>
    private static StringContent? AsJson(string? body) => body is null ? null : new StringContent(body, Encoding.UTF8, "application/json");

    /// <summary>
    /// xUnit creates one instance for the class, awaits InitializeAsync before the first test and
    /// DisposeAsync after the last.
    /// </summary>
    public sealed class OneServer : IAsyncLifetime
    {
        /// <summary>
        /// Not usable until InitializeAsync has finished; the null! only silences the compiler.
        /// </summary>
        public TestServer Server { get; private set; } = null!;
        public string Token { get; private set; } = "";

        public async Task InitializeAsync()
        {
            // The server must be running before the sign-in, which is itself a call on it.
            Server = await TestServer.StartAsync();
            Token = await Server.SignInSampleUserAsync();
        }

        /// <summary>
        /// AsTask converts the server's result to the Task that IAsyncLifetime requires here.
        /// </summary>
        public Task DisposeAsync() => Server.DisposeAsync().AsTask();
    }
}
