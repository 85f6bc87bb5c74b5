using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Gives all characters the animation of their spawn position, or that of the default template where it names none.</summary>
internal sealed class DefaultBodyAnimationForSpawnPositionLoader(
    IRavura ravura, BodyAnimationChanger bodyAnimationChanger, IMetadataProvider metadata, ITemplateProvider templateProvider)
{
    public async Task ApplyDefaultBodyAnimationForAllCharacters(Event ev)
    {
        var animation = ev.CurrentCharacterSpawnPosition().DefaultBodyAnimationId is { } id ? await Fetch(id) : await TakeFromTemplate();
        await bodyAnimationChanger.Run(ev, [new BodyAnimLoadArgs(animation, [.. ev.CharacterController])]);
    }

    private static InvalidOperationException Failure(string? reason) => new($"Failed to load default body animation. Reason: {reason}");

    private async Task<BodyAnimationInfo> Fetch(long id)
    {
        var result = await ravura.GetBodyAnimationAsync(id);
        return result.IsSuccess ? result.Model : throw Failure(result.ErrorMessage);
    }

    private async Task<BodyAnimationInfo> TakeFromTemplate()
    {
        var template = await templateProvider.GetTemplateEvent(metadata.DefaultTemplateId);
        return template?.GetTargetCharacterController()?.GetBodyAnimation() ?? throw Failure("the default template is missing");
    }
}
