/*
 * Brings the stored sample world in line with its tables, and can run again over what an earlier
 * run and the users left behind. Videos are written first, then comments, and rows with sample ids
 * that the tables no longer have are hidden or marked as deleted. Votes and counters come last, as
 * they are worked out from the rows written before. What users have done since, such as likes,
 * deletions and changed access, is kept.
 */
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Identity;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Videos;

/// <summary>The videos of the sample world and the comments below them.</summary>
public class SampleVideos(WorldTables tables, WorldClock clock, VideoStore videos, LevelStore levels, CharacterStore characters,
    PeopleStore people, AccountStore accounts, Session session) : ISamples
{
    private const long FIRST_RATER = 4;
    private const long MOST_SAMPLES = 1000;

    public void Add()
    {
        var samples = tables.All<SampleVideo>(SampleVideo.TABLE);
        // A deleted person's video is not written, but its id stays in samples, so the next step
        // doesn't hide it either.
        foreach (var video in samples.Where(video => !people.Get(video.OwnerId).IsDeleted)) Add(video);
        foreach (var gone in IdsBeyond($"videos", samples.Select(video => video.Id))) videos.Hide(gone);

        var comments = tables.All<SampleComment>(SampleComment.TABLE);
        // The table must list a comment before its replies, because a reply reads key and root
        // from the stored row of its parent and fails without it.
        foreach (var comment in comments) Add(comment);
        foreach (var gone in IdsBeyond($"comments", comments.Select(comment => comment.Id)))
            session.Run($"update comments set is_deleted = true where id = {gone}");
        VoteInBattles();
        session.Run(
            $"""
            update videos set comments = (select count(*) from comments where video = videos.id and not is_deleted),
                remixes = (select count(*) from videos r where r.remixed_from = videos.id and r.is_shown)
            where id < {WorldSeed.FIRST_OWN_ID}
            """);
    }

    /// <summary>Each two entries of a style battle have met once, and the one with more likes has won.</summary>
    private void VoteInBattles()
    {
        var battles = tables.All<TaskPlan>(TaskBook.TABLE).Where(task => task.IsBattle).Select(task => task.Id).ToArray();
        // Joining on b.id > a.id gives each pair once. The id is made of both: entries 12 and 34
        // get -(12 * 1000 + 34) = -12034, which is unambiguous as long as ids stay below
        // MOST_SAMPLES. With equal likes the second entry wins. A vote that is already there
        // stays, even if the likes have changed since.
        session.Run(
            $"""
            insert or ignore into battles (id, task, person, first, second, voted)
            select -(a.id * {MOST_SAMPLES} + b.id), a.task, {PeopleLists.OFFICIAL}, a.id, b.id, iif(a.likes > b.likes, a.id, b.id)
            from videos a join videos b on b.task = a.task and b.id > a.id and b.id < {MOST_SAMPLES}
            where a.task in (select value from json_each({battles}))
            """);
    }

    /// <summary>What a former sample world had, and this one has not.</summary>
    private List<long> IdsBeyond(FormattableString table, IEnumerable<long> ids) =>
        [.. session.Values<long>($"select id from {table} where id < {WorldSeed.FIRST_OWN_ID} and not is_deleted").Except(ids)];

    private void Add(SampleVideo sample)
    {
        var former = videos.Find(sample.Id);
        // True once the stored video belongs to somebody with an account. Its access and its
        // tagged people are then theirs, and the table no longer overrides them.
        var isInUsersHands = former is not null && accounts.Exists(former.OwnerId);
        if (former is not null && !videos.IsKept(sample.Id)) return;

        var level = levels.Get(sample.LevelId);
        var events = level.Event;
        var cast = events.SelectMany(e => e.CharacterController).Select(actor => actor.CharacterId).Distinct().ToArray();
        // The former row hands on its share key, so links already sent still lead here, and its
        // generated template. The level of a remix's original is read from the stored video, so
        // the original must come earlier in the table; otherwise it stays null on a first run.
        var video = new SavedVideo
        {
            Id = sample.Id,
            OwnerId = sample.OwnerId,
            ShareKey = former?.ShareKey ?? VideoStore.NewShareKey(),
            Description = sample.Description,
            Access = isInUsersHands ? former!.Access : sample.Access,
            GeneratedTemplateId = former?.GeneratedTemplateId,
            CreatedAt = clock.Read(sample.Created),
            LevelId = sample.FromGallery ? null : sample.LevelId,
            LevelTypeId = sample.FromGallery ? null : level.LevelTypeId,
            IsMessage = sample.IsMessage,
            TaskId = sample.TaskId,
            TemplateId = sample.TemplateId,
            RemixedFromId = sample.RemixedFromId,
            RemixedFromLevelId = sample.RemixedFromId is { } original ? videos.Find(original)?.LevelId : null,
            CharactersCount = sample.FromGallery ? 0 : cast.Length,
            Duration = events.Sum(e => e.Length) / 1000,
            AllowComment = !sample.NoComments,
            Links = sample.Links,
        };
        videos.Save(video);
        videos.Show(video.Id);
        videos.TagFromDescription(video);
        // Likes and views are set anew from the table's number plus the users' rows, so running
        // again doesn't add up: 120 in the table and 3 rows give 123 each time. Shares have no
        // rows by video to count, so the higher number stands: 40 stored and 25 in the table
        // remain 40.
        session.Run(
            $"""
            update videos set likes = {sample.Likes} + (select count(*) from likes where video = id),
                views = {sample.Views} + (select count(*) from views where video = id), shares = max(shares, {sample.Shares})
            where id = {video.Id}
            """);
        if (!isInUsersHands) TagPeople(sample, sample.FromGallery ? [] : cast);
        TagSounds(sample, [.. events.Select(e => e.MusicController).OfType<MusicControllerFullInfo>()]);
        // Raters get negative ids counted down from FIRST_RATER: the first rating is by -4, the
        // second by -5. A rating already stored is kept.
        foreach (var (index, stars) in sample.Ratings.Index())
            session.Run($"insert or ignore into ratings values ({-(FIRST_RATER + index)}, {video.Id}, {stars})");
    }

    private void TagPeople(SampleVideo sample, long[] cast)
    {
        session.Run($"delete from video_people where video = {sample.Id}");
        foreach (var character in cast.Select(id => characters.Find(id)).OfType<SavedCharacter>())
            videos.TagPerson(sample.Id, character.OwnerId, hasCharacter: true);
        foreach (var id in sample.TaggedIds) videos.TagPerson(sample.Id, id, hasCharacter: false);
    }

    private void TagSounds(SampleVideo sample, MusicControllerFullInfo[] music)
    {
        session.Run($"delete from video_sounds where video = {sample.Id}");
        Tag(SoundType.Song, music.Select(each => each.SongId));
        Tag(SoundType.UserSound, music.Select(each => each.UserSound?.Id));
        Tag(SoundType.ExternalSong, music.Select(each => each.ExternalTrackId));

        void Tag(SoundType type, IEnumerable<long?> ids)
        {
            // OfType drops the nulls of music that has no sound of this type, and a sound used in
            // several events is tagged once.
            foreach (var id in ids.OfType<long>().Distinct()) videos.TagSound(sample.Id, id, type);
        }
    }

    private void Add(SampleComment comment)
    {
        // Root is the topmost comment of a thread. A reply to comment 7 gets root 7; if that reply
        // is 9, an answer 12 to it gets root 7 too, and the key 7.9.12.
        var parent = comment.ReplyToId is { } id
            ? session.Rows($"select key, coalesce(root, id) from comments where id = {id}", row => (Key: row.GetString(0), Root: (long?)row.GetInt64(1)))[0]
            : default;
        var key = parent.Key is null ? comment.Id.ToString() : $"{parent.Key}.{comment.Id}";
        // Likes are missing from the update on purpose of the count: a comment that is already
        // there keeps those it has. A deleted one isn't touched, so it doesn't come back.
        session.Run(
            $"""
            insert into comments (id, video, author, text, key, root, reply_to, at, likes)
            values ({comment.Id}, {comment.VideoId}, {comment.AuthorId}, {comment.Text}, {key}, {parent.Root}, {comment.ReplyToId},
                    {clock.Read(comment.Created)}, {comment.Likes})
            on conflict (id) do update set (video, author, text, key, root, reply_to, at) =
                (excluded.video, excluded.author, excluded.text, excluded.key, excluded.root, excluded.reply_to, excluded.at)
            where not is_deleted
            """);
    }
}
