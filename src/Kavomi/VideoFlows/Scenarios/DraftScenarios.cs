/*
 * Reopens unfinished videos: a draft, a draft made for a challenge, or a level saved on the
 * device. The two drafts go through BeginEditingDraft, which renews the draft key and opens the
 * History, and begin in the post-record editor. The locally saved level resumes its History
 * instead and may begin with recording. Where there is a challenge, BeforeSetup must have loaded
 * it before the states are set up, because they are chosen by it.
 */
using Common;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Pages.PublishPage;
using Page = Ravura.Models.ClientServer.Tasks.Page;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

public sealed class EditDraftScenario(Container container) : LevelCreationScenarioBase<EditDraftScenarioArgs>(container), IEditDraftScenario
{
    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetup(LevelCreationSetup.DefaultLevelCreation);

    protected override async Task<ScenarioState> Enter(EditDraftScenarioArgs args, ILevelCreationScenarioContext context)
    {
        await context.BeginEditingDraft(args.Draft);
        context.PostRecordEditor.ShowPageLoadingPopup = true;
        return ScenarioState.PostRecordEditor;
    }
}

public sealed class EditTaskDraftScenario(Container container, IUserTaskProvider taskProvider)
    : LevelCreationScenarioBase<EditTaskDraftScenarioArgs>(container), IEditTaskDraftScenario
{
    private TaskFullInfo _taskFullInfo = null!;

    protected override async Task BeforeSetup()
    {
        var result = await taskProvider.GetTaskFullInfoAsync(InitialArgs.TaskId, CancellationToken.None);
        // A failed request throws, even for a challenge that is gone: the states are chosen by the
        // task, and there is no fallback as in EditLocallySavedLevelScenario.
        _taskFullInfo =
            result.IsSuccess ? result.Model : throw new InvalidOperationException($"Failed to load task info. {result.ErrorMessage}");
    }

    protected override Task<EditorsSettings?> GetSettings() => EditorSettingsProvider.GetEditorSettingsForTask(InitialArgs.TaskId);

    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetupForTask(_taskFullInfo);

    protected override async Task<ScenarioState> Enter(EditTaskDraftScenarioArgs args, ILevelCreationScenarioContext context)
    {
        await context.BeginEditingDraft(args.Draft);
        context.Task = _taskFullInfo;
        context.PostRecordEditor.ShowPageLoadingPopup = true;
        context.PostRecordEditor.CheckIfUserMadeEnoughChangesForTask = true;
        return ScenarioState.PostRecordEditor;
    }
}

/// <summary>Begins with recording, unless the video is for a challenge that begins with a scene of its own.</summary>
public sealed class EditLocallySavedLevelScenario(Container container, IUserTaskProvider taskProvider, DraftChoices draftChoices)
    : LevelCreationScenarioBase<EditLocalSavedLevelScenarioArgs>(container), IEditLocallySavedLevelScenario
{
    /// <summary>The challenge that the video is for, if there still is one.</summary>
    private TaskFullInfo? _task;

    /// <summary>
    /// Pages must not be empty. With LevelEditor first the flow begins with recording; any other
    /// first page leads to the post-record editor.
    /// </summary>
    private bool BeginsWithRecording => _task is null || _task.Pages[0] == Page.LevelEditor;

    protected override async Task BeforeSetup()
    {
        // Clears the task of an earlier run, which would otherwise stay when the level has no
        // SchoolTaskId.
        _task = null;
        if (InitialArgs.LocallySavedLevel.SchoolTaskId is not { } id) return;

        var result = await taskProvider.GetTaskFullInfoAsync(id);
        // A challenge that is gone isn't an error: _task ends up null and the level gets the
        // ordinary settings and states. Any other failure throws.
        if (!result.IsSuccess && !result.IsGone) throw new InvalidOperationException($"Failed to load task info. {result.ErrorMessage}");

        _task = result.IsSuccess ? result.Model : null;
    }

    protected override Task<EditorsSettings?> GetSettings() =>
        _task is null ? base.GetSettings() : EditorSettingsProvider.GetEditorSettingsForTask(_task.Id);

    protected override StatesSetupBase GetStatesSetup() => _task is null
        ? StatesSetupProvider.GetStatesSetup(LevelCreationSetup.EditLocallySavedLevel)
        : StatesSetupProvider.GetStatesSetupForTask(_task);

    protected override Task<ScenarioState> Enter(EditLocalSavedLevelScenarioArgs args, ILevelCreationScenarioContext context)
    {
        context.LevelData = args.LocallySavedLevel;
        context.Task = _task;
        // Needs LevelData from above. VideoId is still null in the new context, so the id kept
        // earlier is looked up.
        context.FollowRemixedVideo();
        // Without remembered choices the PublishContext stays as it was created.
        if (draftChoices.Find(args.LocallySavedLevel) is { } chosen) context.PublishContext.Begin(chosen);
        context.History.Resume(args.LocallySavedLevel, args.OriginalFromServer);
        // Replaces PreviousPageExit, which the entry transition has set just before.
        context.LevelEditor.OnMoveBack = ScenarioState.FeedExit;
        context.LevelEditor.ShowLoadingPagePopup = true;
        context.PostRecordEditor.ShowPageLoadingPopup = !BeginsWithRecording;
        return Task.FromResult(BeginsWithRecording ? ScenarioState.LevelEditor : ScenarioState.PostRecordEditor);
    }
}
