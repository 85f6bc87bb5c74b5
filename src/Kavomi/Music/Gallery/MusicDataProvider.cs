/*
 * Gathers the gallery's data from two sources. Genres, songs and playlists are read through from
 * the data fetcher at each access, while promoted and commercial songs are fetched by Initialize
 * and kept. Initialize also fills the favourites cache, and its requests run side by side under
 * one token that Dispose cancels. Callers that need the complete lists wait for Fetching.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using Ravura.Services._7Digital.Models.PlaylistModels;
using Ravura.Services.Advertising;

namespace UIManaging.Pages.MusicSelection;

/// <summary>What the gallery shows: the catalogue of the start, and two lists that are fetched once for each editor.</summary>
public sealed class MusicDataProvider(IRavura ravura, IDataFetcher dataFetcher, SoundsFavoriteStatusCache favoriteStatusCache)
    : IStartable, IDisposable
{
    private const int PROMOTED_SONGS_TAKE = 10;
    /// <summary>
    /// One request is made and no further page, so commercial genre lists draw on at most this many
    /// songs.
    /// </summary>
    private const int COMMERCIAL_SONGS_TAKE = 500;

    private readonly CancellationTokenSource _tokenSource = new();

    /// <summary>Ends when all lists have come or failed.</summary>
    public Task Fetching { get; private set; } = Task.CompletedTask;

    /// <summary>
    /// Empty until the start pack is there.
    /// </summary>
    public IReadOnlyCollection<Genre> Genres => dataFetcher.MetadataStartPack?.Genres ?? [];

    public IReadOnlyCollection<SongInfo> Songs => dataFetcher.AllSongs;

    /// <summary>Only those that have a track.</summary>
    public PlaylistInfo[] Playlists => [.. dataFetcher.AllPlaylists.Where(playlist => playlist?.Tracks is { Length: > 0 })];

    public IReadOnlyCollection<PromotedSong> PromotedSongs { get; private set; } = [];

    public IReadOnlyCollection<SongInfo> CommercialSongs { get; private set; } = [];

    public void Initialize()
    {
        // Without a login Fetching stays a completed task and the fetched lists stay empty, so
        // waiting for it does not hang.
        if (!ravura.IsLoggedIn) return;

        var token = _tokenSource.Token;
        // Starts all the requests before waiting for any. The catalogue's songs are asked for
        // again just when there are none.
        Fetching = Task.WhenAll(
            favoriteStatusCache.InitializeAsync(token),
            FetchPromotedSongsAsync(token),
            FetchCommercialSongsAsync(token),
            Songs.Count == 0 ? dataFetcher.FetchSongsAsync() : Task.CompletedTask); // it has failed at the login
    }

    public void Dispose() => _tokenSource.CancelAndDispose();

    private async Task FetchPromotedSongsAsync(CancellationToken token)
    {
        var result = await Persistently.Ask(
            () => ravura.GetPromotedSongs(PROMOTED_SONGS_TAKE, 0, token), () => !token.IsCancellationRequested);
        if (result.IsError) Log.Error("No promoted songs available. [Reason]: " + result.ErrorMessage);
        // After a failure the list remains the empty one, never null.
        if (result.IsSuccess) PromotedSongs = result.Models ?? [];
    }

    private async Task FetchCommercialSongsAsync(CancellationToken token)
    {
        var result = await Persistently.Ask(
            () => ravura.GetSongsAsync(COMMERCIAL_SONGS_TAKE, 0, commercialOnly: true, token: token), () => !token.IsCancellationRequested);
        if (result.IsError) Log.Error($"[{nameof(MusicDataProvider)}] Failed to get commercial songs # {result.ErrorMessage}");
        if (!result.IsSuccess) return;

        CommercialSongs = result.Models ?? [];
        // The cache leaves songs out when it loads the favourites, so the flags of these have to
        // be handed over here. A state the cache already has is kept.
        foreach (var song in CommercialSongs) favoriteStatusCache.AddToCacheIfNeeded(song);
    }
}
