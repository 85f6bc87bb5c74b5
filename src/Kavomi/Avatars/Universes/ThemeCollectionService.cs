/*
 * Finds the theme collections that suit the selected character and opens the character editor on
 * one. ThemeCollections works from the loaded metadata at each read, going from the character's
 * gender to a universe and from there to its collections. ShowCollection waits for the full
 * character, then starts the editing scenario or reports that loading failed.
 */
using Common;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UserScenarios.Common;
using Navigation.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.SnackBarSystem;

namespace Modules.ThemeCollection;

public interface IThemeCollectionService
{
    /// <summary>Those of the selected character's universe.</summary>
    IEnumerable<ThemeCollectionInfo> ThemeCollections { get; }

    /// <summary>Opens the editor on the selected character and a collection; without one, on the first.</summary>
    Task ShowCollection(long? collectionId = null);
}

public sealed class ThemeCollectionService(
    IMetadataProvider metadataProvider, CharacterManager characterManager, IScenarioManager scenarioManager, SnackBarHelper snackBarHelper,
    PageManager pageManager) : IThemeCollectionService
{
    public IEnumerable<ThemeCollectionInfo> ThemeCollections
    {
        get
        {
            // Without a selected character the list is empty, not the whole catalogue.
            if (characterManager.SelectedCharacter is not { } character) return [];

            var startPack = metadataProvider.MetadataStartPack!;
            var universe = startPack.GetUniverseByGenderId(character.GenderId);
            return startPack.ThemeCollections?.Where(collection => collection.UniverseId == universe?.Id) ?? [];
        }
    }

    public async Task ShowCollection(long? collectionId = null)
    {
        // Taken before the wait: a user who has gone elsewhere meanwhile gets neither the editor
        // nor the message.
        var isStillHere = pageManager.RememberPlace();
        var character = await characterManager.GetSelectedCharacterFullInfo();
        if (!isStillHere()) return;

        if (character is not null)
            scenarioManager.ExecuteCharacterEditing(character, Constants.Wardrobes.CLOTHES_CATEGORY_TYPE_ID, collectionId);
        else snackBarHelper.ShowCharacterLoadingFailedSnackBar();
    }
}
