/*
 * Gathers all that a client is told about a video, as seen by one caller. Both Read methods end in
 * Describe, which joins the saved record with its people, sounds, task, templates and counters
 * through one query after another. Only the Read for a single id asks VideoLists for visibility;
 * the one for many ids describes whatever it is given, so its callers must have chosen the ids
 * already. A video without files of its own plays a film from WorldFiles instead.
 */
using LocalServer.Economy;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using Ravura.VideoServer.Models;

namespace LocalServer.Videos;

/// <summary>Shows videos to the caller.</summary>
public class VideoReader(
    VideoStore videos, VideoLists lists, PeopleStore people, Profiles profiles, Relations relations, ProgressBook progress, TaskBook tasks,
    VideoScores scores, Hashtags hashtags, LevelStore levels, TemplateAccess templates,
    VideoSounds sounds, WorldFiles files, Addresses addresses, Session session, Caller caller)
{
    /// <summary>
    /// One id without a record fails the whole list, since VideoStore.Get throws.
    /// </summary>
    public List<Video> Read(IEnumerable<long> ids) => [.. ids.Select(Describe)];

    public Video Read(long id)
    {
        lists.RequireVisible(id);
        return Describe(id);
    }

    /// <summary>Where the whole video plays.</summary>
    public string StreamOf(long id) => addresses.MediaOf(videos.Get(id).VideoFile ?? SampleFileOf(id, isClip: false));

    /// <summary>Where the short clip plays that lists show.</summary>
    public string ClipOf(long id) => addresses.MediaOf(videos.Get(id).ClipFile ?? SampleFileOf(id, isClip: true));

    /// <summary>A still picture, from the first event of its level.</summary>
    public List<FileInfo> PictureOf(long id)
    {
        // The event with the lowest LevelSequence counts as the first. It stays null when the
        // video, its level or an event is missing, and the picture is then looked up under the id
        // that was passed in.
        var first = videos.Find(id)?.LevelId is { } level ? levels.Find(level)?.Event.MinBy(e => e.LevelSequence) : null;
        return first?.Files ?? files.Of(AssetKind.Named("Event"), first?.Id ?? id);
    }

    private Video Describe(long id)
    {
        var video = videos.Get(id);
        var owner = people.Get(video.OwnerId);
        // What it was made of may be a message, or hidden by now.
        var original = video.RemixedFromId is { } from && lists.CouldSeeAnyOf($"select {from}") ? videos.Get(from) : null;
        // The owner is judged apart from the video: if that person is gone for the caller,
        // OriginalCreator is null while RemixedFromVideoId still names the original.
        var originalOwner = original is null ? null : people.Get(original.OwnerId);
        // Catalogue songs come before licensed tracks here, so SongName and ArtistName take a
        // licensed track only when there is no catalogue song.
        var songs = sounds.SongsOf(id);
        // If the task can't be found, TaskId still carries its number, but TaskName and
        // BattleResult are null and IsVotingTask is false.
        var task = video.TaskId is { } taskId ? tasks.Find(taskId) : null;
        // Read once and split below by has_character into the two lists of tagged groups. People
        // who are gone for the caller are left out of both.
        var tagged = session.Rows(
                $"select person, has_character from video_people where video = {id}",
                row => (Person: people.Get(row.GetInt64(0)), IsCharacter: row.GetBoolean(1)))
            .FindAll(tag => !relations.IsGoneFor(caller.Id, tag.Person));
        // IsFollower carries this direction and IsFollowed the other one; IsFriend needs both.
        var iFollow = relations.Follows(caller.Id, owner.Id);
        var followsMe = relations.Follows(owner.Id, caller.Id);
        return new Video
        {
            Id = id,
            Key = id.ToString(),
            GroupId = owner.Id,
            Owner = profiles.DescribeShortly(owner),
            OriginalCreator = originalOwner is not null && !relations.IsGoneFor(caller.Id, originalOwner)
                ? profiles.DescribeShortly(originalOwner) : null,
            GroupCreatorScoreBadge = progress.BadgeOf(owner.Id),
            Description = video.Description,
            Access = video.Access,
            CreatedTime = video.CreatedAt,
            Duration = video.Duration,
            Size = video.Size,
            LevelId = video.LevelId,
            LevelTypeId = video.LevelTypeId,
            PublishTypeId = video.IsMessage
                ? ServerConstants.VideoPublishingType.VIDEO_MESSAGE
                : ServerConstants.VideoPublishingType.STANDARD,
            RemixedFromVideoId = original?.Id,
            RemixedFromLevelId = video.RemixedFromLevelId,
            IsRemixable = video.AllowRemix && video.LevelId is not null,
            AllowRemix = video.AllowRemix && video.LevelId is not null,
            AllowComment = video.AllowComment,
            CharactersCount = video.CharactersCount,
            TaskId = video.TaskId ?? 0,
            TaskName = task?.Plan.Name,
            IsVotingTask = task?.Plan.TaskType == TaskType.Voting,
            BattleResult = task is null ? null : scores.PlaceOf(id, task),
            RatingResult = video.OwnerId == caller.Id ? scores.RatingOf(id) : null,
            TemplateIds = video.TemplateId is { } template ? [template] : [],
            GeneratedTemplateId = video.GeneratedTemplateId,
            TemplateFromVideo = DescribeTemplateChance(video),
            Hashtags = hashtags.Of(id),
            Mentions = [.. VideoStore.MentionedIn(video.Description).Select(people.Find).OfType<Person>()
                .Select(person => new TaggedGroup { GroupId = person.Id, GroupNickname = profiles.NameInText(person) })],
            TaggedGroups = [.. tagged.Where(tag => tag.IsCharacter).Select(tag => Tag(tag.Person))],
            NonCharacterTaggedGroups = [.. tagged.Where(tag => !tag.IsCharacter).Select(tag => Tag(tag.Person))],
            MainTemplate = video.TemplateId is { } used && templates.FindShown(used) is { } main ? Describe(main) : null,
            Songs = songs,
            SongName = songs.FirstOrDefault()?.Title,
            ArtistName = songs.FirstOrDefault()?.Artist,
            ExternalSongId = songs.Find(song => song.IsExternal)?.Id,
            UserSounds = sounds.UserSoundsOf(id),
            KPI = ReadCounters(id),
            LikedByCurrentUser = session.Value<bool>($"select exists (select 1 from likes where video = {id} and person = {caller.Id})"),
            IsFollowed = followsMe,
            IsFollower = iFollow,
            IsFriend = iFollow && followsMe,
            Links = video.Links,
            RedirectUrl = StreamOf(id),
            ThumbnailUrl = ClipOf(id),
            // The player wants a cookie for every stream; ours needs none.
            SignedCookies = new Dictionary<string, string> { ["stream"] = "open" },
            Version = video.VideoFile ?? SampleFileOf(id, isClip: false),
        };
    }

    /// <summary>
    /// Likes and the other counters are read from columns of the row, not from the saved record.
    /// Taking the first row without a check works because Describe has already got the video by the
    /// same id and would have thrown otherwise.
    /// </summary>
    private VideoKPI ReadCounters(long id) => session.Rows(
        $"select likes, views, comments, shares, remixes from videos where id = {id}",
        row => new VideoKPI
        {
            VideoId = id,
            Likes = row.GetInt64(0),
            Views = row.GetInt64(1),
            Comments = row.GetInt64(2),
            Shares = row.GetInt64(3),
            Remixes = row.GetInt64(4),
        })[0];

    /// <summary>
    /// A video may show the film of another one: with id 7 and FilmId 3 this looks for film 3, and
    /// without a FilmId for film 7. The result can be null, so the callers pass that on.
    /// </summary>
    private string? SampleFileOf(long id, bool isClip) => files.FindFilm(videos.Get(id).FilmId ?? id, isClip);

    /// <summary>
    /// Describes the template that a video was made with, under its creator's plain nickname.
    /// </summary>
    private VideoTemplateInfo Describe(SavedTemplate template)
    {
        var creator = people.Get(template.CreatorId);
        return new VideoTemplateInfo
        {
            Id = template.Id,
            Title = template.Title,
            CreatorGroupId = creator.Id,
            CreatorNickname = creator.Nickname,
            CreatorCharacterId = creator.MainCharacterId,
            CreatorCharacterFiles = profiles.PortraitOf(creator),
            GeneratedFromVideoId = template.OriginalVideoId,
        };
    }

    private static TaggedGroup Tag(Person person) => new() { GroupId = person.Id, GroupNickname = person.Nickname };

    /// <summary>The way to make a template also leads to the one that a video has.</summary>
    private static TemplateFromVideo DescribeTemplateChance(SavedVideo video)
    {
        // The first match wins, so the order matters. A video with a template passes even without
        // a level. One with a level, a RemixedFromLevelId and the level type of a message is
        // reported as a remix, because that case stands earlier.
        RestrictionReason? reason = video switch
        {
            { GeneratedTemplateId: not null } => null,
            { LevelId: null } => RestrictionReason.VideoWithoutLevel,
            { RemixedFromLevelId: not null } => RestrictionReason.VideoIsRemix,
            { LevelTypeId: ServerConstants.LevelType.VIDEO_MESSAGE } => RestrictionReason.VideoMessageLevelType,
            _ => null,
        };
        return new TemplateFromVideo { AllowFeature = reason is null, RestrictionReason = reason };
    }
}
