/*
 * Runs the guided steps as an index into an ordered list of views. InitializeAsync builds a model
 * and a presenter for each view, hides the views and activates the starting step. From then on the
 * current model's MoveNext, MoveBack and MoveToDefault events move the index, and each activation
 * swaps the views, raises Transitioned and then changes the page's state. CleanUp takes views and
 * presenters down again.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <param name="Steps">Those that take part, in no order.</param>
/// <param name="InitialState">Where the flow begins.</param>
public sealed record EditingFlowModel(LevelEditorState[] Steps, LevelEditorState InitialState);

public enum EditingFlowType
{
    CreateChallenge = 0,
    JoinChallenge = 1,
}

/// <summary>Leads the user through the steps before recording, and sets the page's state after each move.</summary>
public sealed class EditingStepsFlowController : Component
{
    /// <summary>In the order of the flow.</summary>
    [Expected] private List<BaseEditingStepView> _views = [];
    [Expected] private ShoppingCartHelper _shoppingCartHelper = null!;
    [Expected] private UserBalanceView _userBalanceView = null!;

    [Inject] private LevelEditorPageModel _levelEditorPageModel = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private CameraPermissionHandler _cameraPermissionHandler = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private LevelEditorWardrobeLocalization _wardrobeTexts = null!;

    private Dictionary<LevelEditorState, EditingStepModel> _models = [];
    private BaseEditingStepPresenter[] _presenters = [];
    private EditingFlowTransitionManager _transitionManager = null!;
    /// <summary>
    /// Counts within AvailableViews, not _views, so it must be set anew whenever AvailableViews is
    /// replaced, as Run does.
    /// </summary>
    private int _currentStepIndex;

    /// <summary>The user went back from the first step.</summary>
    public event Action? ExitRequested;

    /// <summary>Raised before the page's state follows.</summary>
    public event Action<EditingStepModel>? Transitioned;

    public bool IsInitialized { get; private set; }

    public EditingFlowType FlowType { get; private set; }

    public IReadOnlyList<BaseEditingStepView> AvailableViews { get; private set; } = [];

    /// <summary>
    /// The setter hands the three move handlers from the old model to the new one, so only the
    /// current step can move the flow. Setting the same model again returns early, which keeps the
    /// handlers from being attached twice. Setting null only detaches.
    /// </summary>
    public EditingStepModel? CurrentStep
    {
        get;
        private set
        {
            if (field == value) return;

            if (field is { } left)
            {
                left.MoveToDefault -= MoveToDefaultState;
                left.MoveNext -= MoveNextStep;
                left.MoveBack -= MovePreviousStep;
            }

            field = value;
            if (value is null) return;

            value.MoveBack += MovePreviousStep;
            value.MoveNext += MoveNextStep;
            value.MoveToDefault += MoveToDefaultState;
        }
    }

    public async Task InitializeAsync(EditingFlowModel editingFlowModel)
    {
        // CleanUp works on the fields, so it has to run before _models and _presenters are
        // replaced below; afterwards the old presenters could no longer be reached.
        if (IsInitialized) CleanUp();

        IsInitialized = true;
        var startsWithStage = editingFlowModel.InitialState == LevelEditorState.TemplateSetup;
        FlowType = startsWithStage ? EditingFlowType.CreateChallenge : EditingFlowType.JoinChallenge;
        // FindAll keeps the order of _views, so the order in Steps has no effect: Steps of Default
        // and Dressing still give Dressing first if _views lists it first.
        AvailableViews = _views.FindAll(view => editingFlowModel.Steps.Contains(view.State));

        // Views outside the flow get a model and a presenter too, because MoveToDefaultState can
        // enter recording even when Steps does not name it. Each state may occur only once among
        // the views, since ToDictionary throws on a duplicate key.
        _models = _views.ToDictionary(view => view.State, view => new EditingStepModel(view.State));
        _presenters = [.. _views.Select(view => CreatePresenter(view.State))];
        foreach (var (view, presenter) in _views.Zip(_presenters))
        {
            view.Initialize(_models[view.State]);
            presenter.Initialize(_models[view.State], view);
        }

        _transitionManager = new EditingFlowTransitionManager(_views);
        // Awaited before Run, so that the hiding of all views cannot overtake the showing of the
        // first one.
        await _transitionManager.InitializeAsync();
        Run(editingFlowModel.InitialState);
    }

    public void CleanUp()
    {
        foreach (var view in _views.Where(view => view.IsInitialized))
        {
            view.Hide();
            view.CleanUp();
        }

        foreach (var presenter in _presenters) presenter.CleanUp();
        // Detaches the move handlers, and also stops an activation that is still waiting for its
        // transition: its step no longer equals CurrentStep, so it raises nothing.
        CurrentStep = null;
        IsInitialized = false;
    }

    private BaseEditingStepPresenter CreatePresenter(LevelEditorState state) => state switch
    {
        LevelEditorState.TemplateSetup => new SetStageStepPresenter(_ravura, _levelManager),
        LevelEditorState.Dressing => new DressUpStepPresenter(
            _levelManager, _levelEditorPageModel, _shoppingCartHelper, _userBalanceView, _snackBarHelper, _wardrobeTexts),
        LevelEditorState.Default => new RecordingStepPresenter(_levelManager, _cameraPermissionHandler),
        _ => throw new ArgumentOutOfRangeException(nameof(state), state, null),
    };

    private void Run(LevelEditorState initialState)
    {
        // FindIndex gives -1 when the initial state is not among the available views; Max turns
        // that into 0, and the flow begins at its first step.
        _currentStepIndex = Math.Max(0, AvailableViews.ToList().FindIndex(view => view.State == initialState));
        ActivateCurrentState();
    }

    private void MoveNextStep() => Move(forward: true);

    private void MovePreviousStep() => Move(forward: false);

    private void Move(bool forward)
    {
        // Going back from the first step leaves the index alone. Listeners of ExitRequested run
        // before the step is marked, and one that calls CleanUp sets CurrentStep to null, which is
        // why it is checked again afterwards.
        if (!forward && _currentStepIndex == 0)
        {
            ExitRequested?.Invoke();
            if (CurrentStep is { } step) step.IsExiting = true;
            return;
        }

        // The user may have been at the exit, and stayed.
        CurrentStep?.IsExiting = false;
        // Only the upper end needs a limit, since the branch above has dealt with going back from
        // 0. With three views, index 2 stays 2 on a forward move; the step is then activated again
        // without a change of views, and Transitioned is raised once more.
        _currentStepIndex = Math.Min(_currentStepIndex + (forward ? 1 : -1), AvailableViews.Count - 1);
        ActivateCurrentState();
    }

    private void MoveToDefaultState()
    {
        // Recording becomes the only step left, at index 0. Going back from it therefore requests
        // the exit and does not return to the earlier steps.
        AvailableViews = _views.FindAll(view => view.State == LevelEditorState.Default);
        Run(LevelEditorState.Default);
    }

    private async void ActivateCurrentState()
    {
        // The state being left has to be read before CurrentStep is replaced, as SwitchAsync needs
        // both ends. On the first activation it is null, and no view is left.
        var (left, step) = (CurrentStep?.State, _models[AvailableViews[_currentStepIndex].State]);
        CurrentStep = step;
        // Set before Transitioned is raised, because listeners read it there. It is worked out
        // anew each time, as MoveToDefaultState can turn a later step into the first.
        step.IsFirstInFlow = _currentStepIndex == 0;
        await _transitionManager.SwitchAsync(left, step.State);

        // The user may have moved on, or left the editor.
        if (CurrentStep != step) return;

        Transitioned?.Invoke(step);
        _levelEditorPageModel.ChangeStep(step.State);
    }
}
