/*
 * Checks that the sample world breaks none of its rules, and that breaking one is reported with a
 * text that names the trouble. The broken worlds are made one at a time: the JSON files are copied
 * to a temporary folder, one value is replaced, and WorldRules reads the copy. RulesOf builds the
 * same chain of readers for the real and the changed world, so both go through the same checks.
 */
using LocalServer.World;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

public class WorldRulesTests
{
    /// <summary>
    /// Each row holds a table's path below "world" without ".json", a JSONPath to one value, the
    /// JSON put in its place and a part of the expected message. The new value is parsed, so a text
    /// needs quotes of its own, as in "\"Disabled\"". Positions count from zero and are not ids:
    /// "$[4]" in people/videos is video 5, and "$[0]" in people/notices is notice 301. Putting an
    /// entry in front of others therefore shifts the rows that go by position, while those that
    /// search by Id still hit.
    /// </summary>
    public static TheoryData<string, string, string, string> Breaches => new()
    {
        { "start-pack/editor", "$.SpawnPositionSpaceSizes[0].StartDistance", "2", "Space size 1" },
        { "start-pack/editor", "$.CameraCategories[0].CameraAnimationTemplates", "[]", "37 camera moves" },
        { "start-pack/editor", "$.VoiceFilters[0].SortOrder", "9", "No effect" },
        { "start-pack/editor", "$.Genres[0].Id", "29", "id 29" },
        { "start-pack/avatars", "$.WardrobeCategoryTypes[0].Id", "2", "1, 3 and 2" },
        { "start-pack/avatars", "$.WardrobeCategories[2].SubCategories[2].Id", "504", "Nothing lies in the wardrobe's \"Curly\"" },
        { "start-pack/progress", "$.CreatorBadges[3].Level", "4", "Creator badges" },
        { "start-pack/progress", "$.FeatureFlags[0].Value", "\"Disabled\"", "RatingFeed" },
        { "start-pack/progress", "$.OnboardingQuests[0].Rewards[0].HardCurrency", "1", "Quest group 1" },
        { "economy/seasons", "$[1].Levels[2].XpRequired", "1", "Summer camp: levels" },
        { "economy/seasons", "$[1].LevelHardCurrencyPrice", "0", "a price for its levels" },
        { "economy/seasons", "$[1].Levels[4].Rewards[0].Asset.Id", "11201", "Wave T-shirt is no reward" },
        { "economy/tasks", "$[0].LevelId", "99", "Morning wave" },
        { "economy/tasks", "$[?(@.Id == 44)].OpensOnDay", "-7", "No style battle is open on day 3" },
        { "moves/body-animations", "$[0].Id", "170", "171 and 173" },
        { "moves/body-animations", "$[2].Name", "\"Fashion\"", "Exactly one move" },
        { "places/set-locations", "$[0].CharacterSpawnPosition[0].IsDefault", "false", "Rooftop needs exactly one default position" },
        { "places/set-locations", "$[0].CharacterSpawnPosition[0].LightSettings[0].Color", "\"#FFFFFF\"", "without \"#\"" },
        { "places/set-locations", "$[0].CharacterSpawnPosition[0].DefaultBodyAnimationId", "176", "Rooftop, Middle" },
        { "wardrobe/items", "$[1].Name", "\"hair_short_sideswipe_v1_v1\"", "Two clothes" },
        { "wardrobe/items", "$[0].WardrobeSubCategoryIds", "[9]", "doesn't exist" },
        { "people/people", "$[?(@.Id == 39)].IsStarCreator", "false", "Universe 2 needs 3 star creators" },
        { "people/looks", "$[12].Wears[0]", "\"5101\"", "hair_short_sideswipe_v1_v1 isn't made for all who begin with it" },
        { "wardrobe/items", "$[?(@.Id == 11144)].CompatibleGenderIds", "[]", "Raincoat isn't made for everybody" },
        { "people/looks", "$[0].Wears[1]", "\"11220\"", "shirt_f_t_v1_v20 must be free" },
        { "wardrobe/items", "$[?(@.Id == 11220)].AssetOffer.AssetOfferSoftCurrencyPrice", "40", "v20 must cost the same" },
        { "effects/effects", "$[1].AssetOffer.AssetId", "1", "Offer 6002" },
        { "levels/levels", "$[0].Event[0].MusicController.SongId", "99", "song 99" },
        { "levels/levels", "$[0].Event[0].SetLocationController.TimeOfDay", "46800000", "time of day" },
        { "levels/levels", "$[0].Event[0].CameraController.TemplateSpeed", "50", "camera's speed" },
        { "levels/levels", "$[7].Event[0].Caption[0].PositionY", "0", "PositionY" },
        { "levels/levels", "$[0].Event[0].CameraController.CameraAnimation.Id", "999", "CameraAnimation 999 has no main file" },
        { "levels/templates", "$[0].LevelId", "99", "level 99" },
        { "levels/templates", "$[0].LevelId", "2", "Rooftop two-step doesn't show its creator" },
        { "levels/templates", "$[?(@.Id == 8)].LevelId", "132", "Golden hour: whoever begins with it doesn't get its picture" },
        { "levels/templates", "$[?(@.IsForPremium)].LevelId", "133", "nobody could remix the video that shows it" },
        { "people/videos", "$[4].LevelId", "1", "Video 5 doesn't show its owner" },
        { "people/videos", "$[4].LevelId", "101", "Video 5 needs a level of its own" },
        { "people/videos", "$[4].LevelId", "0", "Video 5 needs a level of its own" },
        { "people/videos", "$[4].Likes", "2000", "Video 5 has too many likes" },
        { "people/videos", "$[12].Created", "\"-9d\"", "Video 13 is older than what it remixes" },
        { "people/comments", "$[0].Created", "\"-9d\"", "Comment 1 is older" },
        { "people/notices", "$[0].At", "\"-9d\"", "Notice 301 is older than its video" },
        { "people/notices", "$[0].VideoId", "99", "Notice 301 names a video that doesn't exist" },
        { "people/notices", "$[0].Type", "\"VideoDeleted\"", "Notice 301 names a video that is still there" },
        { "people/chats", "$[0].Messages[0].At", "\"-9d\"", "Chat 201 has video 2 before it was made" },
        { "sound/user-sounds", "$[9].Created", "\"-1d\"", "Video 5 plays a sound that is younger" },
        { "sound/user-sounds", "$[9].Duration", "1000", "sound 102 is over before its end" },

        // Each takes away the only one of its kind.
        { "economy/tasks", "$[10].Pages", "[0, 1]", "A task with PostRecordEditor and CharacterEditor must be open" },
        { "economy/tasks", "$[10].Pages", "[0]", "Robot wardrobe leads through the editors in a way" },
        { "economy/tasks", "$[3].HasOpenCharacter", "false", "a task that leaves a character open" },
        { "people/notices", "$[6].Type", "\"NewLikeOnVideo\"", "a notice of NewFollower" },
        { "people/videos", "$[14].Access", "0", "a video with the access ForFollowers" },
        { "people/videos", "$[33].FromGallery", "false", "a video from a gallery" },
        { "people/videos", "$[16].NoComments", "false", "a video without comments" },
        { "people/videos", "$[9].Links", "{}", "a video with both kinds of links" },
        { "people/videos", "$[19].TaggedIds", "[]", "a video with tagged people" },
        { "people/videos", "$[43].TaskId", "31", "a task that is a style battle of the sample user, still open" },
        { "people/comments", "$[34].ReplyToId", "31", "a comment with 4 replies" },
    };

