/*
 * Carries the chosen characters into the editors of a level-creation flow and leads from the level
 * editor back to the template grid. The transitions work on the shared Context: PickedCharacters
 * and CharacterToReplaceIds of the selection step end up in LevelData, in
 * LevelEditor.CharactersToUseInTemplate, or in both. Those with a fixed destination do their work
 * in Prepare. The template grid's transition has to wait for the template and derives its
 * destination from the number of roles, while the leaving one chooses between its ways.
 */
using Extensions;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

public sealed class CharacterSelectionToLevelEditorTransition(IAuthRavura ravura) : LevelFlowTransition(ScenarioState.LevelEditor), IResolvable
{
    protected override void Prepare()
    {
        var (selection, editor) = (Context.CharacterSelection, Context.LevelEditor);
        // Without a template id the cast stays as an earlier step left it. Either way it must be
        // filled by now, because the lead is looked up in it below.
        if (Context.InitialTemplateId is not null) editor.CharactersToUseInTemplate = selection.PickedCharacters;

        // Users dress only their own characters.
        var lead = editor.CharactersToUseInTemplate![selection.CharacterToReplaceIds![0]];
        // The lead is the pick for the first id in CharacterToReplaceIds; the other picks have no
        // say in whether the dressing step is shown.
        editor.ShowDressingStep = lead.GroupId == ravura.Profile!.GroupId;
        editor.ShowLoadingPagePopup = true;
        if (selection.PickedCharacters is { } picked) Context.LevelData?.ReplaceCharacters(picked);
    }
}

/// <summary>
/// Shared by the task flows, which differ in the editor they open. A level that exists already is
/// recast here; without a level or without picks, just the template's cast is touched.
/// </summary>
public abstract class CharacterSelectionToEditorTaskTransitionBase(ScenarioState to) : LevelFlowTransition(to), IResolvable
{
    protected override void Prepare()
    {
        var picked = Context.CharacterSelection.PickedCharacters;
        if (picked is not null && Context.LevelData is { } level)
        {
            level.RemoveAllOutfits();
            level.ReplaceCharacters(picked);
            // The history gets the level after outfits and characters have been exchanged, so it
            // sees the new cast and not the old one.
            Context.History.Cast(level);
        }

        // Missing picks are assigned too, so null overwrites a cast from an earlier step.
        if (Context.InitialTemplateId is not null) Context.LevelEditor.CharactersToUseInTemplate = picked;
    }
}

public sealed class CharacterSelectionToCharacterEditorTaskTransition()
    : CharacterSelectionToEditorTaskTransitionBase(ScenarioState.CharacterEditor);

public sealed class CharacterSelectionToLevelEditorTaskTransition()
    : CharacterSelectionToEditorTaskTransitionBase(ScenarioState.LevelEditor)
{
    protected override void Prepare()
    {
        // The base recasts the level first. The limits below apply just where there is a level;
        // otherwise the editor's settings stay as they are.
        base.Prepare();
        if (Context.LevelData is null) return;

        // To a ready-made scene the editor only adds takes.
        Context.LevelEditor.NewEventsDeletionOnly = true;
        Context.LevelEditor.ExitButtonBehaviour = ExitButtonBehaviour.DiscardingAllRecordMenu;
    }
}

public sealed class CharacterSelectionToPostRecordEditorTaskTransition()
    : CharacterSelectionToEditorTaskTransitionBase(ScenarioState.PostRecordEditor);

/// <summary>A template for several characters leads through the character selection.</summary>
public sealed class TemplateGridToLevelEditorTransition(
    ITemplateProvider templates, CharacterManager characterManager, PageManager pageManager, FeedLocalization texts)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    /// <summary>
    /// Worked out anew on each read from the ids that UpdateContext stores, so it is settled once
    /// the template has been read. Two ids lead to the selection; one id, or null before the
    /// template is known, gives the level editor.
    /// </summary>
    public override ScenarioState To =>
        Context.CharacterSelection.CharacterToReplaceIds?.Length > 1 ? ScenarioState.CharacterSelection : ScenarioState.LevelEditor;

    protected override async Task UpdateContext()
    {
        var selection = Context.CharacterSelection;
        var template = await templates.GetTemplateEvent(Context.InitialTemplateId!.Value, isAwaited: true)
            ?? throw new OperationCanceledException("The user has been told why there is no template.");
        var roles = selection.CharacterToReplaceIds = template.GetUniqueCharacterIds();
        Context.LevelEditor.ShowLoadingPagePopup = true;
        if (roles.Length > 1)
        {
            selection.Header = texts.TemplateSelectCharactersTitle;
            selection.HeaderDescription = "";
            selection.ReasonText = string.Format(texts.TemplateSelectCharactersReasonFormat, roles.Length);
        }
        else
        {
            // With one role there is nothing to choose, so the user's selected character takes it
            // without the selection step.
            Context.CastInTemplate(roles[0], await characterManager.GetRequiredSelectedCharacter());
        }

        // Checked last, because the user can leave the page during either await above. What has
        // been written to Context by then stays there.
        if (pageManager.IsChangingPage || !pageManager.IsCurrentPage(PageId.VideosBasedOnTemplatePage))
            throw new OperationCanceledException("The user has gone elsewhere meanwhile.");
    }
}

public sealed class LevelEditorToTemplateGridTransition(PopupManager popupManager)
    : LevelFlowTransition(ScenarioState.TemplateGrid), IResolvable
{
    protected override void Prepare() => popupManager.ShowPopup(
        new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = Terms.Current.Get("STAGE_CLEANING") });
}

/// <summary>
/// Gives the level up for the template's videos, where the user can begin anew. Who only came to add takes goes back to the level.
/// </summary>
public sealed class LeaveForTemplateGridTransition(ILevelManager levelManager, params ITransition[] ways)
    : SwitchTransitionBase<ILevelCreationScenarioContext>(ways)
{
    protected override Task UpdateContext()
    {
        var editor = Context.LevelEditor;
        // The move-back state that EnterPureRecordingTransition sets marks a user who came to add
        // takes; any other value means the template grid.
        Destination = editor.OnMoveBack == ScenarioState.PostRecordEditor ? ScenarioState.PostRecordEditor : ScenarioState.TemplateGrid;
        // The level is kept in two cases: when the user returns to the post-record editor, and
        // when loading was cancelled.
        if (Destination == ScenarioState.TemplateGrid && !editor.IsLoadingCancelled) ForgetLevel();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Clears level, publish settings, history and draft together, so that nothing of the old level
    /// reaches the next one. TemplateId returns to the flow's initial template, since
    /// PostRecordEditorToLevelEditorTransition may have set it to null.
    /// </summary>
    private void ForgetLevel()
    {
        levelManager.ClearTempFiles();
        Context.LevelData = null;
        Context.PublishContext.StartOver();
        Context.History = new();
        Context.LevelEditor.TemplateId = Context.InitialTemplateId;
        Context.LevelEditor.DraftEventData = default;
    }
}
