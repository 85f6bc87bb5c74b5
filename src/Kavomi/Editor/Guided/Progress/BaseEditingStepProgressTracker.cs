using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Completes the items of a guided step's check list from what the user does, while the step is on the screen.</summary>
public abstract class BaseEditingStepProgressTracker<TProgressStep>(List<TProgressStep> steps) : IInitializable
    where TProgressStep : IProgressStep
{
    public event Action<IProgressStep>? ProgressChanged;

    public IReadOnlyList<TProgressStep> Steps => steps;

    public bool IsInitialized { get; private set; }

    public virtual void Initialize()
    {
        foreach (var step in steps) step.StateChanged += OnStepStateChanged;
        IsInitialized = true;
    }

    public virtual void CleanUp()
    {
        foreach (var step in steps) step.StateChanged -= OnStepStateChanged;
        IsInitialized = false;
    }

    private void OnStepStateChanged(IProgressStep step) => ProgressChanged?.Invoke(step);
}
