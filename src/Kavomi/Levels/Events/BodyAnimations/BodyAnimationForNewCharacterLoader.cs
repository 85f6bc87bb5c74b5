using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>A new character does what the target character does, or else what suits the spawn position that it will get.</summary>
internal sealed class BodyAnimationForNewCharacterLoader(BodyAnimationForSpawnPositionLoader animationLoader)
{
    public async Task<BodyAnimationInfo?> StartFetchingBodyAnimationForNewSpawnedCharacter(Event targetEvent)
    {
        if (targetEvent.GetTargetCharacterController()?.GetBodyAnimation() is { } animation) return animation;

        var next = targetEvent.GetSpawnPositionGroup().ElementAtOrDefault(targetEvent.GetUniqueCharactersCount())
            ?? targetEvent.CurrentCharacterSpawnPosition();
        return next.DefaultBodyAnimationId is { } id ? (await animationLoader.LoadAnimations([id]))[0] : null;
    }
}
