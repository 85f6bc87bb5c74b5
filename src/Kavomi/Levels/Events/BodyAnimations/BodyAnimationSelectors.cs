/*
 * Decides which body animation ids characters should get, from a change of spawn position or from
 * the result of a shuffle. A selector works in two steps: Setup stores the context and Select
 * reads it, so Setup must come first, and a later one replaces the context. The result is a map
 * from character to animation; the event itself is left as it is.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace Modules.LevelManaging.Editing;

/// <summary>Decides which characters get another body animation when they move.</summary>
internal interface IBodyAnimationSelector
{
    SelectedAnimations Select();
}

internal interface IBodyAnimationSelector<in TContext> : IBodyAnimationSelector
{
    void Setup(TContext context);
}

/// <summary>By the id of the character. One that is missing here keeps its animation.</summary>
internal sealed class SelectedAnimations
{
    public Dictionary<long, long> CharacterToBodyAnimation { get; } = [];
}

internal readonly record struct ChangingSpawnPositionContext(
    Event Event, SetLocationFullInfo PreviousSpawnPointSetLocation, SetLocationFullInfo NextSpawnPointSetLocation,
    long NextSpawnPositionId);

internal readonly record struct ShuffleContext(EventShuffleResult ShuffleResult, Event TargetEvent);

/// <summary>A character keeps an animation that the user has chosen, as long as it can be played at the new spawn position.</summary>
internal sealed class BodyAnimationForChangingSpawnPositionSelector : IBodyAnimationSelector<ChangingSpawnPositionContext>
{
    private ChangingSpawnPositionContext _context;

    public void Setup(ChangingSpawnPositionContext context) => _context = context;

    public SelectedAnimations Select()
    {
        var (ev, previousSetLocation, nextSetLocation, nextId) = _context;
        var main = nextSetLocation.GetSpawnPositions().First(position => position.Id == nextId);
        // An animation for several characters leaves the group empty, so everyone is judged
        // against the main position.
        var group = ev.HasSetupMultiCharacterAnimation() ? [] : nextSetLocation.GetGroupOf(main);

        var selected = new SelectedAnimations();
        foreach (var (index, controller) in ev.GetOrderedCharacterControllers().Index())
        {
            // With three characters and a group of two, the third falls back to the main position.
            var next = group.ElementAtOrDefault(index) ?? main;
            var previous = previousSetLocation.GetSpawnPosition(controller.CharacterSpawnPositionId);
            if (!ShouldApplyDefaultAnimation(controller.GetBodyAnimation(), previous, next)) continue;

            selected.CharacterToBodyAnimation[controller.CharacterId] = next.DefaultBodyAnimationId!.Value;
        }

        return selected;
    }

    /// <summary>
    /// The first rule that fits decides. Secondary movement types and kept categories protect the
    /// current animation even if it was the default of the former position. After them, the same
    /// movement type is not enough for such a default: with default 4 there and 9 here, a character
    /// playing 4 gets 9, while one playing a chosen 5 of that type keeps it.
    /// </summary>
    private static bool ShouldApplyDefaultAnimation(
        BodyAnimationInfo? animation, CharacterSpawnPositionInfo? previous, CharacterSpawnPositionInfo next)
    {
        if (next.DefaultBodyAnimationId is not { } defaultId || animation?.Id == defaultId) return false;
        if (animation?.MovementTypeId is not { } movementTypeId) return true;
        if (next.SecondaryMovementTypeIds?.Contains(movementTypeId) == true) return false;
        if (next.KeepAnimationCategoryIds?.Contains(animation.BodyAnimationCategoryId) == true) return false;

        return movementTypeId != next.MovementTypeId || previous?.DefaultBodyAnimationId == animation.Id;
    }
}

/// <summary>The characters get the server's results in their order.</summary>
internal sealed class ShuffleAnimationsSelector : IBodyAnimationSelector<ShuffleContext>
{
    private ShuffleContext _context;

    public void Setup(ShuffleContext context) => _context = context;

    public SelectedAnimations Select()
    {
        var selected = new SelectedAnimations();
        // Zip ends with the shorter side, so a third character with two results stays out of the
        // map.
        foreach (var (controller, result) in _context.TargetEvent.GetOrderedCharacterControllers().Zip(_context.ShuffleResult.Characters))
        {
            selected.CharacterToBodyAnimation[controller.CharacterId] = result.BodyAnimationId;
        }

        return selected;
    }
}
