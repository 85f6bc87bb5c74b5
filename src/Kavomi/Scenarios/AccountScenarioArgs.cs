/*
 * Declares the scenarios for creating and editing a character, for onboarding and for changing a
 * name, each as an interface tied to the arguments it is started with.
 */
using Ravura.Models.ClientServer.Assets;

namespace Modules.UserScenarios.Common;

public interface ICreateNewCharacterScenario : IScenario<CreateNewCharacterArgs>;

/// <summary>
/// Shares its arguments with ICreateNewCharacterScenario, so a change to them reaches both.
/// </summary>
public interface ICreateNewCharacterOnBoardingScenario : IScenario<CreateNewCharacterArgs>;

public interface IEditCharacterScenario : IScenario<EditCharacterArgs>;

public interface IOnboardingScenario : IScenario<OnboardingArgs>;

public interface IEditNameScenario : IScenario<EditNameArgs>;

public sealed class CreateNewCharacterArgs : ScenarioArgsBase
{
    public long? RaceId { get; init; }
    public Action? OnDisplayed { get; init; }
}

public sealed class EditCharacterArgs : ScenarioArgsBase
{
    /// <summary>
    /// The compiler demands a character from whoever creates these arguments, while category and
    /// theme may stay null.
    /// </summary>
    public required CharacterFullInfo Character { get; init; }
    public long? CategoryTypeId { get; init; }
    public long? ThemeId { get; init; }
}

public sealed class OnboardingArgs : ScenarioArgsBase
{
    public bool StartFromSignIn { get; init; }
}

public sealed class EditNameArgs : ScenarioArgsBase;
