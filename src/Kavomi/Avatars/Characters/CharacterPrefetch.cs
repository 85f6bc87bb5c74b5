/*
 * Sets up characters once the critical data is loaded: it selects the main character, starts the
 * thumbnail fetches and gives the editor its subcategories. The fetches are async void, so
 * OnCriticalDataLoaded goes on at their first pending await, and callers can neither await them
 * nor catch their exceptions.
 */
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.CharacterManagement;

/// <summary>Selects the main character after a login, and fetches what the first pages show of characters.</summary>
public sealed class CharacterPrefetch(
    IRavura ravura, IMetadataProvider metadata, CharacterManager characterManager, ICharacterEditor characterEditor) : IStartupPrefetch
{
    public void OnCriticalDataLoaded()
    {
        var startPack = metadata.MetadataStartPack!;
        // Must come before the thumbnails of the user's characters: SetCharacterSilent is called
        // before the first await, thus before IsMain reads SelectedCharacterId.
        PrefetchMainCharacter();
        PrefetchThumbnails(startPack.Universes ?? []);
        PrefetchThumbnails([.. (characterManager.UserCharacters ?? []).Where(IsMain)]);
        characterEditor.Init([.. startPack.WardrobeCategories.SelectMany(category => category.SubCategories)]);
        WardrobeCategoryData.SetEnvironment(ravura.Environment);
    }

    private bool IsMain(CharacterInfo character) =>
        character.Id == characterManager.SelectedCharacterId || characterManager.IsMainCharacter(character.Id);

    /// <summary>Whoever has signed up since the login has chosen one himself, of which the login doesn't know.</summary>
    private async void PrefetchMainCharacter()
    {
        if (characterManager.SelectedCharacterId != 0 || ravura.Profile?.MainCharacterId is not { } id) return;

        characterManager.SetCharacterSilent(id);
        await characterManager.FetchCharacterAsync(id);
    }

    private async void PrefetchThumbnails(IEnumerable<IFilesAttachedEntity> owners)
    {
        foreach (var owner in owners)
        {
            // Files without a resolution are dropped, and the array keeps the loop independent of
            // changes to Files during the awaits.
            var resolutions = (owner.Files ?? []).Select(file => file.Resolution).OfType<Resolution>().ToArray();
            foreach (var resolution in resolutions) await ravura.FetchThumbnailAsync(owner, resolution);
        }
    }
}
