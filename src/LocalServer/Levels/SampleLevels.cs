using LocalServer.People;
using LocalServer.Storage;
using LocalServer.World;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Levels;

/// <summary>The levels of the sample world, the templates made from them, and drafts that the sample user hasn't finished.</summary>
public class SampleLevels(WorldTables tables, LevelStore levels, Session session, TimeProvider clock) : ISamples
{
    private const long FIRST_DRAFT = 500;
    private const long FIRST_PART = 500_000;
    private const long PARTS_OF_DRAFT = 1000;

    /// <summary>Levels in which the sample user herself acts. Few, so that a first draft of one's own isn't lost among them.</summary>
    private static readonly long[] DRAFTS = [105, 213, 419, 207, 123];

    /// <summary>Those written by hand, then those that tell the sample videos again.</summary>
    public static List<LevelFullInfo> ReadAll(WorldTables tables)
    {
        var videos = tables.ReadPlain<LevelFullInfo>("levels/video-levels").ToArray();

        // Films show the recorded path. Who gives a take another place or move needs a camera that goes on looking at the people.
        foreach (var camera in videos.SelectMany(level => level.Event).Select(take => take.CameraController))
            (camera.FollowAll, camera.LookAtIndex) = (true, 1);
        return [.. tables.ReadPlain<LevelFullInfo>("levels/levels"), .. videos];
    }

    public void Add()
    {
        var samples = ReadAll(tables);
        foreach (var level in samples) levels.Save(level, PeopleLists.OFFICIAL, isDraft: false);
        AddTemplates();

        foreach (var (number, source) in DRAFTS.Index().Where(draft => !WasSavedByUser(FIRST_DRAFT + draft.Index)))
        {
            var draft = MakeDraft(samples.Find(level => level.Id == source)!, number);
            var former = levels.Find(draft.Id);
            draft.Description = former?.Description ?? draft.Description;
            draft.ModifiedTime = former?.ModifiedTime ?? clock.GetUtcNow().UtcDateTime;
            levels.Save(draft, WorldSeed.SAMPLE_USER, isDraft: true);
        }
    }

    /// <summary>Who has an account may have renamed theirs.</summary>
    private void AddTemplates()
    {
        var named = session.Records<SavedTemplate>(
            $"select data from templates where id < {WorldSeed.FIRST_OWN_ID} and owner in (select id from accounts)")
            .ToDictionary(template => template.Id, template => template.Title);
        session.Run($"delete from templates where id < {WorldSeed.FIRST_OWN_ID}");
        foreach (var template in tables.All<SavedTemplate>("levels/templates"))
        {
            template.Title = named.GetValueOrDefault(template.Id, template.Title);
            levels.Save(template);
        }

        levels.AdoptTemplates();
    }

    /// <summary>Saving gives a level files of its own, in place of those of the sample world.</summary>
    private bool WasSavedByUser(long level) => session.Value<bool>(
        $"""
        select exists (select 1 from levels l, json_tree(l.data) j join files f on f.version = j.value
            where l.id = {level} and j.key = 'Version')
        """);

    /// <summary>A copy whose parts have ids of their own, and the files of what they were copied from.</summary>
    private LevelFullInfo MakeDraft(LevelFullInfo sample, int number)
    {
        var copy = JObject.FromObject(tables.AttachFiles(JObject.FromObject(sample).ToObject<LevelFullInfo>()!));
        var nextId = FIRST_PART + number * PARTS_OF_DRAFT;
        foreach (var id in copy.SelectTokens("$.Event..Id").OfType<JValue>().Where(id => id.Value is long && !IsOfSound(id)))
            id.Value = nextId++;
        copy["Id"] = FIRST_DRAFT + number;
        return copy.ToObject<LevelFullInfo>()!;

        // A sound that somebody made is no part of the level.
        static bool IsOfSound(JValue id) => id.Path.Contains(nameof(MusicControllerFullInfo.UserSound), StringComparison.Ordinal);
    }
}
