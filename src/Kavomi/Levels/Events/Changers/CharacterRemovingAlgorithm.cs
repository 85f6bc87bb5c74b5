/*
 * Takes a character out and then puts the rest in order. Run unloads an animation that nobody else
 * plays and asks for the despawn; Rearrange follows as its callback, chooses a formation for those
 * who are left, replaces animations that lack a partner, and reports the end.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Takes a character out of an event, and finds the others a formation and animations that fit their number.</summary>
internal sealed class CharacterRemovingAlgorithm(
    CharactersChanger charactersChanger, IAssetManager assetManager, IAnimationGroupProvider animationGroupProvider,
    CharacterSpawnFormationChanger formationChanger, ISpawnFormationProvider formationProvider,
    DefaultBodyAnimationForSpawnPositionLoader defaultAnimationLoader)
{
    public void Run(Event targetEvent, CharacterFullInfo character, Action? callback)
    {
        // With fewer than two characters nothing happens, and the callback is not called either.
        if (targetEvent.CharactersCount() < 2) return;

        var removed = targetEvent.CharacterController.First(controller => controller.CharacterId == character.Id);
        // Must be asked while the character is still in the event; an animation that another one
        // plays stays loaded.
        var isShared = targetEvent.CharacterController.Any(other => other != removed && other.HasSameBodyAnimation(removed));
        if (!isShared && removed.GetBodyAnimation() is { } animation) assetManager.Unload(animation);

        charactersChanger.DespawnCharacter(character, targetEvent, () => Rearrange(targetEvent, callback));
    }

    private async void Rearrange(Event ev, Action? callback)
    {
        ev.CharacterSpawnPositionFormationId = formationProvider.GetDefaultSpawnFormationId(ev);
        try
        {
            if (await HasLostPartner(ev)) await defaultAnimationLoader.ApplyDefaultBodyAnimationForAllCharacters(ev);
        }
        catch (InvalidOperationException exception)
        {
            // The character is gone all the same, and the caller must hear of that.
            Log.Exception(exception);
        }

        if (ev.AreCharactersOnTheSameSpawnPosition()) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
        callback?.Invoke();
    }

    /// <summary>
    /// A pair that loses one leaves a group of 2 against a count of 1, so the result is true. A
    /// group that could not be fetched has no length, which differs as well and counts as a lost
    /// partner.
    /// </summary>
    private async Task<bool> HasLostPartner(Event ev)
    {
        var isAloneInGroupAnimation = ev.CharactersCount() == 1 && ev.GetCharacterCountUsedTheSameMultiCharacterAnimation() == 1;
        if (!isAloneInGroupAnimation && !ev.HasSetupMultiCharacterAnimation()) return false;

        var group = await animationGroupProvider.GetAnimationGroup(ev.GetMultiCharacterAnimationGroupId());
        return group?.Length != ev.GetUniqueCharactersCount();
    }
}
