/*
 * Settles which universe is used and when the user has to be asked. SelectUniverse takes a sole
 * active universe at once or opens the selection popup, and both ways end in Pick.
 * TryShowEndSeasonPopup acts only when one universe is active and the user has no character in it.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Modules.UniverseManaging;

public sealed class UniverseManager(
    PopupManager popupManager, IMetadataProvider metadataProvider, CharacterManager characterManager, IScenarioManager scenarioManager)
    : IUniverseManager, IUserDataOwner
{
    public Universe? LastSelectedUniverse { get; private set; }

    private MetadataStartPack StartPack => metadataProvider.MetadataStartPack!;

    public void SelectUniverse(Action<Universe>? selected, Action? userCancelled = null)
    {
        // The pattern matches exactly one element, so none or several active universes open the
        // popup.
        if (StartPack.GetActiveUniverses().ToArray() is [var only]) Pick(only);
        else popupManager.ShowPopup(new IPSelectionPopupConfiguration([.. StartPack.Universes], Pick, userCancelled));

        void Pick(Universe universe)
        {
            // Stored first, so a callback that reads LastSelectedUniverse finds the new choice.
            LastSelectedUniverse = universe;
            selected?.Invoke(universe);
        }
    }

    public bool TryShowEndSeasonPopup()
    {
        // Before the metadata is there the array is null, which fails the pattern and gives false.
        if (metadataProvider.MetadataStartPack?.GetActiveUniverses().ToArray() is not [var only]) return false;

        var characters = characterManager.UserCharacters ?? [];
        if (characters.Any(character => StartPack.GetUniverseByGenderId(character.GenderId) == only)) return false;

        // The popup stays open until the creation scenario reports that it is displayed.
        popupManager.ShowPopup(new SeasonEndedPopupConfiguration
        {
            ButtonText = Terms.Current.Get("UNIVERSE_CREATE_CHARACTER"),
            OnButtonClick = () => scenarioManager.ExecuteNewCharacterCreation(
                only.Races[0].RaceId, onDisplayed: () => popupManager.ClosePopupByType(PopupType.SeasonEndedPopup)),
        });
        return true;
    }

    void IUserDataOwner.ClearUserData() => LastSelectedUniverse = null;
}
