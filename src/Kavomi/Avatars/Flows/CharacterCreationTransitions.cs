/*
 * Decides where a step back in the character flow leads and which choices are wiped from the
 * shared context on the way, so that a later step does not pick up stale ones.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;

namespace Modules.UserScenarios.Implementation.CharacterCreation;

public sealed class CharacterStyleSelectionMoveBackTransition : TransitionBase<ICharacterCreationContext>, IResolvable
{
    public override ScenarioState To => Context.RaceLocked ? ScenarioState.PreviousPageExit : ScenarioState.RaceSelection;

    protected override Task UpdateContext() => Task.CompletedTask;
}

/// <summary>Whatever is chosen next is a new character, also when one was saved on the way.</summary>
public sealed class BackFromCharacterEditorTransition : TransitionBase<ICharacterCreationContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.CombinedStyleSelection;

    protected override Task UpdateContext()
    {
        // Must come before the selfie is cleared, since its presence tells which mode the user
        // came by.
        Context.SelectedCreateMode = Context.JsonSelfie is null ? CreateMode.Preset : CreateMode.Selfie;
        (Context.JsonSelfie, Context.Character, Context.IsNewCharacter) = (null, null, true);
        return Task.CompletedTask;
    }
}

public sealed class AvatarPreviewToSelfieTakingTransition : TransitionBase<ICharacterCreationContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.TakingSelfie;

    protected override Task UpdateContext()
    {
        // Otherwise a later return from the editor, reached with a preset, would still choose the
        // Selfie mode.
        Context.JsonSelfie = null;
        return Task.CompletedTask;
    }
}
