/*
 * Starts a flow for a brand-new level and goes straight to the level editor. Enter copies the
 * arguments into the context, picks universe and race, then casts the main character of that race
 * in the default template. It leaves LevelData empty, since the editor makes the level.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

/// <summary>A new level: the user's main character in the default template.</summary>
public sealed class CreateNewLevelScenario(
    Container container, IMetadataProvider metadata, ITemplateProvider templates, CharacterManager characterManager)
    : LevelCreationScenarioBase<CreateNewLevelScenarioArgs>(container), ICreateNewLevelScenario
{
    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetup(LevelCreationSetup.DefaultLevelCreation);

    protected override async Task<ScenarioState> Enter(CreateNewLevelScenarioArgs args, ILevelCreationScenarioContext context)
    {
        context.Hashtag = args.Hashtag;
        context.Music = args.Music;
        context.OpenedFromChat = args.OpenedFromChat;
        context.PublishContext.Begin(args.ShareDestination, args.OpenedFromChat);

        context.LevelEditor.TemplateId = context.InitialTemplateId = metadata.DefaultTemplateId;
        context.LevelEditor.ShowLoadingPagePopup = true;
        context.LevelEditor.ShowTemplateCreationStep = args.ShowTemplateCreationStep;
        context.LevelEditor.ShowDressingStep = args.ShowDressingStep;

        // Without a universe in the arguments, the gender of the selected character decides, so
        // one must be selected by then. The choice is written back to args.
        args.Universe ??= StartPack.GetUniverseByGenderId(characterManager.SelectedCharacter!.GenderId)!;
        var race = context.CharacterSelection.Race = StartPack.GetRaceByUniverseId(args.Universe.Id)!;
        var template = await templates.GetRequiredTemplateEvent(metadata.DefaultTemplateId);
        // Casts only the first role, so the default template must have at least one.
        context.CastInTemplate(template.GetUniqueCharacterIds()[0], await characterManager.GetMainCharacter(race));
        return ScenarioState.LevelEditor;
    }
}
