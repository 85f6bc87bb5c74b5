using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>The songs of the sample world, with what the caller thinks of them.</summary>
public class Songs(WorldTables tables, Session session, Caller caller)
{
    private const string TABLE = "sound/songs";

    public SongInfo Get(long id) => Describe(tables.Get<SongInfo>(TABLE, id));

    public List<SongInfo> List(SongFilter filter)
    {
        var name = filter.Name ?? "";
        return
        [
            .. tables.All<SongInfo>(TABLE)
                .Where(song => song.Name.Contains(name, StringComparison.OrdinalIgnoreCase) || song.Artist.Name.Contains(name, StringComparison.OrdinalIgnoreCase))
                .Where(song => filter.GenreId is null || song.GenreId == filter.GenreId)
                .Where(song => filter.Ids is not { Count: > 0 } ids || ids.Contains(song.Id))
                .Where(song => filter.EmotionId is null || tables.Get<EmotionSong>("sound/emotions", filter.EmotionId.Value).SongId == song.Id)
                .Skip(filter.Skip).Take(Page.Limit(filter.Take)).Select(Describe),
        ];
    }

    private SongInfo Describe(SongInfo song) => new()
    {
        Id = song.Id,
        Name = song.Name,
        GenreId = song.GenreId,
        Duration = song.Duration,
        Artist = song.Artist,
        Album = song.Album,
        IsNew = song.IsNew,
        Files = song.Files,
        UsageCount = session.Value<int>($"select count(*) from video_sounds where type = {SoundType.Song} and sound = {song.Id}"),
        IsFavorite = session.Value<bool>(
            $"select exists (select 1 from favourite_sounds where person = {caller.Id} and type = {SoundType.Song} and sound = {song.Id})"),
    };

    private sealed class EmotionSong : Ravura.Models.Common.IEntity
    {
        public long Id { get; set; }
        public long SongId { get; set; }
    }
}

public record SongFilter(int Take, int Skip, string? Name, long? GenreId, List<long>? Ids, bool CommercialOnly, long? EmotionId);
