/*
 * Raises events for showing, hiding, going back and going on, so that a presenter can react
 * without knowing the controls. The header receives OnMoveBack as a callback at initialization,
 * while the next button is wired only between activation and deactivation. The two transitions
 * return tasks that a caller can await before it goes on with the flow.
 */
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The controls of one step: its header, and the button that leads on.</summary>
public abstract class BaseEditingStepView : BaseContextView<EditingStepModel>
{
    [Optional] private Button? _nextButton;
    [Expected] private EditingFlowHeaderPanel _header = null!;

    /// <summary>Played forwards when the step comes, backwards when it goes.</summary>
    [Optional] private AnimationSequencer? _transition;

    [Inject] private EditingFlowLocalization _localization = null!;

    public event Action? Shown;

    public event Action? Hidden;

    public event Action? MoveBack;

    public event Action? MoveNext;

    public abstract LevelEditorState State { get; }

    public Task TransitInAsync(bool instant)
    {
        // Without a sequencer, or when instant, the code below jumps to the end state and returns
        // a finished task, so callers can await either way.
        if (_transition is not null && !instant) return Play(done => _transition.PlayForwards(onComplete: done));

        _transition?.SetTime(double.MaxValue);
        return Task.CompletedTask;
    }

    public Task TransitOutAsync(bool instant)
    {
        if (_transition is not null && !instant) return Play(done => _transition.PlayBackwards(onComplete: done));

        _transition?.SetTime(0);
        return Task.CompletedTask;
    }

    protected override void OnInitialized() =>
        _header.Initialize(new EditingFlowHeaderModel(_localization.GetHeader(State), ContextData!, OnMoveBack));

    protected override void BeforeCleanUp() => _header.CleanUp();

    /// <summary>
    /// For a step without a next button the null-conditional subscription does nothing, and
    /// OnMoveNext is then not reached from here.
    /// </summary>
    protected override void OnActivated() => _nextButton?.OnClick += OnMoveNext;

    protected override void OnDeactivated() => _nextButton?.OnClick -= OnMoveNext;

    protected override void OnShow() => Shown?.Invoke();

    protected override void OnHide() => Hidden?.Invoke();

    protected virtual void OnMoveBack() => MoveBack?.Invoke();

    protected virtual void OnMoveNext() => MoveNext?.Invoke();

    private static Task Play(Action<Action> play)
    {
        // Turns the sequencer's callback into a task. The callback must come exactly once:
        // SetResult throws on a second call, and without any call the awaiting code never resumes.
        var played = new TaskCompletionSource();
        play(played.SetResult);
        return played.Task;
    }
}
