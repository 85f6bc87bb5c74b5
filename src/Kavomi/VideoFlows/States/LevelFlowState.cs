using System.Runtime.CompilerServices;
using Modules.UserScenarios.Common;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>A state of a level-creation flow. Its slots are filled by a navigation setup, which may leave some empty.</summary>
public abstract class LevelFlowState : StateBase<ILevelCreationScenarioContext>, IResolvable
{
    protected static ITransition[] Filled(params ITransition?[] slots) => [.. slots.OfType<ITransition>()];

    /// <summary>The user stays where they are when the slot is empty, or its transition fails or is cancelled.</summary>
    protected async void Follow(ITransition? slot, [CallerArgumentExpression(nameof(slot))] string name = "")
    {
        if (slot is null)
        {
            Log.Error($"{GetType().Name} has no transition {name} in this flow");
            return;
        }

        try
        {
            await slot.Run();
        }
        catch (OperationCanceledException exception)
        {
            Log.Info(exception.Message);
        }
    }
}
