/*
 * Keeps a checkmark and its animation in line with one item of the template setup tracker. On
 * enabling, it takes over the item's present state without playing anything, which also covers
 * changes made while it was disabled. Until it is disabled it then follows ProgressChanged,
 * playing forwards on completion and backwards when the item opens again.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>Ticks a button of the first step off when its item is done.</summary>
public sealed class TemplateSetupProgressTrackerEventHandler : Component
{
    [Expected] private SceneObject _checkmark = null!;
    [Expected] private AnimationSequencer _animationSequencer = null!;

    [Inject] private TemplateSetupProgressTracker _progressTracker = null!;

    [Expected] public AssetSelectionProgressStepType StepType { get; private set; }

    protected override void OnEnabled()
    {
        var isCompleted = _progressTracker.IsStepCompleted(StepType);
        _checkmark.SetActive(isCompleted);
        _animationSequencer.SetTime(isCompleted ? double.MaxValue : 0);
        _progressTracker.ProgressChanged += OnProgressChanged;
    }

    protected override void OnDisabled() => _progressTracker.ProgressChanged -= OnProgressChanged;

    private void OnProgressChanged(IProgressStep step)
    {
        // The tracker reports changes of its other items too: with StepType Sound, a change of
        // SetLocation ends here.
        if (step is SelectAssetProgressStep asset && asset.StepType != StepType) return;

        _checkmark.SetActive(step.IsCompleted);
        if (step.IsCompleted) _animationSequencer.PlayForwards();
        else _animationSequencer.PlayBackwards();
    }
}
