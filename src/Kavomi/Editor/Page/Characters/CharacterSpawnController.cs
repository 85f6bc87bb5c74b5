using Extensions;
using Modules.Amplitude;
using Modules.CharacterManagement;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// Puts a tapped character into the scene, or takes him out when he is there. Whatever happens, the selector hears of the end.
/// </summary>
public sealed class CharacterSpawnController(
    BaseEditorPageModel pageModel,
    ILevelEditor levelManager,
    CharacterManager characterManager,
    AmplitudeAssetEventLogger eventLogger)
{
    private bool _isActive;

    /// <summary>The full record of a tapped character is on its way.</summary>
    public bool IsLoadingCharacter { get; private set; }

    public void Activate()
    {
        _isActive = true;
        pageModel.CharacterItemClicked += OnCharacterItemClicked;
        levelManager.AssetUpdateFailed += OnAssetUpdateAborted;
        levelManager.AssetUpdateCancelled += OnAssetUpdateAborted;
    }

    public void Deactivate()
    {
        levelManager.AssetUpdateCancelled -= OnAssetUpdateAborted;
        levelManager.AssetUpdateFailed -= OnAssetUpdateAborted;
        pageModel.CharacterItemClicked -= OnCharacterItemClicked;
        _isActive = false;
    }

    private async void OnCharacterItemClicked(object item)
    {
        var character = await GetFullInfo(item);
        if (!_isActive) return;

        if (character is null) pageModel.GiveUpCharacter();
        else if (levelManager.GetRequiredTargetEvent().GetCharacterControllerByCharacterId(character.Id) is null) Spawn(character);
        else Remove(character);
    }

    private async Task<CharacterFullInfo?> GetFullInfo(object item)
    {
        if (item is CharacterFullInfo character) return character;
        if (item is not CharacterInfo info)
        {
            Log.Error($"Unknown object type {item}, needs to be CharacterInfo or CharacterFullInfo");
            return null;
        }

        IsLoadingCharacter = true;
        try
        {
            return await characterManager.GetCharacterAsync(info.Id);
        }
        finally
        {
            IsLoadingCharacter = false;
        }
    }

    private void Spawn(CharacterFullInfo character)
    {
        var timer = new LoadTimer();
        levelManager.SpawnCharacter(character, asset =>
        {
            eventLogger.LogAddedCharacterAmplitudeEvent(character.Id, timer.Seconds, baked: asset.View?.ViewType == ViewType.Baked);
            pageModel.ConfirmCharacterLoaded();
        });
    }

    private void Remove(CharacterFullInfo character)
    {
        levelManager.DestroyCharacter(character, pageModel.ConfirmCharacterLoaded);
        eventLogger.LogRemovedCharacterAmplitudeEvent(character.Id);
    }

    private void OnAssetUpdateAborted(DbModelType type)
    {
        if (type is DbModelType.Character or DbModelType.BodyAnimation) pageModel.ConfirmCharacterLoaded();
    }
}
