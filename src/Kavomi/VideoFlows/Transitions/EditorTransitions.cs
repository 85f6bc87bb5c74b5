/*
 * Moves a level between the level editor, the post-record editor and the gallery, and leads out of
 * the flow from either editor. The transitions set up the LevelEditor and PostRecordEditor parts
 * of Context for the next step and have the level manager release what that step doesn't need.
 * TakesToAddTo and OnMoveBack link them: EnterPureRecordingTransition sets both,
 * LevelToPostRecordEditorTransition compares the count and clears it, LeaveLevelEditorTransition
 * follows OnMoveBack, and PostRecordEditorToLevelEditorTransition resets both. A saved draft
 * overrides the usual way back.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

public sealed class LevelToPostRecordEditorTransition(ILevelManager levelManager)
    : LevelFlowTransition(ScenarioState.PostRecordEditor), IResolvable
{
    protected override void Prepare()
    {
        var level = Context.LevelData = levelManager.GetRequiredLevel();
        // Recording counts as ended only if takes were added. With TakesToAddTo at 3, a level of 3
        // takes is passed over and one of 4 is reported; null counts as 0, so a single take is
        // enough. The comparison has to come before the next line clears the number.
        if (level.Event.Count > (Context.LevelEditor.TakesToAddTo ?? 0)) Context.History.EndRecording(level);
        Context.LevelEditor.TakesToAddTo = null;
        Context.LevelEditor.DraftEventData = default;
        Context.PostRecordEditor.IsPreviewMode = false;
        Context.PostRecordEditor.OpeningPipState = new OpeningState(1);
        // The first take is named as the one whose assets stay. Take(1) gives an empty list for a
        // level without takes, where taking the first element would throw.
        levelManager.UnloadNotUsedByEventsAssets([.. level.GetOrderedEvents().Take(1)]);
    }
}

/// <summary>Who comes back without a video from the gallery finds the scene as he has left it.</summary>
public sealed class LevelEditorToGalleryPublishTransition(ILevelManager levelManager, ICameraTemplatesManager cameraTemplates)
    : LevelFlowTransition(ScenarioState.PublishFromGallery), IResolvable
{
    protected override void Prepare()
    {
        Context.LevelData = levelManager.GetRequiredLevel();
        // The target event and the start frame are read while the manager still holds the scene;
        // the two calls below empty it.
        Context.LevelEditor.DraftEventData = new DraftEventData(levelManager.TargetEvent, cameraTemplates.TemplatesStartFrame);
        levelManager.UnloadAllAssets();
        levelManager.CleanUp();
    }
}

public sealed class PostRecordEditorToLevelEditorTransition(ILevelManager levelManager, LoadingOverlayLocalization texts)
    : LevelFlowTransition(ScenarioState.LevelEditor), IResolvable
{
    protected override void Prepare()
    {
        Context.NavigationMessage = texts.GoingBackToRecordHeader;
        var editor = Context.LevelEditor;
        // Undoes what EnterPureRecordingTransition or a task flow may have set, so the editor
        // opens for free recording. With TakesToAddTo at null, the way back to the post-record
        // editor treats any take as newly recorded.
        editor.TemplateId = null;
        editor.OpenVideoUploadMenu = false;
        editor.NewEventsDeletionOnly = false;
        editor.TakesToAddTo = null;
        editor.ExitButtonBehaviour = ExitButtonBehaviour.StartOverMenu;
        editor.OnMoveBack = ScenarioState.PreviousPageExit;
        editor.ShowLoadingPagePopup = false;
        // Keeps the assets of the last take, so the level must exist and hold at least one.
        levelManager.UnloadNotUsedByEventsAssets(Context.LevelData!.GetLastEvent()!);
    }
}

/// <summary>Opens the level editor only to add takes; leaving it leads back to the post-record editor.</summary>
public sealed class EnterPureRecordingTransition(
    ITemplateProvider templates, CharacterManager characterManager, LoadingOverlayLocalization texts)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.LevelEditor;

    protected override async Task UpdateContext()
    {
        Context.NavigationMessage = texts.GoingBackToRecordHeader;
        var editor = Context.LevelEditor;
        editor.ShowLoadingPagePopup = false;
        editor.NewEventsDeletionOnly = true;
        // The number of takes on entry, against which LevelToPostRecordEditorTransition later
        // tells whether any were added.
        editor.TakesToAddTo = Context.LevelData!.Event.Count;
        editor.DraftEventData = default;
        editor.OnMoveBack = ScenarioState.PostRecordEditor;
        editor.ExitButtonBehaviour = ExitButtonBehaviour.DiscardingAllRecordMenu;

        var templateId = Context.PostRecordEditor.PostRecordEditorSettings.EventCreationSettings?.TemplateId;
        // Without a template in the settings the cast becomes null, so that one from an earlier
        // visit isn't used again.
        editor.CharactersToUseInTemplate = templateId is { } id ? await SelectCharactersForTemplate(id) : null;
    }

    /// <summary>The user plays the lead, the level's latest characters the other roles; a role that is left keeps its own.</summary>
    private async Task<Dictionary<long, CharacterFullInfo>> SelectCharactersForTemplate(long templateId)
    {
        var template = await templates.GetRequiredTemplateEvent(templateId);
        var main = await characterManager.GetRequiredSelectedCharacter();
        // A sole character is the lead whatever the target number says. Otherwise the number picks
        // the lead, and a negative one such as -1 is raised to 0.
        var lead = template.CharacterController.Count == 1
            ? template.CharacterController.First()
            : template.GetCharacterController(Math.Max(template.TargetCharacterSequenceNumber, 0));

        var latestFirst = Context.LevelData!.Event.OrderByDescending(ev => ev.LevelSequence).SelectMany(ev => ev.GetCharacters());
        // Takes are read from the last to the first and DistinctBy keeps the first hit, so each
        // character comes as it is in its latest take. The user's own is left out, or it could
        // play a second role beside the lead.
        var candidates = new Queue<CharacterFullInfo>(latestFirst.Where(one => one.Id != main.Id).DistinctBy(one => one.Id));
        var cast = new Dictionary<long, CharacterFullInfo>();
        // With roles A, B and C, lead A and one candidate X, A gets the user's character, B gets X
        // and C keeps its own. The lead uses up no candidate, wherever it stands in the list.
        foreach (var role in template.CharacterController)
            cast[role.CharacterId] = role == lead ? main : candidates.TryDequeue(out var next) ? next : role.Character;
        return cast;
    }
}

/// <summary>Leaves the level editor for where the flow says; with a saved draft for the profile, where it is shown.</summary>
public sealed class LeaveLevelEditorTransition(params ITransition[] ways) : SwitchTransitionBase<ILevelCreationScenarioContext>(ways)
{
    protected override Task UpdateContext()
    {
        // Written to Context before it is read below, so the profile also remains the stored way
        // back.
        if (Context.SavedAsDraft) Context.LevelEditor.OnMoveBack = ScenarioState.ProfileExit;
        Destination = Context.LevelEditor.OnMoveBack;
        return Task.CompletedTask;
    }
}

public sealed class PostRecordEditorMoveBackTransition(params ITransition[] ways)
    : SwitchTransitionBase<ILevelCreationScenarioContext>(ways)
{
    protected override Task UpdateContext()
    {
        Destination = Context.SavedAsDraft ? ScenarioState.ProfileExit : ScenarioState.LevelEditor;
        return Task.CompletedTask;
    }
}

/// <summary>Abandons the level, from either editor.</summary>
public class ExitScenarioFromEditor(
    ScenarioState to, ILevelManager levelManager, PopupManager popupManager, UnfinishedVideos unfinishedVideos) : LevelFlowTransition(to)
{
    /// <summary>
    /// Playback and loading are stopped before temporary files are touched. After a cancelled
    /// loading the files aren't cleared; the unfinished video is set aside instead. That step is
    /// guarded, so the loading popup is closed even if it fails.
    /// </summary>
    protected override void Prepare()
    {
        levelManager.StopCurrentPlayMode();
        levelManager.CancelLoading();
        if (!Context.LevelEditor.IsLoadingCancelled) levelManager.ClearTempFiles();
        else Guarded.Run(SetTakesAside); // a full disk keeps nobody in the editor
        popupManager.ClosePopupByType(PopupType.SimulatedPageLoading);
    }

    /// <summary>Else the next video would take their place.</summary>
    private void SetTakesAside()
    {
        if (unfinishedVideos.Find() is { } left) unfinishedVideos.SetAside(left);
    }
}

/// <summary>Leads back to where the flow began; with a saved draft to the profile, where it is shown.</summary>
public sealed class LeaveRemixTransition(ILevelManager levelManager, PopupManager popupManager, UnfinishedVideos unfinishedVideos)
    : ExitScenarioFromEditor(ScenarioState.PreviousPageExit, levelManager, popupManager, unfinishedVideos), IResolvable
{
    /// <summary>
    /// Read from Context on each access, so a draft saved after this transition was built still
    /// changes the destination.
    /// </summary>
    public override ScenarioState To => Context.SavedAsDraft ? ScenarioState.ProfileExit : base.To;
}
