/*
 * Runs the outfit step of a flow. Run copies the character editor's part of the context into the
 * page's arguments, and the page answers through two callbacks: back follows MoveBack, while
 * confirm stores the new outfit in the context and follows MoveNext.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Opens the avatar editor for a new outfit of one of the level's characters.</summary>
public sealed class CharacterEditorState(IMetadataProvider metadata, PageManagerHelper pageManagerHelper) : LevelFlowState
{
    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.CharacterEditor;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext);

    public override void Run()
    {
        var step = Context.CharacterEditor;
        // CategoryTypeId takes the last wardrobe category type, so the metadata must be loaded and
        // hold at least one. Without a level the list of used outfits is empty.
        var args = new UmaEditorArgs
        {
            Character = step.Character,
            Outfit = step.Outfit,
            CharacterEditorSettings = step.CharacterEditorSettings,
            ConfirmActionType = CharacterEditorConfirmActionType.SaveOutfitAsAutomatic,
            CategoryTypeId = metadata.MetadataStartPack!.WardrobeCategoryTypes[^1].Id,
            ShowTaskInfo = step.ShowTaskInfo,
            TaskFullInfo = Context.Task,
            OutfitsUsedInLevel = [.. Context.LevelData?.AllCharacterControllers().Select(actor => actor.OutfitId) ?? []],
            BackButtonAction = () => Follow(MoveBack),
            ConfirmAction = OnMoveNext,
        };
        // Cleared after the arguments have taken its value, so the task is not explained again on
        // a later visit.
        step.ShowTaskInfo = false;
        pageManagerHelper.MoveToUmaEditor(args);
    }

    private void OnMoveNext(CharacterEditorOutput output)
    {
        // Stored before moving on, so that a later visit opens with this outfit.
        Context.CharacterEditor.Outfit = output.Outfit;
        Follow(MoveNext);
    }
}
