/*
 * Dresses characters in two steps run by EventChanges: the first fetches the outfit and prepares a
 * view for each character, the second puts the views on and writes the outfit into the event.
 * Since the second step gets the finished views of the whole cast, nobody changes clothes while
 * another's view is still being made. Bundles are unloaded once the change is over.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.KavomiUMA;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Gives characters of an event their bodies in another outfit, all at once.</summary>
internal sealed class OutfitChanger(EventChanges changes, CharacterViewContainer views, IAssetManager assetManager, AvatarHelper avatarHelper)
{
    /// <param name="chosen">Null for the characters' own clothes.</param>
    /// <param name="actors">Who get it.</param>
    /// <returns>Not written when it has failed or was dropped.</returns>
    public async Task<(bool IsWritten, OutfitFullInfo? Outfit)> Run(Chosen<OutfitFullInfo>? chosen, CharacterController[] actors)
    {
        // Several controllers may share a character: actors with the ids 5, 5 and 7 give 5 and 7,
        // so one view is prepared for each.
        var (ev, characterIds) = (changes.Target!, actors.Select(actor => actor.CharacterId).Distinct().ToArray());
        var characters = characterIds.Select(id => assetManager.GetActiveAssetOfType<ICharacterAsset>(id)).OfType<ICharacterAsset>().ToArray();
        var outfit = (OutfitFullInfo?)null;
        // Id 0 stands for the characters' own clothes.
        var isWritten = await changes.Run(
            DbModelType.Outfit, chosen?.Id ?? 0,
            async change =>
            {
                if (chosen is not null) outfit = await chosen.Fetch(change.Token);
                return await Task.WhenAll(characters.Select(character => Prepare(change, character, outfit)));
            },
            dressed =>
            {
                // One who has left meanwhile is left out.
                foreach (var (character, view) in dressed.Where(each => each.Character.SceneObject != null))
                {
                    character.ChangeView(view);
                    ev.CharacterController.GetControllersByCharacterId(character.Id).SetOutfitForAllControllers(outfit);
                }
            },
            [.. characterIds.Cast<object>()]);
        avatarHelper.UnloadAllUmaBundles();
        // The outfit is fetched before the views are prepared, so it can be set although nothing
        // was written; check IsWritten first.
        return (isWritten, outfit);
    }

    private async Task<(ICharacterAsset Character, CharacterView View)> Prepare(EventChange change, ICharacterAsset character, OutfitFullInfo? outfit)
    {
        change.Keep(character.RepresentedModel);
        var view = await views.GetView(character.RepresentedModel, outfit, change.Token);
        // GetView may hand back the view the character has on, and that one must not be released
        // here.
        if (view != character.View) view.Release();
        return (character, view);
    }
}
