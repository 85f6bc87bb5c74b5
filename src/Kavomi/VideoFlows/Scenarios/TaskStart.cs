/*
 * Prepares the context of a flow that answers a task. InitializeTask stores the task and, if it
 * comes with a level, loads that level for editing; SetupInitialState then decides from the level,
 * or from the template when there is none, whether roles must be cast. InitializeCharacter picks
 * the avatar and outfit for the character editor, and InitializeShowingTaskInfo turns the first
 * page into a state. The steps pass results on through the context, so running them out of order
 * leaves values missing.
 */
using Common;
using Common.ModelsMapping;
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.SnackBarSystem;
using Page = Ravura.Models.ClientServer.Tasks.Page;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

/// <summary>The steps by which a flow that answers a task fills its context, in the order in which they are to run.</summary>
public sealed class TaskStart(
    IClientServerRavura ravura, IMapper mapper, ILevelHelper levelHelper, ITemplateProvider templates, CharacterManager characterManager,
    IMetadataProvider metadata, SnackBarHelper snackBars) : IResolvable
{
    /// <summary>
    /// The wardrobe categories, by name, whose items an undressed character keeps.
    /// </summary>
    private static readonly string[] FACE_CATEGORIES =
    [
        Constants.Wardrobes.HAIR_CATEGORY_NAME,
        Constants.Wardrobes.FACIAL_HAIR_CATEGORY_NAME,
        Constants.Wardrobes.EYE_BROWS_CATEGORY_NAME,
    ];

    public async Task InitializeTask(ILevelCreationScenarioContext context, TaskFullInfo task)
    {
        context.Task = task;
        context.LevelEditor.TemplateId = context.InitialTemplateId = task.TemplateId;
        // Without a level, the template id set above is what SetupInitialState has to go on.
        if (task.LevelId is null) return;

        var level = await GetTaskLevel(task.Id);
        await context.BeginEditing(level);
        // A task level must have at least one event, since the editor opens at the sequence number
        // of the first.
        context.PostRecordEditor.OpeningPipState = new OpeningState(level.GetFirstEvent()!.LevelSequence);
    }

    /// <summary>True when the user has roles to cast.</summary>
    public async Task<bool> SetupInitialState(ILevelCreationScenarioContext context, string reasonText)
    {
        var selection = context.CharacterSelection;
        selection.ReasonText = reasonText;
        if (context.LevelData is { } level)
        {
            // A character that plays in several events counts once. The key tells whether its
            // Character is present: for ids 5, 5 and 8, of which only 8 has one, isCast[false]
            // holds 5 and isCast[true] holds 8. A key without entries gives an empty sequence, not
            // an error.
            var isCast = level.AllCharacterControllers().DistinctBy(actor => actor.CharacterId)
                .ToLookup(actor => actor.Character is not null, actor => actor.CharacterId);
            if (!isCast[false].Any()) return false;

            (selection.CharacterToReplaceIds, selection.AutoPickedCharacters) = ([.. isCast[false]], [.. isCast[true]]);
            return true;
        }

        // Reached only without a level, so the task must then name a template; a null id throws
        // here.
        var template = await templates.GetRequiredTemplateEvent(context.InitialTemplateId!.Value);
        var hasSeveralRoles = template.CharacterController.Count > 1;
        // With a single role there is no choice to offer, so the user's selected character takes
        // it at once.
        if (hasSeveralRoles) selection.CharacterToReplaceIds = template.GetUniqueCharacterIds();
        else context.CastInTemplate(template.GetUniqueCharacterIds()[0], await characterManager.GetRequiredSelectedCharacter());
        return hasSeveralRoles;
    }

    public async Task InitializeCharacter(ILevelCreationScenarioContext context, bool isDressed)
    {
        // The race must be in the context by now, because it decides which main character is
        // fetched.
        var character = context.CharacterEditor.Character = await characterManager.GetMainCharacter(context.CharacterSelection.Race!);
        if (!isDressed) context.CharacterEditor.Outfit = CreateOutfitWithFaceItemsOnly(character);
    }

    /// <summary>Lets the task's first page explain it, and returns the state of that page.</summary>
    public static ScenarioState InitializeShowingTaskInfo(ILevelCreationScenarioContext context, Page initialPage)
    {
        // At most one flag becomes true and the others are reset. A page outside these three
        // clears them all and then throws below.
        context.LevelEditor.ShowTaskInfo = initialPage == Page.LevelEditor;
        context.PostRecordEditor.ShowTaskInfo = initialPage == Page.PostRecordEditor;
        context.CharacterEditor.ShowTaskInfo = initialPage == Page.CharacterEditor;
        return initialPage switch
        {
            Page.LevelEditor => ScenarioState.LevelEditor,
            Page.PostRecordEditor => ScenarioState.PostRecordEditor,
            Page.CharacterEditor => ScenarioState.CharacterEditor,
            _ => throw new ArgumentOutOfRangeException(nameof(initialPage), initialPage, null),
        };
    }

    private async Task<Level> GetTaskLevel(long taskId)
    {
        var result = await ravura.GetLevelForTaskAsync(taskId);
        if (!result.IsSuccess)
        {
            // Only an inaccessible asset gets a message here; every failure, that one included,
            // still throws and so stops the start of the flow.
            if (result.FailedWith(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER))
                snackBars.ShowAssetInaccessibleSnackBar();
            throw new InvalidOperationException($"Failed to load level for the task {taskId}. Reason: {result.ErrorMessage}");
        }

        var level = mapper.Map(result.Model);
        await levelHelper.PrepareLevelForTask(level);
        // The loaded level becomes the user's answer: it points to the task and begins with an
        // empty description.
        level.SchoolTaskId = taskId;
        level.Description = "";
        return level;
    }

    private OutfitFullInfo CreateOutfitWithFaceItemsOnly(CharacterFullInfo character)
    {
        // Wardrobe items refer to their category by id, so the names are turned into ids first. A
        // character without wardrobes gives an empty outfit.
        var faceCategories = metadata.WardrobeCategories.Where(one => FACE_CATEGORIES.Contains(one.Name)).Select(one => one.Id).ToArray();
        List<WardrobeFullInfo> items = [.. character.Wardrobes?.Where(item => faceCategories.Contains(item.WardrobeCategoryId)) ?? []];
        // The same items are listed twice, as objects and as ids under the character's gender: for
        // gender 2 with items 11 and 14, GenderWardrobes maps 2 to 11 and 14.
        return new OutfitFullInfo { Wardrobes = items, GenderWardrobes = new() { [character.GenderId] = items.ConvertAll(item =>
            item.Id) } };
    }
}
