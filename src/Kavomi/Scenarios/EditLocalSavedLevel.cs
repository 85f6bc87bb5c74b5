using Models;

namespace Modules.UserScenarios.Common;

/// <summary>Goes on with a level whose editing ended without a save.</summary>
public interface IEditLocallySavedLevelScenario : IScenario<EditLocalSavedLevelScenarioArgs>;

public sealed class EditLocalSavedLevelScenarioArgs : ScenarioArgsBase
{
    public required Level LocallySavedLevel { get; init; }

    /// <summary>The same level as the server has it; none when it was never saved or could not be loaded.</summary>
    public Level? OriginalFromServer { get; init; }
}
