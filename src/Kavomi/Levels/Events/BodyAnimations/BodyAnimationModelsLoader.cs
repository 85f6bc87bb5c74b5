/*
 * Keeps body animation records by id and asks the server for those that are missing. Remember adds
 * records that were obtained elsewhere, and a newer record replaces the one with the same id.
 */
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Fetches the records of body animations, each only once.</summary>
internal sealed class BodyAnimationModelsLoader(IClientServerRavura ravura)
{
    private readonly Dictionary<long, BodyAnimationInfo> _cache = [];

    public void Remember(IEnumerable<BodyAnimationInfo> animations)
    {
        foreach (var animation in animations) _cache[animation.Id] = animation;
    }

    public async Task<BodyAnimationInfo[]> Load(long[] ids, CancellationToken token = default)
    {
        if (ids.Where(id => !_cache.ContainsKey(id)).ToArray() is { Length: > 0 } missing)
        {
            var result = await ravura.GetBodyAnimationByIdsAsync(missing, token);
            token.ThrowIfCancellationRequested();
            if (!result.IsSuccess) throw new InvalidOperationException("Failed to load animations");

            foreach (var animation in result.Models) _cache[animation.Id] = animation;
        }

        // Follows the ids as given, duplicates included, so a caller with a single id can take the
        // first element.
        return [.. ids.Select(id => _cache[id])];
    }
}
