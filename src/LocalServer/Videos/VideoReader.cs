using LocalServer.Economy;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.VideoServer.Models;
using SongInfo = Ravura.Models.VideoServer.SongInfo;

namespace LocalServer.Videos;

/// <summary>Shows videos to the caller.</summary>
public class VideoReader(
    VideoStore videos, VideoLists lists, PeopleStore people, Profiles profiles, Relations relations, ProgressBook progress, WorldTables tables,
    Addresses addresses, Session session, Caller caller)
{
    public List<Video> Read(IEnumerable<long> ids) => [.. ids.Select(Describe)];

    public Video Read(long id) => lists.CanSee(id) ? Describe(id) : throw Refusal.NotFound("This video");

    private Video Describe(long id)
    {
        var video = videos.Get(id);
        var owner = people.Get(video.OwnerId);
        var songs = ReadSongs(id);
        var tagged = session.Rows($"select person, has_character from video_people where video = {id}", row => (Id: row.GetInt64(0), IsCharacter: row.GetBoolean(1)));
        var iFollow = relations.Follows(caller.Id, owner.Id);
        var followsMe = relations.Follows(owner.Id, caller.Id);
        return new Video
        {
            Id = id,
            Key = id.ToString(),
            GroupId = owner.Id,
            Owner = Describe(owner),
            OriginalCreator = video.RemixedFromId is { } original ? Describe(people.Get(videos.Get(original).OwnerId)) : null,
            GroupCreatorScoreBadge = progress.BadgeOf(owner.Id),
            Description = video.Description,
            Access = video.Access,
            CreatedTime = video.CreatedAt,
            Duration = video.Duration,
            Size = video.Size,
            LevelId = video.LevelId,
            LevelTypeId = video.LevelTypeId,
            PublishTypeId = video.IsMessage ? 2 : 1,
            RemixedFromVideoId = video.RemixedFromId,
            RemixedFromLevelId = video.RemixedFromLevelId,
            IsRemixable = video.AllowRemix && video.LevelId is not null,
            AllowRemix = video.AllowRemix && video.LevelId is not null,
            AllowComment = video.AllowComment,
            CharactersCount = video.CharactersCount,
            TaskId = video.TaskId ?? 0,
            TemplateIds = video.TemplateId is { } template ? [template] : [],
            GeneratedTemplateId = video.GeneratedTemplateId,
            TemplateFromVideo = DescribeTemplateChance(video),
            Hashtags = videos.HashtagsOf(id),
            Mentions = [.. VideoStore.MentionedIn(video.Description).Select(people.Find).OfType<Person>().Select(Tag)],
            TaggedGroups = [.. tagged.Where(tag => tag.IsCharacter).Select(tag => Tag(people.Get(tag.Id)))],
            NonCharacterTaggedGroups = [.. tagged.Where(tag => !tag.IsCharacter).Select(tag => Tag(people.Get(tag.Id)))],
            Songs = songs,
            SongName = songs.FirstOrDefault()?.Title,
            ArtistName = songs.FirstOrDefault()?.Artist,
            UserSounds = [],
            KPI = ReadCounters(id),
            LikedByCurrentUser = session.Value<bool>($"select exists (select 1 from likes where video = {id} and person = {caller.Id})"),
            IsFollowed = iFollow,
            IsFollower = followsMe,
            IsFriend = iFollow && followsMe,
            Links = video.Links,
            RedirectUrl = addresses.MediaOf(video.VideoFile),
            ThumbnailUrl = addresses.MediaOf(video.ClipFile ?? video.VideoFile),
            // The player wants a cookie for every stream; ours needs none.
            SignedCookies = new Dictionary<string, string> { ["stream"] = "open" },
            Version = video.VideoFile,
        };
    }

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

    private List<SongInfo> ReadSongs(long id) =>
    [
        .. session.Values<long>($"select sound from video_sounds where video = {id} and type = {SoundType.Song}")
            .Select(song => tables.Get<SongFullInfo>(WorldTable.SONGS, song))
            .Select(song => new SongInfo { Id = song.Id, Title = song.Name, Artist = song.ArtistName }),
    ];

    private GroupInfo Describe(Person person) => new()
    {
        Id = person.Id,
        Nickname = person.Nickname,
        MainCharacterId = person.MainCharacterId,
        MainCharacterFiles = profiles.PortraitOf(person),
    };

    private static TaggedGroup Tag(Person person) => new() { GroupId = person.Id, GroupNickname = person.Nickname };

    private static TemplateFromVideo DescribeTemplateChance(SavedVideo video)
    {
        RestrictionReason? reason = video switch
        {
            { GeneratedTemplateId: not null } => RestrictionReason.VideoHasTemplate,
            { LevelId: null } => RestrictionReason.VideoWithoutLevel,
            { RemixedFromLevelId: not null } => RestrictionReason.VideoIsRemix,
            { LevelTypeId: 2 } => RestrictionReason.VideoMessageLevelType,
            _ => null,
        };
        return new TemplateFromVideo { AllowFeature = reason is null, RestrictionReason = reason };
    }
}
