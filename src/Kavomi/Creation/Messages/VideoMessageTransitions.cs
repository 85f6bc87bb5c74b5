/*
 * Prepares the loaded assets for each move into, out of and back within the video-message flow.
 * The moves to publishing do so in Prepare, and the two that cross between message and level
 * creation do so in UpdateContext. What the next state can use again stays loaded, and the rest is
 * deactivated or unloaded.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

/// <summary>
/// The level itself is published next, so its assets are only deactivated and not unloaded.
/// </summary>
public sealed class VideoMessageEditorToPublishTransition(ILevelManager levelManager)
    : LevelFlowTransition(ScenarioState.Publish), IResolvable
{
    protected override void Prepare()
    {
        levelManager.StopCurrentPlayMode();
        levelManager.CleanUp();
        levelManager.DeactivateAllAssets();
    }
}

/// <summary>
/// A video from the gallery is published instead of the level, so none of the level's assets are
/// needed any more.
/// </summary>
public sealed class VideoMessageEditorToPublishNonLevelVideoTransition(ILevelManager levelManager)
    : LevelFlowTransition(ScenarioState.PublishFromGallery), IResolvable
{
    protected override void Prepare() => levelManager.UnloadAllAssets();
}

public sealed class BackToPublishScreenAfterVideoMessagePreviewTransition(ILevelManager levelManager)
    : LevelFlowTransition(ScenarioState.Publish), IResolvable
{
    protected override void Prepare() => levelManager.DeactivateAllAssets();
}

/// <summary>Keeps what the first take of a new level will show too.</summary>
public sealed class VideoMessageToLevelCreationScenarioTransition(
    ILevelManager levelManager, ITemplateProvider templates, IMetadataProvider metadata, CharacterManager characterManager)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.ExitToLevelCreation;

    protected override async Task UpdateContext()
    {
        levelManager.StopCurrentPlayMode();
        // The new level starts from the default template, so this tells which place its first take
        // will need.
        var template = await templates.GetRequiredTemplateEvent(metadata.DefaultTemplateId);
        List<IAsset> kept = [.. levelManager.GetCurrentCharactersAssets().Where(asset => asset.Id == characterManager.SelectedCharacterId)];
        // If the template uses place 7 and the message shows 7, the place stays loaded; if the
        // message shows 9, or no place, there is nothing to keep but the character.
        if (levelManager.GetTargetEventSetLocationAsset() is { } place && place.Id == template.GetSetLocationId()) kept.Add(place);
        levelManager.UnloadAllAssets([.. kept]);
    }
}

/// <summary>Its overlay stays until the editor of video messages is shown.</summary>
public sealed class LevelEditorToVideoMessageScenarioTransition(
    ILevelManager levelManager, ILevelForVideoMessageProvider levelProvider, PopupManagerHelper popups, IMetadataProvider metadata,
    CharacterManager characterManager, SnackBarHelper snackBars, ScenarioLocalization texts)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.ExitToVideoMessageCreation;

    protected override async Task UpdateContext()
    {
        // The overlay's callback sets this while the level is being fetched; the code after the
        // await and the catch filter both read it.
        var isCancelled = false;
        popups.ShowLoadingOverlay(Terms.Current.Get("VIDEO_MESSAGE_OPENING"), onCancel: () => isCancelled = true);
        try
        {
            var selection = Context.CharacterSelection;
            // A race chosen earlier stands; only a missing one is derived from the selected
            // character's gender.
            selection.Race ??= metadata.MetadataStartPack!.GetRaceByGenderId(characterManager.SelectedCharacter!.GenderId)!;
            var message = await levelProvider.GetLevelForVideoMessage(selection.Race);
            // Cancelling doesn't interrupt the request. It is noticed here, before anything is
            // unloaded, so the level editor still has its assets.
            if (isCancelled) throw new OperationCanceledException("The user records on.");

            levelManager.UnloadNotUsedByLevelAssets(message);
        }
        catch when (!isCancelled)
        {
            // Reached only if the user hasn't cancelled: the filter lets a cancelled run pass
            // without an error message. The exception goes on afterwards, so the transition
            // doesn't count as done.
            popups.HideLoadingOverlay();
            snackBars.ShowFailSnackBar(texts.StartFailed);
            throw;
        }
    }
}
