using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Life;

/// <summary>Posts videos of the sample world's people; each shows a film of theirs again, with new words.</summary>
public class SamplePublisher(VideoStore videos, VideoLists lists, VideoAnnouncer announcer, SampleUsers samples, WorldTables tables,
    SampleRandom random, Session session, Caller caller, TimeProvider clock)
{
    /// <summary>So many videos in a row have words of their own.</summary>
    private const int NO_REPEATS = 8;

    private static FormattableString IsFilm => $"v.id < {WorldSeed.FIRST_OWN_ID} and v.is_shown and v.access = 0";

    /// <summary>In a style battle everybody wears its theme, so only films that were made for it will do.</summary>
    private static FormattableString IsFilmFor(TaskRound? task) =>
        task is { Plan.IsBattle: true } ? $"{IsFilm} and v.task % {TaskBook.ROUND} = {task.Plan.Id}" : IsFilm;

    private sealed record Sentences(List<string> Descriptions, List<string> Remixes);

    /// <param name="task">What they are to have a film for.</param>
    public IEnumerable<long> FindPeopleWithFilms(TaskRound task) =>
        session.Values<long>($"select distinct v.owner from videos v where {IsFilmFor(task)} order by v.owner").Where(samples.Acts);

    /// <summary>Answers the new video's id; null when the caller has no film, or may not remix.</summary>
    public long? Post(long? remixOf, TaskRound? task = null)
    {
        if (remixOf is { } seen && (!lists.CanSee(seen) || !videos.Get(seen).AllowRemix)) return null;

        var films = session.Values<long>($"select v.id from videos v where {IsFilmFor(task)} and v.owner = {caller.Id} order by v.id");
        if (films.Count == 0) return null;

        var film = videos.Get(random.Pick(films));
        var texts = tables.One<Sentences>("people/sentences");
        var latest = session.Values<string>($"select data ->> '$.Description' from videos order by id desc limit {NO_REPEATS}");
        var video = new SavedVideo
        {
            Id = session.NewId(),
            OwnerId = caller.Id,
            ShareKey = VideoStore.NewShareKey(),
            Description = random.PickOther(remixOf is null ? texts.Descriptions : texts.Remixes, latest),
            CreatedAt = clock.GetUtcNow().UtcDateTime,
            LevelId = film.LevelId,
            LevelTypeId = film.LevelTypeId,
            RemixedFromId = remixOf,
            RemixedFromLevelId = remixOf is { } original ? videos.Get(original).LevelId : null,
            TaskId = task?.Id,
            CharactersCount = film.CharactersCount,
            Duration = film.Duration,
            FilmId = film.FilmId ?? film.Id,
        };
        videos.Save(video);
        videos.TagFromDescription(video);
        foreach (var song in session.Values<long>($"select sound from video_sounds where video = {film.Id} and type = {SoundType.Song}"))
            videos.TagSound(video.Id, song, SoundType.Song);
        if (task is null) announcer.Show(video);
        else videos.Show(video.Id);
        return video.Id;
    }
}
