/*
 * Starts a level that answers a task. The settings and the state graph are both picked from the
 * task, and Enter then fills the context through TaskStart and returns the state to open first.
 * The order of the calls matters: the casting check reads what InitializeTask has put into the
 * context, and the character lookup reads the race that is set before them.
 */
using Extensions;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Localization;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

public sealed class TaskScenario(Container container, TaskStart taskStart)
    : LevelCreationScenarioBase<TaskScenarioArgs>(container), ITaskScenario
{
    protected override Task<EditorsSettings?> GetSettings() => EditorSettingsProvider.GetEditorSettingsForTask(InitialArgs.TaskInfo.Id);

    protected override StatesSetupBase GetStatesSetup() => StatesSetupProvider.GetStatesSetupForTask(InitialArgs.TaskInfo);

    protected override async Task<ScenarioState> Enter(TaskScenarioArgs args, ILevelCreationScenarioContext context)
    {
        var task = args.TaskInfo;
        context.OnLevelCreationCanceled = args.OnCancelled;
        context.LevelEditor.ShowLoadingPagePopup = true;
        context.PostRecordEditor.CheckIfUserMadeEnoughChangesForTask = true;
        context.CharacterSelection.Race = StartPack.GetRaceByUniverseId(args.Universe.Id);
        await taskStart.InitializeTask(context, task);
        var needsCasting = await taskStart.SetupInitialState(context, Terms.Current.Get("CASTING_FOR_CHALLENGE"));
        await taskStart.InitializeCharacter(context, task.IsDressed);
        // Runs even when casting comes first, because it also sets the flags that tell the editors
        // whether to explain the task.
        var firstEditor = TaskStart.InitializeShowingTaskInfo(context, task.Pages[0]);
        return needsCasting ? ScenarioState.CharacterSelection : firstEditor;
    }
}
