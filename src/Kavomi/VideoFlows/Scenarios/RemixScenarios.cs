/*
 * Starts remixes of another video's level, with the user choosing the cast or with a cast that is
 * given. Both take the level from the arguments, change it in place, drop its challenge and
 * invalidate its thumbnails. RemixLevelScenario only prepares the character selection and goes
 * there; RemixLevelSocialActionScenario replaces the characters itself, opens the History and goes
 * on to the post-record editor.
 */
using Common;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Localization;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

/// <summary>A remix of a video, whose roles the user casts first.</summary>
public sealed class RemixLevelScenario(
    Container container, ILevelHelper levelHelper, LoadingOverlayLocalization loadingTexts, FeedLocalization texts)
    : LevelCreationScenarioBase<RemixLevelScenarioArgs>(container), IRemixLevelScenario
{
    /// <summary>
    /// RemixLevelSocialActionScenario doesn't override this and so gets the default settings.
    /// </summary>
    protected override Task<EditorsSettings?> GetSettings() => EditorSettingsProvider.GetRemixEditorSettings();

    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetup(LevelCreationSetup.RemixSetup);

    protected override Task<ScenarioState> Enter(RemixLevelScenarioArgs args, ILevelCreationScenarioContext context)
    {
        // If it stayed, a remix saved on the device would be reopened with the challenge of its
        // source, since EditLocallySavedLevelScenario loads the task by this id.
        args.Level.SchoolTaskId = null;
        levelHelper.InvalidateEventThumbnails(args.Level);
        context.LevelData = args.Level;
        context.VideoId = args.VideoId;
        context.InitialTemplateId = args.InitialTemplateId;
        context.OnLevelCreationCanceled = args.OnRemixCanceled;
        context.NavigationMessage = loadingTexts.RemixHeader;

        var selection = context.CharacterSelection;
        selection.CharacterToReplaceIds = args.Level.GetCharacterIds();
        selection.Header = Constants.Features.AI_REMIX_ENABLED ? texts.RemixStepTwoHeader : texts.RemixVideoHeader;
        selection.HeaderDescription = texts.RemixDescription;
        selection.ReasonText = string.Format(texts.RemixSelectCharactersReasonFormat, selection.CharacterToReplaceIds.Length);
        selection.Race = StartPack.GetRaceByUniverseId(args.Universe.Id);
        return Task.FromResult(ScenarioState.CharacterSelection);
    }
}

/// <summary>A remix that a card on the home page has suggested, with its roles cast already.</summary>
public sealed class RemixLevelSocialActionScenario(Container container, ILevelHelper levelHelper, LoadingOverlayLocalization loadingTexts)
    : LevelCreationScenarioBase<RemixLevelSocialActionScenarioArgs>(container), IRemixLevelSocialActionScenario
{
    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetup(LevelCreationSetup.RemixSocialAction);

    protected override async Task<ScenarioState> Enter(RemixLevelSocialActionScenarioArgs args, ILevelCreationScenarioContext context)
    {
        context.RecommendationId = args.RecommendationId;
        context.SocialActionId = args.ActionId;
        // Must be set before BeginEditing, which keeps it for the source level; if it were null,
        // the kept id would be read instead.
        context.VideoId = args.VideoId;
        context.OnLevelCreationCanceled = args.OnRemixCanceled;
        context.NavigationMessage = loadingTexts.RemixHeader;

        var level = args.Level;
        level.SchoolTaskId = null;
        levelHelper.InvalidateEventThumbnails(level);
        level.UnlinkTemplates();
        await levelHelper.PrepareLevelForRemix(level);

        var selection = context.CharacterSelection;
        selection.ReasonText = "remix";
        // Throws if the same character is given twice.
        selection.PickedCharacters = args.Characters.ToDictionary(character => character.Id);
        // Taken before the replacement, because the map below needs the ids of the old cast.
        selection.CharacterToReplaceIds = level.GetCharacterIds();
        // Pairs by position: ids 5 and 8 with characters A and B give 5 to A and 8 to B. Zip stops
        // at the shorter list, so surplus roles aren't in the map.
        level.ReplaceCharacters(selection.CharacterToReplaceIds.Zip(args.Characters).ToDictionary());

        // Starting over keeps the new cast.
        await context.BeginEditing(level);
        context.History.NoteChange();
        return ScenarioState.PostRecordEditor;
    }
}
