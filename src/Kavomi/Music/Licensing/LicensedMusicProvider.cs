/*
 * Downloads clips by track id and holds chosen ones in memory. A request looks at the held clips,
 * then at a running download of the same track, and only then starts its own. A clip is held if
 * its id is registered when the download succeeds, or if a caller hands it over; removal destroys
 * it. The collections have no locks, so calls must not overlap on several threads.
 */
using Navigation.Args;
using Navigation.Core;

namespace Modules.Sound;

/// <summary>The clip of a licensed track, or why there is none.</summary>
/// <param name="IsLineDown">The clip may come at another try.</param>
public readonly record struct AudioClipResponse(
    AudioClip? AudioClip, string? ErrorMessage = null, bool RequestCancelled = false, bool IsLineDown = false);

/// <summary>Downloads the clips of licensed tracks, which may not lie on disk, and holds those of the level being edited.</summary>
public interface ILicensedMusicProvider
{
    IReadOnlyCollection<long> KeptInMemoryClipIds { get; }

    /// <summary>From now on the held clips go whenever the user leaves the creation pages.</summary>
    void Initialize();

    /// <summary>Callers share a running download. When the one who began it cancels, the others begin anew.</summary>
    Task<AudioClipResponse> GetExternalTrackClip(long trackId, CancellationToken cancellationToken = default);

    void KeepClipInMemoryCache(long trackId, AudioClip clip);

    void KeepInCacheWhenLoaded(long trackId);

    void DontKeepAfterLoading(long trackId);

    void ClearAutoKeepInCacheRegister();

    bool IsKeptByCache(long trackId);

    /// <summary>
    /// Destroys the clip as well, so nothing may still be using it.
    /// </summary>
    void RemoveFromInMemoryCache(long trackId);

    void ClearInMemoryCache();
}

public sealed class LicensedMusicProvider(IExternalMusicRavura ravura, PageManager pageManager) : ILicensedMusicProvider
{
    private static readonly PageId[] CLEAR_CACHE_ON_PAGES =
        [PageId.Feed, PageId.GamifiedFeed, PageId.UserProfile, PageId.CreatePost, PageId.HomePage, PageId.DraftsPage];

    private readonly Dictionary<long, AudioClip> _cachedSongs = [];
    /// <summary>
    /// An id stays here after a failed download, so a later successful try is still held.
    /// </summary>
    private readonly HashSet<long> _songsIdToPutInCacheWhenLoaded = [];
    private readonly Dictionary<long, Task<AudioClipResponse>> _currentlyLoading = [];
    private bool _initialized;

    /// <summary>
    /// A copy of the keys: ClearInMemoryCache removes entries while it walks through this list,
    /// which a live view would not allow.
    /// </summary>
    public IReadOnlyCollection<long> KeptInMemoryClipIds => [.. _cachedSongs.Keys];

    public void Initialize()
    {
        // A second call would otherwise attach the page handler twice.
        if (_initialized) return;

        _initialized = true;
        pageManager.PageDisplayed += page =>
        {
            if (CLEAR_CACHE_ON_PAGES.Contains(page.PageId)) ClearInMemoryCache();
        };
    }

    public async Task<AudioClipResponse> GetExternalTrackClip(long trackId, CancellationToken cancellationToken = default)
    {
        if (_cachedSongs.TryGetValue(trackId, out var held) && held != null) return new AudioClipResponse(held);

        if (_currentlyLoading.TryGetValue(trackId, out var running) && !running.IsCompleted)
        {
            var shared = await running;
            // Say A starts the download, B joins and A cancels: B receives RequestCancelled though
            // its own token is live, so it asks again and starts a download, or joins one begun
            // meanwhile.
            var isGivenUpByOther = shared.RequestCancelled && !cancellationToken.IsCancellationRequested;
            return isGivenUpByOther ? await GetExternalTrackClip(trackId, cancellationToken) : shared;
        }

        // Entered before this method first waits, so that the next caller finds the download and
        // shares it.
        var download = _currentlyLoading[trackId] = Download(trackId, cancellationToken);
        try
        {
            return await download;
        }
        finally
        {
            // Runs after failures too. A newer download may stand under the id by now; removing
            // that one would keep later callers from sharing it.
            if (_currentlyLoading.GetValueOrDefault(trackId) == download) _currentlyLoading.Remove(trackId);
        }
    }

    public void KeepClipInMemoryCache(long trackId, AudioClip clip)
    {
        ArgumentNullException.ThrowIfNull(clip);
        _cachedSongs[trackId] = clip;
        // The registration has served its purpose; left in place, it would have a later download
        // held again after the clip's removal.
        _songsIdToPutInCacheWhenLoaded.Remove(trackId);
    }

    public void KeepInCacheWhenLoaded(long trackId)
    {
        if (!IsKeptByCache(trackId)) _songsIdToPutInCacheWhenLoaded.Add(trackId);
    }

    public void DontKeepAfterLoading(long trackId) => _songsIdToPutInCacheWhenLoaded.Remove(trackId);

    public void ClearAutoKeepInCacheRegister() => _songsIdToPutInCacheWhenLoaded.Clear();

    public bool IsKeptByCache(long trackId) => _cachedSongs.GetValueOrDefault(trackId) != null;

    public void RemoveFromInMemoryCache(long trackId)
    {
        if (_cachedSongs.Remove(trackId, out var clip)) clip.Destroy();
    }

    public void ClearInMemoryCache()
    {
        foreach (var trackId in KeptInMemoryClipIds) RemoveFromInMemoryCache(trackId);
        // Also makes downloads still running end without being held, unless their ids are
        // registered again.
        ClearAutoKeepInCacheRegister();
    }

    private async Task<AudioClipResponse> Download(long trackId, CancellationToken cancellationToken)
    {
        var result = await ravura.DownloadExternalTrackClip(trackId, cancellationToken);
        // The register is read after the download, so KeepInCacheWhenLoaded and
        // DontKeepAfterLoading still count while it runs.
        if (result.IsSuccess && _songsIdToPutInCacheWhenLoaded.Contains(trackId)) KeepClipInMemoryCache(trackId, result.Model!);
        return new AudioClipResponse(result.Model, result.ErrorMessage, result.IsRequestCanceled, IsLineDown: result.IsLost);
    }
}
