/*
 * Lists templates, describes them for the client, and makes and renames them. The lists that take
 * a TemplateQuery share List, which filters and sorts in the database, then narrows by category
 * and pages in memory. Describe turns a stored template into the client's model, looking up its
 * creator, song, usage count and preview. Access rests on TemplateAccess: lists use its IsShown,
 * while Get uses the wider IsOpen, so a ready-made template of a blocked maker can be opened by id
 * but isn't listed.
 */
using LocalServer.Economy;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace LocalServer.Levels;

/// <summary>Lists templates and shows them to the caller.</summary>
public class Templates(
    LevelStore levels, VideoStore videos, VideoLists lists, PeopleStore people, Profiles profiles, WorldTables tables, WorldFiles files,
    StartPack pack, ProgressBook progress, TemplateAccess access, Moderation moderation, Session session, Caller caller)
{
    /// <summary>
    /// What follows the prefix is the template's id, as in "template/42".
    /// </summary>
    private const string PICTURE_KEY = "template/";

    /// <summary>
    /// Refuses with "not found" when the caller may not begin with the template.
    /// </summary>
    public TemplateInfo Get(long id) => Describe(access.GetOpen(id));

    /// <summary>The first event of the template's level is what the client begins with.</summary>
    public long LevelOf(long id) => levels.GetTemplate(id).LevelId;

    /// <summary>
    /// Picks the lowest LevelSequence rather than relying on the stored order; the level must have
    /// at least one event.
    /// </summary>
    public long FirstEventOf(long id) => levels.Get(LevelOf(id)).Event.MinBy(e => e.LevelSequence)!.Id;

    public long Default => levels.GetTemplate(1).Id;

    /// <summary>
    /// Of several flagged templates, the one with the lowest id is taken.
    /// </summary>
    public long ForOnboarding => session.Value<long>($"select id from templates where data ->> '$.IsForOnboarding' order by id");

    /// <summary>
    /// Sorts by id, so it relies on later templates getting higher ids.
    /// </summary>
    public List<TemplateInfo> Newest(TemplateQuery query) => List(query, $"true", $"t.id desc");

    /// <summary>
    /// Equal use counts fall back to the id, which keeps the order steady from one page to the
    /// next.
    /// </summary>
    public List<TemplateInfo> Trending(TemplateQuery query) => List(query, $"true", $"{lists.UsesOfTemplate} desc, t.id");

    /// <summary>The caller's own come first, then what others use most: nobody finds an empty gallery.</summary>
    public List<TemplateInfo> ForCaller(TemplateQuery query) => List(
        query, $"true",
        $"t.owner = {caller.Id} desc, iif(t.owner = {caller.Id}, 0, {lists.UsesOfTemplate}) desc, t.id desc");

    public List<TemplateInfo> Onboarding(TemplateQuery query) => List(query, $"t.data ->> '$.IsForOnboarding'", $"t.id");

    /// <summary>
    /// Reads the flagged templates directly in a freshly drawn order, so the filters, visibility
    /// rule and paging of List don't apply here.
    /// </summary>
    public List<TemplateInfo> GetRandomForOnboarding() =>
        [.. session.Records<SavedTemplate>($"select data from templates where data ->> '$.IsForOnboarding' order by random()")
            .Select(Describe)];

    /// <summary>Templates that many take up now, with some of the videos made from each.</summary>
    public List<TemplateChallenge> GetChallenges(int top, int skip, Func<long, List<Video>> readVideos) =>
    [
        .. Trending(new TemplateQuery(top, skip, null, null, null, null)).Select((template, index) => new TemplateChallenge
        {
            Id = template.Id,
            Title = template.Title,
            ChallengeSortOrder = skip + index + 1,
            UsageCount = template.UsageCount,
            TemplateCategoryId = pack.Metadata.TemplateCategories.First(category =>
                category.SubCategories.Exists(sub => sub.Id == template.TemplateSubCategoryId)).Id,
            Files = template.Files,
            Videos = readVideos(template.Id),
        }),
    ];

    /// <summary>
    /// Both checks come before the title is changed, so a refusal leaves the template as it was.
    /// </summary>
    public TemplateInfo Rename(long id, string name)
    {
        var template = levels.GetTemplate(id);
        if (template.CreatorId != caller.Id) throw Refusal.NotAllowed("Only who made a template can rename it.");
        CheckName(name, except: id);
        template.Title = name;
        levels.Save(template);
        return Describe(template);
    }

    /// <summary>Makes a template of the first event of a video's level; answers its id.</summary>
    public long Make(SavedVideo video, LevelFullInfo level, string? name)
    {
        if (!progress.AllowsTemplateFromVideo(caller.Id)) throw Refusal.NotAllowed("You can't make templates yet.");
        // No null name gets past this check, which is what name! below relies on.
        CheckName(name);
        // The template points to the video's own level, and OriginalVideoId ties its use by others
        // to that video being public. It starts in the first subcategory of the first category.
        var template = new SavedTemplate
        {
            Id = session.NewId(),
            Title = name!,
            Description = video.Description,
            LevelId = level.Id,
            CreatorId = caller.Id,
            OriginalVideoId = video.Id,
            TemplateSubCategoryId = pack.Metadata.TemplateCategories[0].SubCategories[0].Id,
            CharacterCount = level.Event.MinBy(e => e.LevelSequence)!.CharacterController.Count,
        };
        levels.Save(template);
        return template.Id;
    }

    /// <summary>
    /// A rename passes its own id as except, so a template may keep its present name; a new
    /// template leaves it at 0.
    /// </summary>
    public void CheckName(string? name, long except = 0)
    {
        TextLength.Require(name, TextLength.NAME);
        // The blank test stands first, so moderation is never asked about a null name.
        if (string.IsNullOrWhiteSpace(name) || !moderation.Passes(name))
            throw Refusal.Invalid("TemplateNameModerationNotPassed", "Choose another name.");
        // Compares with all other templates, including those that the caller can't see.
        if (session.Value<bool>($"select exists (select 1 from templates where title = {name} and id <> {except})"))
            throw Refusal.Invalid("TemplateNameNotUnique", "Another template has this name.");
    }

    /// <summary>
    /// The condition narrows the list further and the order only settles ties: closeness to the
    /// searched name and then locked templates decide first.
    /// </summary>
    private List<TemplateInfo> List(TemplateQuery query, FormattableString condition, FormattableString order)
    {
        // A null CharacterCount or SubCategoryId makes its line true, which switches that filter
        // off.
        var found = session.Records<SavedTemplate>(
            $"""
            select t.data from templates t where ({condition}) and {access.IsShown} and {NameSearch.Has($"t.title", query.Filter)}
                and ({query.CharacterCount} is null or t.data ->> '$.CharacterCount' = {query.CharacterCount})
                and ({query.SubCategoryId} is null or t.data ->> '$.TemplateSubCategoryId' = {query.SubCategoryId})
            order by {NameSearch.Closeness($"t.title", query.Filter)}, {IsLocked}, {order}
            """);
        // No category and an unknown one both give null here, and then no category filter applies.
        var category = pack.Metadata.TemplateCategories.Find(category => category.Id == query.CategoryId);
        // The category filter must run before Skip, so that pages count only matching templates: a
        // Skip of 20 begins with the 21st match. Describe comes last because it makes several
        // lookups for each template.
        return
        [
            .. found.Where(template => category is null || category.SubCategories.Any(sub => sub.Id == template.TemplateSubCategoryId))
                .Skip(query.Skip ?? 0).Take(Page.Limit(query.Top)).Select(Describe),
        ];
    }

    /// <summary>What the caller can't begin with stands last.</summary>
    private FormattableString IsLocked => $"t.data ->> '$.IsForPremium' is true and not {progress.Of(caller.Id).IsPremium}";

    private TemplateInfo Describe(SavedTemplate template)
    {
        var creator = people.Get(template.CreatorId);
        // Goes through the events in stored order and drops those without a song: null, 7, 9 gives
        // 7. With none at all the result is 0, which the next line reads as no song.
        var music = levels.Get(template.LevelId).Event.Select(e => e.MusicController?.SongId).OfType<long>().FirstOrDefault();
        var song = music == 0 ? null : tables.Find<Ravura.Models.ClientServer.Assets.SongFullInfo>(WorldTable.SONGS, music);
        // UsageCount uses the same expression that Trending sorts by, so the number shown agrees
        // with that order. A template without an original video answers 0 for it.
        return new TemplateInfo
        {
            Id = template.Id,
            Title = template.Title,
            Description = template.Description,
            TemplateSubCategoryId = template.TemplateSubCategoryId,
            CharacterCount = template.CharacterCount,
            SongName = song?.Name,
            ArtistName = song?.ArtistName,
            Tags = template.Tags,
            UsageCount = session.Value<int>($"select {lists.UsesOfTemplate} from templates t where t.id = {template.Id}"),
            CreatorId = creator.Id,
            OriginalVideoId = template.OriginalVideoId ?? 0,
            Creator = new TemplateGroupInfo
            {
                Id = creator.Id,
                Nickname = creator.Nickname,
                MainCharacterId = creator.MainCharacterId,
                MainCharacterFiles = profiles.PortraitOf(creator),
            },
            Files = FilesOf(template),
        };
    }

    /// <summary>A template shares the first picture of the film that shows it.</summary>
    public string FindPictureKey(string key)
    {
        // Keys without the prefix, or with something other than a number after it, are left to the
        // videos.
        if (!key.StartsWith(PICTURE_KEY) || !long.TryParse(key[PICTURE_KEY.Length..], out var id)) return videos.FindPictureKey(key);

        var template = levels.FindTemplate(id);
        // The original video goes before the film; an unknown template, or one with neither, gets
        // its key back unchanged.
        return (template?.OriginalVideoId ?? template?.FilmId) is { } video ? videos.FindPictureKey(VideoStore.PICTURE_KEY + video) : key;
    }

    /// <summary>The preview comes first: the clip of the video that the template was made from, or one of its own.</summary>
    private List<FileInfo> FilesOf(SavedTemplate template)
    {
        var original = template.OriginalVideoId is { } video ? videos.Get(video) : null;
        // Tries the original's own clip first, then the clip of a film, then the template's own
        // file. The film is the one that the original shows, or the original itself, or without an
        // original the template's: an original 50 with FilmId 12 and no ClipFile leads to the clip
        // of film 12.
        var preview = original?.ClipFile
            ?? ((original?.FilmId ?? original?.Id ?? template.FilmId) is { } film ? files.FindFilm(film, isClip: true) : null)
            ?? files.Of(AssetKind.Named("Template"), template.Id).FirstOrDefault()?.Version;
        // Without a preview the list is empty, not null.
        return preview is null ? [] : [new FileInfo(FileType.MainFile, preview) { Extension = FileExtension.Mp4 }];
    }
}

/// <summary>What the template lists can be narrowed by.</summary>
public record TemplateQuery(int? Top, int? Skip, long? CategoryId, long? SubCategoryId, int? CharacterCount, string? Filter);
