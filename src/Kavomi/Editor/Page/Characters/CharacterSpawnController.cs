/*
 * Handles taps on character items between Activate and Deactivate. Find turns the tapped object
 * into full character data, and the target event decides the rest: a character with a controller
 * there is removed, another is spawned. ConfirmCharacterLoaded is called from the callbacks of
 * both, for an unknown item, and when an asset update fails or is cancelled.
 */
using Extensions;
using Modules.Amplitude;
using Modules.CharacterManagement;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Editing;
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
    public void Activate()
    {
        pageModel.CharacterItemClicked += OnCharacterItemClicked;
        levelManager.AssetUpdateFailed += OnAssetUpdateAborted;
        levelManager.AssetUpdateCancelled += OnAssetUpdateAborted;
    }

    public void Deactivate()
    {
        levelManager.AssetUpdateCancelled -= OnAssetUpdateAborted;
        levelManager.AssetUpdateFailed -= OnAssetUpdateAborted;
        pageModel.CharacterItemClicked -= OnCharacterItemClicked;
    }

    private void OnCharacterItemClicked(object item)
    {
        if (Find(item) is not { } character)
        {
            Log.Error($"Unknown object type {item}, needs to be CharacterInfo or CharacterFullInfo");
            // Nothing was loaded, but AddCharactersUIHandler has locked its items at the tap and
            // waits for this answer.
            pageModel.ConfirmCharacterLoaded();
        }
        else if (levelManager.GetRequiredTargetEvent().GetCharacterControllerByCharacterId(character.Id) is { } present)
        {
            // Takes the character that the event holds, not the tapped object; the two share only
            // the id for certain.
            Remove(present.Character);
        }
        else
        {
            Spawn(character);
        }
    }

    /// <summary>
    /// Full data passes as it is, a list entry is resolved by the character manager, and anything
    /// else, null included, gives null.
    /// </summary>
    private Chosen<CharacterFullInfo>? Find(object item) => item switch
    {
        CharacterFullInfo character => character,
        CharacterInfo listed => characterManager.Choose(listed, pageModel),
        _ => null,
    };

    private void Spawn(Chosen<CharacterFullInfo> character)
    {
        // Started before the request, so that the logged seconds cover the time until the
        // callback.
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
        // Updates of other types say nothing about the tapped character, so they don't report an
        // end.
        if (type is DbModelType.Character or DbModelType.BodyAnimation) pageModel.ConfirmCharacterLoaded();
    }
}
