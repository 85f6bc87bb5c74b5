using LocalServer.Characters;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>The videos of the sample world and the comments below them.</summary>
public class SampleVideos(WorldTables tables, WorldClock clock, VideoStore videos, CharacterStore characters, Session session) : ISamples
{
    public void Add()
    {
        foreach (var video in tables.All<Sample>("people/videos")) Add(video);
        foreach (var comment in tables.All<SampleComment>("people/comments")) Add(comment);
    }

    private void Add(Sample sample)
    {
        if (session.Value<bool>($"select exists (select 1 from videos where id = {sample.Id})")) return;

        var video = new SavedVideo
        {
            Id = sample.Id,
            OwnerId = sample.OwnerId,
            ShareKey = VideoStore.NewShareKey(),
            Description = sample.Description,
            Access = sample.Access,
            CreatedAt = clock.Read(sample.Created),
            LevelId = sample.FromGallery ? null : sample.LevelId ?? 1,
            LevelTypeId = sample.FromGallery ? null : 1,
            TaskId = sample.TaskId,
            TemplateId = sample.TemplateId,
            RemixedFromId = sample.RemixedFromId,
            CharactersCount = sample.CharacterIds.Count,
            Duration = 8,
            AllowComment = !sample.NoComments,
            Links = sample.Links,
            FilmId = sample.FilmId,
        };
        videos.Save(video);
        videos.Show(video.Id);
        videos.TagFromDescription(video);
        session.Run($"update videos set likes = {sample.Likes}, views = {sample.Views}, shares = {sample.Shares} where id = {video.Id}");
        if (sample.RemixedFromId is { } source) session.Run($"update videos set remixes = remixes + 1 where id = {source}");
        foreach (var id in sample.CharacterIds) videos.TagPerson(video.Id, characters.Get(id).OwnerId, hasCharacter: true);
        foreach (var id in sample.TaggedIds) videos.TagPerson(video.Id, id, hasCharacter: false);
        foreach (var id in sample.SongIds) videos.TagSound(video.Id, id, SoundType.Song);
        foreach (var id in sample.UserSoundIds) videos.TagSound(video.Id, id, SoundType.UserSound);
        foreach (var id in sample.LicensedTrackIds) videos.TagSound(video.Id, id, SoundType.ExternalSong);
    }

    private void Add(SampleComment comment)
    {
        if (session.Value<bool>($"select exists (select 1 from comments where id = {comment.Id})")) return;

        var parent = comment.ReplyToId is { } id
            ? session.Rows($"select key, coalesce(root, id) from comments where id = {id}", row => (Key: row.GetString(0), Root: (long?)row.GetInt64(1)))[0]
            : default;
        var key = parent.Key is null ? comment.Id.ToString() : $"{parent.Key}.{comment.Id}";
        session.Run(
            $"""
            insert into comments (id, video, author, text, key, root, reply_to, at, likes)
            values ({comment.Id}, {comment.VideoId}, {comment.AuthorId}, {comment.Text}, {key}, {parent.Root}, {comment.ReplyToId},
                    {clock.Read(comment.Created)}, {comment.Likes})
            """);
        session.Run($"update videos set comments = comments + 1 where id = {comment.VideoId}");
    }

    private sealed record Sample(
        long Id, long OwnerId, string Description, string Created, VideoAccess Access, long? LevelId, long? TaskId, long? TemplateId,
        long? RemixedFromId, long? FilmId,
        bool FromGallery, bool NoComments, int Views, int Likes, int Shares)
    {
        public List<long> CharacterIds { get; init; } = [];
        public List<long> TaggedIds { get; init; } = [];
        public List<long> SongIds { get; init; } = [];
        public List<long> UserSoundIds { get; init; } = [];
        public List<long> LicensedTrackIds { get; init; } = [];
        public Dictionary<string, string> Links { get; init; } = [];
    }

    private sealed record SampleComment(long Id, long VideoId, long AuthorId, string Text, string Created, int Likes, long? ReplyToId);
}
