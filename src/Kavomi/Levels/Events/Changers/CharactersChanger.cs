using Common;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.CameraSystem.CameraSystemCore;
using Modules.KavomiUMA;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Adds, removes and replaces the characters of an event, and keeps their numbers, spawn positions and layers in order.</summary>
internal sealed class CharactersChanger(
    IAssetManager assetManager, AvatarHelper avatarHelper, ILayerManager layerManager, ICameraSystem cameraSystem) : BaseChanger
{
    private readonly Dictionary<CharacterController, CharacterFullInfo> _pendingReplacements = [];

    /// <param name="onSuccess">Gets the character while it is still inactive.</param>
    public async void SpawnCharacter(CharacterFullInfo character, Event ev, Action<ICharacterAsset>? onSuccess)
    {
        if (CancellationSources.ContainsKey(character.Id)) return;

        InvokeAssetStartedUpdating(DbModelType.Character, character.Id);
        if (IsIn(ev, character.Id))
        {
            OnFail($"Character {character.Id} is in the event already.", character.Id, DbModelType.Character);
            return;
        }

        var token = MakeCancellable(character.Id);
        var args = new CharacterLoadArgs { DeactivateOnLoad = true, CancellationToken = token };
        var (loaded, error) = await assetManager.LoadAsync(character, args);
        if (loaded is not ICharacterAsset asset)
        {
            OnFail(error, character.Id, DbModelType.Character);
            return;
        }

        if (ev.GetUniqueCharactersCount() >= Constants.CHARACTERS_IN_EVENT_MAX)
        {
            assetManager.Unload(asset);
            OnFail($"The event has no room for character {character.Id}.", character.Id, DbModelType.Character);
            return;
        }

        CancellationSources.Remove(character.Id);
        UpdateCharacterSpawnPositions(ev);
        var controller = GetControllerForNewCharacter(character, ev);
        ev.CharacterController.Add(controller);
        Complete(asset, controller, ev, onSuccess);
    }

    public void DespawnCharacter(CharacterFullInfo character, Event ev, Action? onSuccess)
    {
        var controller = ev.CharacterController.First(each => each.CharacterId == character.Id);
        assetManager.Unload(character);
        ev.CharacterController.Remove(controller);
        ev.UpdateCharacterSequenceNumbers();
        UpdateTargetCharacterSequenceNumber(ev, controller.ControllerSequenceNumber);
        UpdateCharacterSpawnPositions(ev);
        UpdateCharacters(ev);
        onSuccess?.Invoke();
    }

    /// <summary>The old character stays until the new one has arrived, so that a failed load leaves the event as it was.</summary>
    public async void ReplaceCharacter(
        CharacterFullInfo oldCharacter, CharacterFullInfo newCharacter, Event ev, bool unloadReplaced, Action<ICharacterAsset>? onSuccess)
    {
        var controller = ev.CharacterController.First(each => each.CharacterId == oldCharacter.Id);
        _pendingReplacements[controller] = newCharacter;

        // A new look of the same character is only built when the old one is gone.
        if (unloadReplaced && oldCharacter.Id == newCharacter.Id) UnloadReplaced(oldCharacter);

        InvokeAssetStartedUpdating(DbModelType.Character, newCharacter.Id);
        var (loaded, error) = await assetManager.LoadAsync(newCharacter, new CharacterLoadArgs { Outfit = controller.Outfit });
        if (_pendingReplacements.GetValueOrDefault(controller) != newCharacter)
        {
            if (!IsIn(ev, newCharacter.Id)) loaded?.SetActive(false);
            return;
        }

        _pendingReplacements.Remove(controller);
        if (loaded is not ICharacterAsset asset)
        {
            OnFail(error, newCharacter.Id, DbModelType.Character);
            return;
        }

        var replaced = controller.Character;
        controller.SetCharacter(newCharacter);
        if (!IsIn(ev, replaced.Id))
        {
            if (unloadReplaced) UnloadReplaced(replaced);
            else assetManager.GetActiveAssetOfType<ICharacterAsset>(replaced.Id)?.SetActive(false);
        }

        Complete(asset, controller, ev, onSuccess);
    }

    private static bool IsIn(Event ev, long characterId) => ev.GetCharacterControllerByCharacterId(characterId) is not null;

    private static CharacterController GetControllerForNewCharacter(CharacterFullInfo character, Event ev)
    {
        var controller = ev.GetOrderedCharacterControllers()[0].Clone();
        controller.Id = 0;
        controller.ControllerSequenceNumber = ev.CharactersCount();
        controller.SetCharacter(character);
        controller.SetOutfit(null);

        var taken = ev.CharacterController.Select(each => each.CharacterSpawnPositionId).ToArray();
        var free = ev.GetSpawnPositionGroup().FirstOrDefault(position => !taken.Contains(position.Id));
        controller.CharacterSpawnPositionId = free?.Id ?? ev.CharacterSpawnPositionId;
        return controller;
    }

    private static void UpdateCharacterSpawnPositions(Event ev)
    {
        if (!ev.CurrentCharacterSpawnPosition().AllowUsingSubSpawnPositions) return;

        foreach (var (controller, position) in ev.GetOrderedCharacterControllers().Zip(ev.GetSpawnPositionGroup()))
        {
            controller.CharacterSpawnPositionId = position.Id;
        }
    }

    /// <summary>The camera stays with its character, or goes to the one before the removed one.</summary>
    private static void UpdateTargetCharacterSequenceNumber(Event ev, int removedNumber)
    {
        var target = ev.TargetCharacterSequenceNumber;
        if (ev.GetUniqueCharactersCount() == 1) target = ev.GetFirstCharacterController()!.ControllerSequenceNumber;
        else if (target >= removedNumber) target = Math.Max(target - 1, 0);
        ev.TargetCharacterSequenceNumber = target;
    }

    private void UnloadReplaced(CharacterFullInfo character)
    {
        cameraSystem.ForgetLookAtTarget();
        assetManager.Unload(character);
    }

    private void Complete(ICharacterAsset asset, CharacterController controller, Event ev, Action<ICharacterAsset>? onSuccess)
    {
        asset.SetLayer(layerManager.GetCharacterLayer(controller.ControllerSequenceNumber));
        UpdateCharacters(ev);

        // Another character may still be dressing from them.
        if (!assetManager.IsLoadingAssetsOfType(DbModelType.Character)) avatarHelper.UnloadAllUmaBundles();
        onSuccess?.Invoke(asset);
        InvokeAssetUpdated(DbModelType.Character);
    }

    private void UpdateCharacters(Event ev)
    {
        var characters = assetManager.GetAllLoadedAssets<ICharacterAsset>();
        assetManager.GetActiveAssetOfType<ISetLocationAsset>(ev.GetSetLocationId())?.PlaceEach(ev, characters);
        foreach (var controller in ev.CharacterController)
        {
            var layer = layerManager.GetCharacterLayer(controller.ControllerSequenceNumber);
            characters.FirstOrDefault(character => character.Id == controller.CharacterId)?.SetLayer(layer);
        }
    }
}
