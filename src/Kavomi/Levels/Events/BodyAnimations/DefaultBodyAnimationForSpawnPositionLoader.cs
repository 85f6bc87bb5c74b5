using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Finds the animation of an event's spawn position, or that of the default template where it names none.</summary>
internal sealed class DefaultBodyAnimationForSpawnPositionLoader(
    BodyAnimationModelsLoader modelsLoader, IMetadataProvider metadata, ITemplateProvider templateProvider)
{
    public async Task<BodyAnimationInfo> Fetch(Event ev, CancellationToken token)
    {
        if (ev.CurrentCharacterSpawnPosition().DefaultBodyAnimationId is { } id) return (await modelsLoader.Load([id], token))[0];

        var template = await templateProvider.GetTemplateEvent(metadata.DefaultTemplateId);
        return template?.GetTargetCharacterController()?.GetBodyAnimation()
            ?? throw new InvalidOperationException("Failed to load default body animation. Reason: the default template is missing");
    }
}
