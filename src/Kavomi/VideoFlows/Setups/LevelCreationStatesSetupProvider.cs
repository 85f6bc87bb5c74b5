/*
 * Chooses the state graph for a flow. A task's list of pages is first translated into a
 * LevelCreationSetup value, which is then resolved to a setup class by the same method that the
 * template scenarios call directly. Both steps throw on input they do not know instead of falling
 * back to a default graph.
 */
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;
using Ravura.Models.ClientServer.Tasks;
using Page = Ravura.Models.ClientServer.Tasks.Page;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>Gives each run of a flow a state graph of its own.</summary>
public interface ILevelCreationStatesSetupProvider
{
    /// <summary>By the editors that the task names, and their order.</summary>
    LevelCreationSetupBase GetStatesSetupForTask(TaskFullInfo task);

    LevelCreationSetupBase GetStatesSetup(LevelCreationSetup type);
}

public sealed class LevelCreationStatesSetupProvider(Container container) : ILevelCreationStatesSetupProvider
{
    /// <summary>
    /// The patterns match the whole list, in length and in order. PostRecordEditor before
    /// CharacterEditor gives PostRecordWithOutfitCreation, the reverse gives
    /// CharacterDressingToPostRecord, and LevelEditor alone matches nothing and throws. The task
    /// scenario opens the first page of the same list, so the graph chosen here must contain the
    /// state for that page.
    /// </summary>
    public LevelCreationSetupBase GetStatesSetupForTask(TaskFullInfo task) => GetStatesSetup(task.Pages switch
    {
        [Page.PostRecordEditor] => LevelCreationSetup.PostRecordOnly,
        [Page.PostRecordEditor, Page.CharacterEditor] => LevelCreationSetup.PostRecordWithOutfitCreation,
        [Page.LevelEditor, Page.PostRecordEditor] => LevelCreationSetup.LevelEditorToPip,
        [Page.PostRecordEditor, Page.LevelEditor] => LevelCreationSetup.PostRecordWithNewEventCreation,
        [Page.PostRecordEditor, Page.CharacterEditor, Page.LevelEditor] => LevelCreationSetup.PostRecordWithOutfitAndNewEventCreation,
        [Page.CharacterEditor, Page.PostRecordEditor] => LevelCreationSetup.CharacterDressingToPostRecord,
        _ => throw new InvalidOperationException($"No flow has the pages of task {task.Id}"),
    });

    /// <summary>
    /// Each named value has a branch, so the last one is met only by a number cast to the enum or
    /// by a value that was added without a branch.
    /// </summary>
    public LevelCreationSetupBase GetStatesSetup(LevelCreationSetup type) => type switch
    {
        LevelCreationSetup.DefaultLevelCreation => container.Resolve<DefaultLevelCreationSetup>(),
        LevelCreationSetup.LevelEditorToPip => container.Resolve<LevelEditorAndPip>(),
        LevelCreationSetup.PostRecordOnly => container.Resolve<PiPSetup>(),
        LevelCreationSetup.PostRecordWithOutfitCreation => container.Resolve<PiPAndCharacterEditorSetup>(),
        LevelCreationSetup.PostRecordWithOutfitAndNewEventCreation => container.Resolve<PiPAndCharacterAndLevelEditorSetup>(),
        LevelCreationSetup.PostRecordWithNewEventCreation => container.Resolve<PiPWithCreationNewEventOnlySetup>(),
        LevelCreationSetup.RemixSetup => container.Resolve<RemixStatesSetup>(),
        LevelCreationSetup.RemixSocialAction => container.Resolve<RemixSocialActionStatesSetup>(),
        LevelCreationSetup.CharacterDressingToPostRecord => container.Resolve<CharacterEditorAndPipSetup>(),
        LevelCreationSetup.EditLocallySavedLevel => container.Resolve<EditLocallySavedLevelSetup>(),
        LevelCreationSetup.TemplateActionSetup => container.Resolve<TemplateSocialActionLevelCreationSetup>(),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
