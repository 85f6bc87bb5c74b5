using System.Diagnostics.CodeAnalysis;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Keeps the monitor of each character's present body.</summary>
internal sealed class AnimatorMonitorProvider
{
    private readonly Dictionary<long, AnimatorMonitor> _animatorMonitorMap = [];

    public AnimatorMonitor GetOrAddMonitor(ICharacterAsset character)
    {
        // Through its monitor, a body that is gone would keep its meshes.
        foreach (var (id, known) in _animatorMonitorMap)
        {
            if (known == null) _animatorMonitorMap.Remove(id);
        }

        var monitor = character.Animator!.SceneObject.GetOrAddComponent<AnimatorMonitor>();
        if (TryGetMonitorByCharacterId(character.Id, out var former) && former != monitor) former.StopMonitoring();
        return _animatorMonitorMap[character.Id] = monitor;
    }

    /// <summary>One that plays the animation now goes before one that played it once.</summary>
    public bool TryGetMonitor(long animationId, [NotNullWhen(true)] out AnimatorMonitor? monitor)
    {
        monitor = _animatorMonitorMap.Values.Where(each => each != null && each.AnimationId == animationId).MaxBy(each => each.IsTracking);
        return monitor is not null;
    }

    public bool TryGetMonitorByCharacterId(long characterId, [NotNullWhen(true)] out AnimatorMonitor? monitor) =>
        _animatorMonitorMap.TryGetValue(characterId, out monitor) && monitor != null;
}
