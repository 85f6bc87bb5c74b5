/*
 * Keeps an arrow at the button the user should tap next. The base class finds the open item in the
 * tracker's Steps and asks GetNextTarget for its button, which the two sealed classes look up by
 * step type in their configured lists. The arrow moves whenever the tracker reports a change, and
 * also after each enabling, since changes alone would not place it at the start.
 */
using System.Collections;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Points at the button of the first open item of a check list. It slides sideways only, and hides when nothing is open.</summary>
public abstract class BasePointingArrowController<TProgressTracker, TProgressStep> : BaseContextlessPanel
    where TProgressTracker : BaseEditingStepProgressTracker<TProgressStep>
    where TProgressStep : IProgressStep
{
    [Expected] private SceneObject _pointingArrow = null!;

    [Inject] private TProgressTracker _progressTracker = null!;

    protected override void OnInitialized() => _progressTracker.ProgressChanged += OnProgressChanged;

    protected override void BeforeCleanUp() => _progressTracker.ProgressChanged -= OnProgressChanged;

    protected abstract Component? GetNextTarget(TProgressStep step);

    /// <summary>The step came, or a panel over it has closed.</summary>
    protected override void OnEnabled() => StartRoutine(MoveAfterLayout());

    private void OnProgressChanged(IProgressStep step) => MoveToNextPosition();

    /// <summary>
    /// Waits for the end of the frame so that the layout has placed the buttons; read earlier, a
    /// target's position could still be the one from before the layout.
    /// </summary>
    private IEnumerator MoveAfterLayout()
    {
        yield return Wait.EndOfFrame;
        MoveToNextPosition();
    }

    private void MoveToNextPosition()
    {
        // Takes the first match in list order and skips optional items: with SetLocation completed
        // and Sound optional, nothing is open and the arrow hides.
        var open = _progressTracker.Steps.FirstOrDefault(step => step is { IsCompleted: false, IsOptional: false });
        var target = open is null ? null : GetNextTarget(open);
        // The arrow hides as well when an item is open but the subclass finds no button for it.
        _pointingArrow.SetActive(target is not null);
        if (target is null) return;

        var arrow = _pointingArrow.Transform;
        // The with expression replaces X alone, so the arrow keeps the height at which it was
        // placed.
        arrow.Position = arrow.Position with { X = target.Transform.Position.X };
    }
}

public sealed class TemplateSetupPointingArrowController
    : BasePointingArrowController<TemplateSetupProgressTracker, SelectAssetProgressStep>
{
    [Expected] private List<TemplateSetupProgressTrackerEventHandler> _eventHandlers = [];

    /// <summary>
    /// Find gives null when no handler has the item's type, and the base class then hides the
    /// arrow.
    /// </summary>
    protected override Component? GetNextTarget(SelectAssetProgressStep step) =>
        _eventHandlers.Find(handler => handler.StepType == step.StepType);
}

public sealed class DressUpPointingArrowController : BasePointingArrowController<DressUpStepProgressTracker, SelectWardrobeProgressStep>
{
    [Expected] private List<CreateNewOutfitButton> _wardrobeButtons = [];

    protected override Component? GetNextTarget(SelectWardrobeProgressStep step) =>
        _wardrobeButtons.Find(button => button.ProgressStepType == step.StepType);
}
