/*
 * Leads into the character editor and out of it, with or without the new outfit.
 * Context.CharacterEditor carries the character, the outfit and OpenedFrom, the editor to return
 * to. MoveNextFromCharacterEditorTransition dresses the character in one take and
 * MoveBackFromCharacterEditorTransition changes nothing, though both go to OpenedFrom.
 * OutfitCreationToPostRecordEditor dresses it throughout the level and has a fixed destination.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

public sealed class EnterCharacterEditorTransition(ILevelManager levelManager)
    : LevelFlowTransition(ScenarioState.CharacterEditor), IResolvable
{
    protected override void Prepare()
    {
        var step = Context.CharacterEditor;
        step.ShowTaskInfo = false;
        // The edited character's asset is spared from unloading. It must be among the current
        // ones, since First throws if the id isn't found.
        levelManager.UnloadAllAssets(levelManager.GetCurrentCharactersAssets().First(asset => asset.Id == step.Character!.Id));
        // The wardrobe shows the character itself, and this one would stand beside it.
        levelManager.DeactivateAllAssets();
    }
}

/// <summary>Puts the new outfit on the character in the take that the user came from.</summary>
public sealed class MoveNextFromCharacterEditorTransition() : LevelFlowTransition(ScenarioState.Entry), IResolvable
{
    /// <summary>
    /// Replaces the Entry state given to the base, which is never the destination here.
    /// </summary>
    public override ScenarioState To => Context.CharacterEditor.OpenedFrom;

    protected override void Prepare()
    {
        Context.History.NoteChange();
        var target = GetTargetEvent();
        target.GetCharacterControllerByCharacterId(Context.CharacterEditor.Character!.Id)!.SetOutfit(Context.CharacterEditor.Outfit);
        if (To == ScenarioState.LevelEditor)
        {
            Context.LevelEditor.ShowLoadingPagePopup = true;
            return;
        }

        Context.PostRecordEditor.ShowPageLoadingPopup = true;
        // The stored thumbnail shows the old outfit. PreviewFromPublishTransition looks for this
        // mark to decide whether thumbnails are to be saved. The draft take of the level editor
        // returns above without it.
        target.HasActualThumbnail = false;
    }

    /// <summary>
    /// The level editor's take is still a draft and is found in DraftEventData, while the
    /// post-record editor's is found in the level by its sequence number. OpenedFrom has to be one
    /// of these two.
    /// </summary>
    private Event GetTargetEvent() => To switch
    {
        ScenarioState.LevelEditor => Context.LevelEditor.DraftEventData.Event!,
        ScenarioState.PostRecordEditor =>
            Context.LevelData!.GetEventBySequenceNumber(Context.PostRecordEditor.OpeningPipState.TargetEventSequenceNumber)!,
        _ => throw new ArgumentOutOfRangeException(nameof(To), To, null),
    };
}

public sealed class MoveBackFromCharacterEditorTransition : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => Context.CharacterEditor.OpenedFrom;

    protected override Task UpdateContext() => Task.CompletedTask;
}

/// <summary>Puts the new outfit on the character in every take.</summary>
public sealed class OutfitCreationToPostRecordEditor() : LevelFlowTransition(ScenarioState.PostRecordEditor), IResolvable
{
    protected override void Prepare()
    {
        Context.History.NoteChange();
        var step = Context.CharacterEditor;
        Context.LevelData!.AllCharacterControllers(
            ).GetControllersByCharacterId(step.Character!.Id).SetOutfitForAllControllers(step.Outfit);
    }
}
