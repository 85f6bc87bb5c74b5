using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Finds what a character does who comes into an event: what the one in focus does, or what its spawn position is for.</summary>
internal sealed class BodyAnimationForNewCharacterLoader(BodyAnimationModelsLoader modelsLoader)
{
    public async Task<BodyAnimationInfo?> Fetch(Event targetEvent, CancellationToken token)
    {
        if (targetEvent.GetTargetCharacterController()?.GetBodyAnimation() is { } animation) return animation;

        var next = targetEvent.GetSpawnPositionGroup().ElementAtOrDefault(targetEvent.GetUniqueCharactersCount())
            ?? targetEvent.CurrentCharacterSpawnPosition();
        return next.DefaultBodyAnimationId is { } id ? (await modelsLoader.Load([id], token))[0] : null;
    }
}
