/*
 * Keeps one sprite per movement type for the pictures at spawn points. FetchMovementTypeThumbnails
 * downloads what the storage cache lacks, and GetThumbnail later turns a cached file into a sprite
 * without waiting. The dictionary makes repeated requests return the same sprite, which this class
 * owns until Cleanup destroys it.
 */
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The small pictures that tell how one can move at a spawn point: walk, sit, swim.</summary>
public interface IMovementTypeThumbnailsProvider
{
    void FetchMovementTypeThumbnails();

    /// <summary>Null while the picture is not on the disk.</summary>
    Sprite? GetThumbnail(long movementTypeId);

    void Cleanup();
}

public sealed class MovementTypeThumbnailsProvider(IStorageRavura ravura, IDataFetcher dataFetcher) : IMovementTypeThumbnailsProvider
{
    private const Resolution RESOLUTION = Resolution._128x128;

    private readonly Dictionary<long, Sprite> _loadedTextures = [];

    private IEnumerable<MovementType> MovementTypes => dataFetcher.MetadataStartPack?.MovementTypes ?? [];

    public async void FetchMovementTypeThumbnails()
    {
        // The copy keeps the loop valid if the list of types changes during one of the awaits.
        foreach (var movementType in MovementTypes.ToArray())
        {
            if (movementType.Files is not [var file, ..] || ravura.HasCached(movementType, file)) continue;

            await ravura.FetchThumbnailAsync(movementType, RESOLUTION);
        }
    }

    public Sprite? GetThumbnail(long movementTypeId)
    {
        if (_loadedTextures.TryGetValue(movementTypeId, out var known)) return known;

        var movementType = MovementTypes.FirstOrDefault(type => type.Id == movementTypeId);
        if (movementType?.Files?.Find(file => file.Resolution == RESOLUTION) is not { } file) return null;
        if (!ravura.HasCached(movementType, file)) return null;

        var thumbnail = ravura.GetThumbnailFromCacheImmediate(movementType, RESOLUTION);
        // Only a successful load is remembered, so after a failure the next call tries the cache
        // again.
        return thumbnail.IsSuccess ? _loadedTextures[movementTypeId] = new Sprite(thumbnail.Model) : null;
    }

    public void Cleanup()
    {
        foreach (var sprite in _loadedTextures.Values)
        {
            sprite.Texture.Destroy();
            sprite.Destroy();
        }

        // Without this, GetThumbnail would go on handing out the sprites that were just destroyed.
        _loadedTextures.Clear();
    }
}
