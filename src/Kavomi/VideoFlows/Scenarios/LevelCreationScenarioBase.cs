/*
 * Sets up a level-creation flow and leaves the differences to its subclasses. SetupContext fetches
 * the editor settings and puts them into a fresh context, SetupStates takes the states of
 * GetStatesSetup, and the entry transition sets common defaults before it calls Enter. Subclasses
 * change the run through GetSettings, CreateContext, GetStatesSetup and Enter, as the setup
 * methods are sealed. OnExit removes the publication note of a level that isn't being uploaded.
 */
using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

/// <summary>A flow that makes a level. Each run begins with the editor settings of the server.</summary>
public abstract class LevelCreationScenarioBase<TScenarioArgs>(Container container)
    : ScenarioBase<TScenarioArgs, ILevelCreationScenarioContext>(container) where TScenarioArgs : ScenarioArgsBase
{
    /// <summary>Whoever leaves without publishing knows that. An upload goes on.</summary>
    public override void OnExit()
    {
        var publishing = Resolve<IPublishVideoHelper>();
        // Binds as no level, or an upload of this very level. With level 7 open while 9 is
        // uploading, the note for 7 is removed; while 7 itself is uploading, it stays.
        if (Context.LevelData is not { } level || publishing.IsPublishing && publishing.PublishedLevelId == level.Id) return;

        Resolve<PublicationNote>().Remove(new(level.Id));
    }

    protected IEditorSettingsProvider EditorSettingsProvider => Resolve<IEditorSettingsProvider>();

    protected ILevelCreationStatesSetupProvider StatesSetupProvider => Resolve<ILevelCreationStatesSetupProvider>();

    protected MetadataStartPack StartPack => Resolve<IMetadataProvider>().MetadataStartPack!;

    protected virtual Task<EditorsSettings?> GetSettings() => EditorSettingsProvider.GetDefaultEditorSettings();

    protected abstract StatesSetupBase GetStatesSetup();

    protected virtual LevelCreationScenarioContext CreateContext() => new();

    /// <summary>Fills the context from the flow's arguments, and names the first state.</summary>
    protected abstract Task<ScenarioState> Enter(TScenarioArgs args, ILevelCreationScenarioContext context);

    protected sealed override async Task<ILevelCreationScenarioContext> SetupContext()
    {
        // Null settings stop the run here, before any context exists.
        var settings = await GetSettings() ?? throw new InvalidOperationException("The server has refused the editor settings");
        var context = CreateContext();
        context.LevelEditor.LevelEditorSettings = settings.LevelEditorSettings;
        context.PostRecordEditor.PostRecordEditorSettings = settings.PostRecordEditorSettings;
        context.CharacterEditor.CharacterEditorSettings = settings.CharacterEditorSettings;
        return context;
    }

    protected sealed override ITransition SetupEntryTransition() => new EntryTransition(this, InitialArgs);

    protected sealed override Task<IScenarioState[]> SetupStates() => Task.FromResult(GetStatesSetup().States);

    /// <summary>Sets what all these flows have in common, before each one has its say.</summary>
    private sealed class EntryTransition(LevelCreationScenarioBase<TScenarioArgs> scenario, TScenarioArgs args)
        : TransitionBase<ILevelCreationScenarioContext>
    {
        /// <summary>
        /// Holds the enum's default until UpdateContext has finished, so To means nothing before
        /// that.
        /// </summary>
        private ScenarioState _firstState;

        public override ScenarioState To => _firstState;

        protected override async Task UpdateContext()
        {
            Context.OpenedFromPage = args.ExecutedFrom;
            // Null for arguments that aren't LevelCreationScenarioArgs.
            Context.ExecuteVideoMessageCreationScenario = (args as LevelCreationScenarioArgs)?.StartVideoMessageEditorAction;
            Context.LevelEditor.OnMoveBack = ScenarioState.PreviousPageExit;
            Context.PostRecordEditor.CheckIfLevelWasModifiedBeforeExit = true;
            Context.PostRecordEditor.OpeningPipState = new OpeningState(1);
            // Has to come last: Enter may replace the defaults above, as
            // EditLocallySavedLevelScenario does with OnMoveBack, and its answer becomes To.
            _firstState = await scenario.Enter(args, Context);
        }
    }
}
