/*
 * Counts how many items of a guided step's check list are done. The base class works the numbers
 * out from the items at each read and raises ProgressChanged when an item's state changes, which
 * it hears between Initialize and CleanUp. Optional items stay in Steps and raise the event too,
 * but do not enter the counts. The two sealed classes only fix the item type.
 */
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>How far the user has come with the check list of one guided step.</summary>
public interface IEditingFlowStepProgress<out TProgressStep> : IInitializable
{
    event Action ProgressChanged;

    IReadOnlyList<TProgressStep> Steps { get; }

    /// <summary>
    /// A list with nothing but optional items counts as completed, 0 of 0.
    /// </summary>
    bool IsCompleted => CompletedStepsCount == StepsCount;

    int StepsCount { get; }

    int CompletedStepsCount { get; }

    /// <summary>The first open one, or the last when all are done.</summary>
    TProgressStep CurrentStep { get; }
}

public abstract class EditingFlowStepProgress<TProgressStep>(List<TProgressStep> steps) : IEditingFlowStepProgress<TProgressStep>
    where TProgressStep : IProgressStep
{
    public event Action? ProgressChanged;

    public IReadOnlyList<TProgressStep> Steps => steps;

    public bool IsInitialized { get; private set; }

    public int StepsCount => Needed.Length;

    public int CompletedStepsCount => Needed.Count(step => step.IsCompleted);

    /// <summary>
    /// Needs at least one item that is not optional, because Needed[^1] throws on an empty array.
    /// With items done, open, open it gives the second.
    /// </summary>
    public TProgressStep CurrentStep => Needed.FirstOrDefault(step => !step.IsCompleted) ?? Needed[^1];

    private TProgressStep[] Needed => [.. steps.Where(step => !step.IsOptional)];

    public void Initialize()
    {
        foreach (var step in steps) step.StateChanged += OnStepChanged;
        IsInitialized = true;
    }

    public void CleanUp()
    {
        foreach (var step in steps)
        {
            // Reset comes before the handler is removed, so a change that it raises still reaches
            // the listeners of ProgressChanged.
            step.Reset();
            step.StateChanged -= OnStepChanged;
        }

        IsInitialized = false;
    }

    private void OnStepChanged(IProgressStep step) => ProgressChanged?.Invoke();
}

public sealed class TemplateSetupStepProgress(List<SelectAssetProgressStep> steps)
    : EditingFlowStepProgress<SelectAssetProgressStep>(steps);

public sealed class DressUpStepProgress(List<SelectWardrobeProgressStep> steps)
    : EditingFlowStepProgress<SelectWardrobeProgressStep>(steps);
