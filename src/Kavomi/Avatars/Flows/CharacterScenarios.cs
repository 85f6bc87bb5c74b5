/*
 * Puts the character pages together into two scenarios, one that creates a character and one that
 * edits an existing one. Each starts with a context of its own, which the entry transition fills
 * from the caller's arguments, and moves through states whose transitions are wired here. Creation
 * leads from race to style and on to the editor, directly or by way of selfie and preview; editing
 * has the editor alone. Both finish in the exit state.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;

namespace Modules.UserScenarios.Implementation.CharacterCreation;

public abstract class CharacterRelatedScenarioBase<T>(Container container)
    : ScenarioBase<T, ICharacterCreationContext>(container) where T : ScenarioArgsBase
{
    /// <summary>
    /// A new context for each setup, so choices of an earlier run do not leak in.
    /// </summary>
    protected override Task<ICharacterCreationContext> SetupContext() =>
        Task.FromResult<ICharacterCreationContext>(new CharacterCreationContext());
}

/// <summary>Begins with the race unless the caller names it.</summary>
public sealed class CreateNewCharacterScenario(Container container, IMetadataProvider metadataProvider)
    : CharacterRelatedScenarioBase<CreateNewCharacterArgs>(container), ICreateNewCharacterScenario, ICreateNewCharacterOnBoardingScenario
{
    protected override ITransition SetupEntryTransition() => new EntryTransition(InitialArgs, metadataProvider);

    protected override Task<IScenarioState[]> SetupStates() => Task.FromResult(Resolve<CharacterCreationStatesSetup>().States);

    private sealed class EntryTransition(CreateNewCharacterArgs args, IMetadataProvider metadataProvider)
        : EntryTransitionBase<ICharacterCreationContext>(args)
    {
        /// <summary>
        /// Reads the arguments and not the context, so the answer is the same before and after
        /// UpdateContext.
        /// </summary>
        public override ScenarioState To => args.RaceId is null ? ScenarioState.RaceSelection : ScenarioState.CombinedStyleSelection;

        protected override Task UpdateContext()
        {
            // First throws if the start pack has no race with this id. Without an id, the race
            // page sets Context.Race later.
            if (args.RaceId is { } raceId) Context.Race = metadataProvider.MetadataStartPack!.GetRaces().First(race => race.Id == raceId);
            (Context.RaceLocked, Context.IsNewCharacter, Context.OnDisplayed) = (args.RaceId is not null, true, args.OnDisplayed);
            return base.UpdateContext();
        }
    }
}

public sealed class CharacterCreationStatesSetup(Container container) : StatesSetupBase(container)
{
    protected override IScenarioState[] SetupStates()
    {
        var race = Resolve<RaceSelectionState>();
        var style = Resolve<CharacterStyleSelectionState>();
        var editor = Resolve<CharacterEditorState>();
        var selfie = Resolve<TakingSelfieState>();
        var preview = Resolve<AvatarPreviewState>();
        var exit = Resolve<PreviousPageExitState>();
        race.MoveBack = new EmptyTransition(exit);
        race.MoveNext = new EmptyTransition(style);
        // The target depends on the context here: the race page, or the exit when the caller named
        // the race.
        style.MoveBack = Resolve<CharacterStyleSelectionMoveBackTransition>();
        style.StyleSelectedTransition = new EmptyTransition(editor);
        style.SelfieSelectedTransition = new EmptyTransition(selfie);
        // Clears the character and the selfie, and leads to the style page even if the editor was
        // reached through the preview.
        editor.MoveBack = Resolve<BackFromCharacterEditorTransition>();
        editor.MoveNext = new EmptyTransition(exit);
        selfie.MoveBack = new EmptyTransition(style);
        selfie.OnSelfieCapturedTransition = new EmptyTransition(preview);
        preview.MoveBack = Resolve<AvatarPreviewToSelfieTakingTransition>();
        preview.MoveNext = new EmptyTransition(editor);
        return [style, race, editor, selfie, preview, exit];
    }
}

public sealed class EditCharacterScenario(Container container)
    : CharacterRelatedScenarioBase<EditCharacterArgs>(container), IEditCharacterScenario
{
    protected override ITransition SetupEntryTransition() => new EntryTransition(InitialArgs);

    protected override Task<IScenarioState[]> SetupStates()
    {
        var editor = Resolve<CharacterEditorState>();
        var exit = Resolve<PreviousPageExitState>();
        // Both ways lead out, for there is no style page here to go back to.
        editor.MoveBack = new EmptyTransition(exit);
        editor.MoveNext = new EmptyTransition(exit);
        return Task.FromResult<IScenarioState[]>([editor, exit]);
    }

    private sealed class EntryTransition(EditCharacterArgs args) : EntryTransitionBase<ICharacterCreationContext>(args)
    {
        public override ScenarioState To => ScenarioState.CharacterEditor;

        /// <summary>
        /// IsNewCharacter keeps its default of false, which tells the editor that the character is
        /// not a new one.
        /// </summary>
        protected override Task UpdateContext()
        {
            (Context.Character, Context.CategoryTypeId, Context.ThemeCollectionId) = (args.Character, args.CategoryTypeId, args.ThemeId);
            return base.UpdateContext();
        }
    }
}
