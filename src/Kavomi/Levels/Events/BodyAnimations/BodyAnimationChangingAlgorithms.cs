/*
 * Loads body animations and gives them to the characters of an event. Both algorithms end in
 * LoadAllAnimations of the base class, which loads all requests side by side and applies each on
 * arrival. The one for single characters passes its requests on as they are. The grouped one first
 * replaces them by the whole group, one animation per character, and moves the characters into
 * formation once all loads are over.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

internal abstract class BodyAnimationChangingAlgorithmBase(IAssetManager assetManager)
{
    public abstract Task Run(Event ev, IReadOnlyCollection<BodyAnimLoadArgs> requests, CancellationToken token);

    /// <summary>Each animation is given to its characters as soon as it arrives; those whose animation fails keep theirs.</summary>
    protected Task LoadAllAnimations(IEnumerable<BodyAnimLoadArgs> requests, CancellationToken token) =>
        Task.WhenAll(requests.Select(request => LoadAndApply(request, token)));

    private async Task LoadAndApply(BodyAnimLoadArgs request, CancellationToken token)
    {
        var (asset, error) = await assetManager.LoadAsync(request.BodyAnimation, new BodyAnimationLoadArgs { CancellationToken = token });
        if (error is not null) Log.Error($"Failed to load {request.BodyAnimation.Name} body animation. Reason: {error}");
        // Also ends here when there is neither an error nor an animation; the characters of this
        // request then keep what they have.
        if (asset is not IBodyAnimationAsset animation) return;

        foreach (var character in request.CharacterController)
        {
            character.SetBodyAnimation(animation.RepresentedModel);
            character.GetBodyAnimationController()!.ActivationCue = 0;
        }
    }
}

internal sealed class SingleCharacterBodyAnimationChangingAlgorithm(IAssetManager assetManager)
    : BodyAnimationChangingAlgorithmBase(assetManager)
{
    public override Task Run(Event ev, IReadOnlyCollection<BodyAnimLoadArgs> requests, CancellationToken token) =>
        LoadAllAnimations(requests, token);
}

/// <summary>Deals the animations of a group out to the characters in their order, and gathers them in the default formation.</summary>
internal sealed class GroupedBodyAnimationChangingAlgorithm(
    IAssetManager assetManager, ISpawnFormationProvider formationProvider, CharacterSpawnFormationChanger formationChanger,
    IAnimationGroupProvider animationGroupProvider) : BodyAnimationChangingAlgorithmBase(assetManager)
{
    public override async Task Run(Event ev, IReadOnlyCollection<BodyAnimLoadArgs> requests, CancellationToken token)
    {
        await LoadAllAnimations(await GetAnimationsToLoad(ev, requests), token);
        // Animations that arrived before the cancellation stay with their characters; the
        // formation and the spawn positions are left alone.
        if (token.IsCancellationRequested) return;

        formationChanger.Run(formationProvider.GetDefaultSpawnFormationId(ev), ev);
        // All characters take the event's own spawn position, so that the formation places them
        // around one spot.
        foreach (var controller in ev.CharacterController) controller.CharacterSpawnPositionId = ev.CharacterSpawnPositionId;
    }

    private async Task<IEnumerable<BodyAnimLoadArgs>> GetAnimationsToLoad(Event ev, IReadOnlyCollection<BodyAnimLoadArgs> requests)
    {
        // A lone character has nobody to share a group with and gets the requested animation
        // itself.
        if (ev.GetUniqueCharactersCount() == 1) return requests;

        // Needs at least one request, whose animation must belong to a group. The first alone
        // decides the group; the others are not looked at.
        var groupId = requests.First().BodyAnimation.BodyAnimationGroupId!.Value;
        var group = await animationGroupProvider.GetAnimationGroup(groupId)
            ?? throw new InvalidOperationException($"Body animation group {groupId} could not be fetched.");
        // Zip ends with the shorter side: three animations for two characters leave the third
        // unloaded, and two for three characters leave the last one with its present animation.
        return group.Zip(ev.GetOrderedCharacterControllers(), (animation, controller) => new BodyAnimLoadArgs(animation, [controller]));
    }
}
