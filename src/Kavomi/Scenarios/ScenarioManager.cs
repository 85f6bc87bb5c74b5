using Models;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Common;

/// <summary>Starts every flow of the program.</summary>
public interface IScenarioManager
{
    event Action<ScenarioState> StateRun;

    void ExecuteOnboarding();

    void ExecuteSignIn();

    void ExecuteLocalSavedLevelEditing(Level locallySaved, Level? original);
}

public interface IOnboardingScenario : IScenario<OnboardingArgs>;

public sealed class OnboardingArgs : ScenarioArgsBase
{
    public bool StartFromSignIn { get; init; }
}

public sealed class ScenarioManager : IScenarioManager
{
    private readonly StateMachine _stateMachine;
    private readonly PageManager _pageManager;
    private readonly Container _container;

    public ScenarioManager(
        StateMachine stateMachine, PageManager pageManager, PopupManager popupManager, SnackBarHelper snackBarHelper, ScenarioLocalization texts, Container container)
    {
        (_stateMachine, _pageManager, _container) = (stateMachine, pageManager, container);
        _stateMachine.StateRun += state => StateRun?.Invoke(state.Type);
        _stateMachine.StartFailed += () =>
        {
            // Whoever asked for the flow may have covered the page until its first one.
            popupManager.ClosePopupByType(PopupType.Loading);
            popupManager.ClosePopupByType(PopupType.SimulatedPageLoading);
            snackBarHelper.ShowFailSnackBar(texts.StartFailed);
        };
    }

    public event Action<ScenarioState>? StateRun;

    public void ExecuteOnboarding() => Execute<IOnboardingScenario, OnboardingArgs>(new OnboardingArgs());

    public void ExecuteSignIn() => Execute<IOnboardingScenario, OnboardingArgs>(new OnboardingArgs { StartFromSignIn = true });

    public void ExecuteLocalSavedLevelEditing(Level locallySaved, Level? original) =>
        Execute<IEditLocallySavedLevelScenario, EditLocalSavedLevelScenarioArgs>(
            new EditLocalSavedLevelScenarioArgs { LocallySavedLevel = locallySaved, OriginalFromServer = original });

    private void Execute<TScenario, TArgs>(TArgs args) where TScenario : class, IScenario<TArgs> where TArgs : ScenarioArgsBase
    {
        args.ExecutedFrom = _pageManager.CurrentPage != null ? _pageManager.CurrentPage.Id : PageId.None;
        var scenario = _container.Resolve<TScenario>();
        scenario.SetArgs(args);
        _stateMachine.Run(scenario);
    }
}

public sealed class ScenarioLocalization : LocalizedTexts
{
    public string StartFailed => Text();
}