    /// <summary>
    /// Gives the baseline for the rows above: since the untouched world yields no breach at all, a
    /// breach found in a copy comes from the one changed value.
    /// </summary>
    [Fact]
    public void The_sample_world_keeps_its_rules() => Assert.Empty(RulesOf(new WorldFolder(new ServerSettings()).Path).Find());

    [Theory]
    [MemberData(nameof(Breaches))]
    public void A_broken_rule_is_named(string table, string member, string value, string text)
    {
        // Each case gets a folder with a unique name, so cases never meet in each other's files
        // and the real world stays unchanged.
        var folder = Directory.CreateTempSubdirectory("world-rules");
        foreach (var path in Directory.EnumerateFiles(Path.Combine(new WorldFolder(new ServerSettings()).Path, "world"), "*.json",
            SearchOption.AllDirectories))
        {
            // Only the last folder and the file name are kept, so "world/economy/tasks.json" lands
            // in the same place below the copy. Tables must therefore lie exactly one folder deep,
            // which is also how the rows name them.
            var copy = Path.Combine(folder.FullName, "world", Path.GetFileName(Path.GetDirectoryName(path)!), Path.GetFileName(path));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(path, copy);
        }
        var changed = Path.Combine(folder.FullName, "world", table + ".json");
        var json = JToken.Parse(File.ReadAllText(changed));
        // A path that finds nothing gives null and ends the case with an exception, and one that
        // finds several values makes SelectToken throw. A row that no longer fits the data thus
        // fails instead of passing unnoticed. A search such as "$[?(@.Id == 44)]" has to match
        // exactly one entry.
        json.SelectToken(member)!.Replace(JToken.Parse(value));
        File.WriteAllText(changed, json.ToString());

        var breaches = RulesOf(folder.FullName).Find();

        // One changed value may break several rules at once, so it is enough that one of the
        // messages contains the text. Rewording a message in WorldRules means changing its row
        // here.
        Assert.Contains(breaches, breach => breach.Contains(text));
        // Reached only when the assertion holds; after a failure the folder with the changed world
        // remains and can be looked at.
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Takes the folder that contains "world", not "world" itself. The start pack and the licensed
    /// tracks get the same tables as the rules, so a changed value reaches them all. The tracks
    /// receive null for their last argument, so Find can rely only on what they do without it.
    /// </summary>
    private static WorldRules RulesOf(string content)
    {
        var settings = new ServerSettings { ContentFolder = content };
        var folder = new WorldFolder(settings);
        var files = new WorldFiles(folder, new FileVersions(settings));
        var tables = new WorldTables(folder, files);
        return new WorldRules(tables, new StartPack(tables, settings), new Sound.LicensedTracks(tables, files, null!));
    }
}
