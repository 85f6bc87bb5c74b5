/*
 * Starts a new level from a template. The base Enter copies the arguments into the context and
 * opens the template grid; one scenario keeps that as it is, while the other runs it first and may
 * then return a different state. That other one looks up the template's roles and goes to the
 * grid, to the casting when there are several roles, or straight to the level editor with the
 * single role already cast.
 */
using Extensions;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;
using UIManaging.Localization;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

public abstract class TemplateScenarioBase(Container container)
    : LevelCreationScenarioBase<CreateNewLevelBasedOnTemplateScenarioArgs>(container)
{
    protected override Task<ScenarioState> Enter(CreateNewLevelBasedOnTemplateScenarioArgs args, ILevelCreationScenarioContext context)
    {
        context.SocialActionId = args.SocialActionId;
        context.RecommendationId = args.RecommendationId;
        context.OnLevelCreationCanceled = args.OnCancelCallback;
        context.CharacterSelection.Race = StartPack.GetRaceByUniverseId(args.Universe.Id);
        context.LevelEditor.TemplateId = context.InitialTemplateId = args.Template.Id;
        context.LevelEditor.LinkTemplateToEvent = true;
        context.LevelEditor.OnLevelEditorLoaded = args.OnTemplateLoaded;
        context.LevelEditor.ShowDressingStep = true;
        // The state returned here must exist in the graph that GetStatesSetup picks, and
        // TemplateActionSetup is the one that has the grid.
        return Task.FromResult(ScenarioState.TemplateGrid);
    }
}

/// <summary>A template that a card on the home page has suggested: begins on the videos that were made from it.</summary>
public sealed class CreateNewLevelBasedOnTemplateActionScenario(Container container)
    : TemplateScenarioBase(container), ICreateNewLevelBasedOnTemplateSocialActionScenario
{
    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetup(LevelCreationSetup.TemplateActionSetup);
}

/// <summary>A template that the user has chosen: begins in the editor, or with the casting when it has several roles.</summary>
public sealed class CreateNewLevelBasedOnTemplateSocialActionScenario(
    Container container, ITemplateProvider templates, CharacterManager characterManager, TemplateCharacterSelectionLocalization texts)
    : TemplateScenarioBase(container), ICreateNewLevelBasedOnTemplateScenario
{
    /// <summary>Only the second setup has the grid.</summary>
    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetup(
        InitialArgs.ShowGridPage ? LevelCreationSetup.TemplateActionSetup : LevelCreationSetup.DefaultLevelCreation);

    protected override async Task<ScenarioState> Enter(
        CreateNewLevelBasedOnTemplateScenarioArgs args, ILevelCreationScenarioContext context)
    {
        // The returned grid state is dropped; the call is made for what it writes to the context,
        // such as the race that is read below.
        await base.Enter(args, context);
        var selection = context.CharacterSelection;
        // Stored before the branches, so that the roles are known on the grid path too.
        var roles = selection.CharacterToReplaceIds = (await templates.GetRequiredTemplateEvent(args.Template.Id)).GetUniqueCharacterIds();
        // ShowGridPage also makes GetStatesSetup choose the graph with the grid. The default graph
        // has no such state, so both places must test the same flag.
        if (args.ShowGridPage) return ScenarioState.TemplateGrid;

        if (roles.Length > 1)
        {
            selection.Header = texts.Header;
            selection.HeaderDescription = "";
            // The localized text can show the number of roles through its {0}: three roles put 3
            // there.
            selection.ReasonText = string.Format(texts.Reason, roles.Length);
            return ScenarioState.CharacterSelection;
        }

        context.LevelEditor.ShowLoadingPagePopup = true;
        // The template must have a role to fill here; the main character of the race that the base
        // call stored takes it.
        context.CastInTemplate(roles[0], await characterManager.GetMainCharacter(selection.Race!));
        return ScenarioState.LevelEditor;
    }
}

public sealed class TemplateCharacterSelectionLocalization : LocalizedTexts
{
    public string Header => Text();
    public string Reason => Text();
}
