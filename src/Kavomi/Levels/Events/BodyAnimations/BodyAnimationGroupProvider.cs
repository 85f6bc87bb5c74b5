/*
 * Fetches the animations of a group from the server, sorts them by their index in the group and
 * keeps them by group id. A failed request is not kept, so the next call asks again. Callers get
 * the cached array itself, so they must not change it.
 */
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

public interface IAnimationGroupProvider
{
    /// <summary>The animations that several characters play together, in their order; null when they could not be fetched.</summary>
    Task<BodyAnimationInfo[]?> GetAnimationGroup(long bodyAnimGroupId, CancellationToken token = default);
}

internal sealed class BodyAnimationGroupProvider(IClientServerRavura ravura) : IAnimationGroupProvider
{
    private readonly Dictionary<long, BodyAnimationInfo[]> _animationGroupsCache = [];

    public async Task<BodyAnimationInfo[]?> GetAnimationGroup(long bodyAnimGroupId, CancellationToken token = default)
    {
        if (_animationGroupsCache.TryGetValue(bodyAnimGroupId, out var known)) return known;

        var result = await ravura.GetBodyAnimationGroupAsync(bodyAnimGroupId, token);
        if (result.IsError) Log.Error($"Failed to fetch body animation group {bodyAnimGroupId}. Reason: {result.ErrorMessage}");
        // A result that is neither an error nor a success gives null without a log entry.
        if (!result.IsSuccess) return null;

        return _animationGroupsCache[bodyAnimGroupId] = [.. result.Models.OrderBy(animation => animation.OrderIndexInGroup)];
    }
}
