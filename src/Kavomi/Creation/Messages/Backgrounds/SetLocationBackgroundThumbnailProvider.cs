/*
 * Fetches thumbnails for background options and keeps up to 30 textures, dropping the least
 * recently used. A request first waits for a running load of the same key, then looks in the
 * cache, and only then loads. Server options have a ready thumbnail, while the user's own media is
 * fetched as a file. Textures are destroyed on eviction and in Cleanup, so users of a texture must
 * not destroy it themselves.
 */
using Engine.Device;
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Keeps the thumbnails of backgrounds that were used last. It owns the textures that it hands out.</summary>
public sealed class SetLocationBackgroundThumbnailProvider(IStorageRavura ravura)
{
    private const int CACHE_SIZE_LIMIT = 30;
    private const int OWN_THUMBNAIL_SIZE = 256;

    /// <summary>The one used longest ago comes first.</summary>
    private readonly OrderedDictionary<ThumbnailKey, Texture> _cache = [];
    private readonly Dictionary<ThumbnailKey, Task> _loading = [];

    public async Task<Texture?> GetThumbnailAsync(IBackgroundOption model, CancellationToken token = default)
    {
        var key = new ThumbnailKey(model.Id, OwnBackground.KindOf(model));
        // Checked again after each wait: if the earlier load failed or was cancelled, one waiter
        // starts its own and the others wait for that. This also keeps Add in Load from meeting a
        // key that is already there, which would throw.
        while (!token.IsCancellationRequested && _loading.TryGetValue(key, out var running))
            await running.WaitWithoutThrowing(token);
        if (token.IsCancellationRequested) return null;
        // Taking the entry out and adding it again moves it to the end, the place of the most
        // recently used.
        if (_cache.Remove(key, out var known))
        {
            _cache.Add(key, known);
            return known;
        }

        var loading = Load(model, key, token);
        // A load that ended at once has nobody to wait for it, so it is not entered.
        if (!loading.IsCompleted) _loading[key] = loading;
        try
        {
            return await loading;
        }
        finally
        {
            _loading.Remove(key);
        }
    }

    public void Cleanup()
    {
        foreach (var texture in _cache.Values) texture.Destroy();
        _cache.Clear();
    }

    private async Task<Texture?> Load(IBackgroundOption model, ThumbnailKey key, CancellationToken token)
    {
        if (await Fetch(model, token) is not { } texture) return null;

        _cache.Add(key, texture);
        while (_cache.Count > CACHE_SIZE_LIMIT)
        {
            // With 30 held, a 31st goes to the end and the entry at index 0 is destroyed, so a new
            // texture is not the one to go. It is destroyed before removal, while the cache still
            // leads to it.
            _cache.GetAt(0).Value.Destroy();
            _cache.RemoveAt(0);
        }

        return texture;
    }

    private async Task<Texture?> Fetch(IBackgroundOption model, CancellationToken token)
    {
        if (model is not OwnBackground own)
            return (await ravura.GetThumbnailAsync(model, Resolution._128x128, cacheFile: true, token)).Object as Texture;

        var file = await ravura.GetAssetAsync(own.Media, cacheFile: true, token);
        // A photo is its own thumbnail. A film yields no texture, so a still is made from its
        // file.
        if (file.Object is Texture picture) return picture;

        return file is { IsSuccess: true, FilePath: { } film } ? await MediaFile.GetThumbnailAsync(film, OWN_THUMBNAIL_SIZE) : null;
    }

    /// <summary>
    /// The id alone is not enough: a photo 5 and a film 5 are different entries.
    /// </summary>
    private readonly record struct ThumbnailKey(long BackgroundId, Type Kind);
}
