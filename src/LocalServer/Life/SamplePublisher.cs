using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Life;

/// <summary>Posts videos of the sample world's people; each shows a film of theirs again, with new words.</summary>
public class SamplePublisher(VideoStore videos, VideoLists lists, VideoAnnouncer announcer, WorldTables tables, SampleRandom chance,
    Session session, Caller caller, TimeProvider clock)
{
    private sealed record Sentences(List<string> Descriptions, List<string> Remixes);

    public void Post(long? remixOf)
    {
        if (remixOf is { } seen && (!lists.CanSee(seen) || !videos.Get(seen).AllowRemix)) return;

        var films = session.Values<long>($"select v.id from videos v join video_people p on p.video = v.id and p.person = {caller.Id} where v.id < 100 order by v.id");
        if (films.Count == 0) return;

        var film = videos.Get(chance.Pick(films));
        var texts = tables.One<Sentences>("people/sentences");
        var video = new SavedVideo
        {
            Id = session.NewId(),
            OwnerId = caller.Id,
            ShareKey = VideoStore.NewShareKey(),
            Description = chance.Pick(remixOf is null ? texts.Descriptions : texts.Remixes),
            CreatedAt = clock.GetUtcNow().UtcDateTime,
            LevelId = film.LevelId,
            LevelTypeId = film.LevelTypeId,
            RemixedFromId = remixOf,
            CharactersCount = film.CharactersCount,
            Duration = film.Duration,
            FilmId = film.FilmId ?? film.Id,
        };
        videos.Save(video);
        videos.TagFromDescription(video);
        foreach (var song in session.Values<long>($"select sound from video_sounds where video = {film.Id} and type = {SoundType.Song}")) videos.TagSound(video.Id, song, SoundType.Song);
        announcer.Show(video);
    }
}
