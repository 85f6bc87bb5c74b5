/*
 * Reads songs from the world tables and adds how often each is used and whether the caller likes
 * it. Get, List and Find choose the songs in different ways, and all pass them through Describe,
 * which asks SoundUse for both values.
 */
using Extensions;
using LocalServer.Catalogue;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>The songs of the sample world, with what the caller thinks of them.</summary>
public class Songs(WorldTables tables, SoundUse use)
{
    public SongInfo Get(long id) => Describe(tables.Get<SongInfo>(WorldTable.SONGS, id));

    /// <summary>
    /// Filters come before paging, so Skip counts matching songs only. An emotion narrows the list
    /// to the one song that its plan names.
    /// </summary>
    public List<SongInfo> List(SongFilter filter) =>
    [
        .. tables.All<SongInfo>(WorldTable.SONGS)
            .Where(song => song.Name.HasPart(filter.Name) || song.Artist.Name.HasPart(filter.Name))
            .Where(song => filter.GenreId is null || song.GenreId == filter.GenreId)
            .Where(song => filter.Ids is not { Count: > 0 } ids || ids.Contains(song.Id))
            .Where(song => filter.EmotionId is null
                || tables.Get<EmotionPlan>(WorldTable.EMOTIONS, filter.EmotionId.Value).SongId == song.Id)
            .OrderByCloseness(filter.Name, song => song.Name)
            .Skip(filter.Skip).Take(Page.Limit(filter.Take)).Select(Describe),
    ];

    /// <summary>
    /// Keeps the order of the ids and leaves out those without a song.
    /// </summary>
    public List<SongInfo> Find(IEnumerable<long> ids) =>
        [.. ids.Select(id => tables.Find<SongInfo>(WorldTable.SONGS, id)).OfType<SongInfo>().Select(Describe)];

    /// <summary>
    /// Builds a new object, so that one caller's favourite mark is never written into the song that
    /// came from the tables.
    /// </summary>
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
        UsageCount = use.Count(SoundType.Song, song.Id),
        IsFavorite = use.IsFavourite(SoundType.Song, song.Id),
    };
}

/// <summary>
/// A null GenreId or EmotionId, and null or empty Ids, switch their filter off.
/// </summary>
public record SongFilter(int Take, int Skip, string? Name, long? GenreId, List<long>? Ids, bool CommercialOnly, long? EmotionId);
