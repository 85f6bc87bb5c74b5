/*
 * Turns what happens in the guided editor into analytics events. Each emitter attaches its
 * handlers in Initialize: the first two listen to the signal bus for taps and to a progress
 * tracker for finished items, the third to the flow controller, the wardrobe panel and the level
 * editor. A handler filters what it hears, builds an event object and passes it to Emit of the
 * base class. Dispose takes the same handlers off in reverse order.
 */
using Modules.Amplitude;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Reports what is tapped in the first step, and what gets done there.</summary>
public sealed class TemplateSetupStepAmplitudeEventSignalEmitter(SignalBus signalBus, TemplateSetupProgressTracker progressTracker)
    : BaseAmplitudeEventSignalEmitter(signalBus)
{
    private readonly SignalBus _signalBus = signalBus;

    public override void Initialize()
    {
        _signalBus.Subscribe<AssetSelectionButtonClickedSignal>(OnSelectionButtonClicked);
        progressTracker.ProgressChanged += OnProgressChanged;
    }

    public override void Dispose()
    {
        progressTracker.ProgressChanged -= OnProgressChanged;
        _signalBus.Unsubscribe<AssetSelectionButtonClickedSignal>(OnSelectionButtonClicked);
    }

    /// <summary>
    /// The button name becomes part of the event's name: a tap on the Sound item is sent as
    /// "sound_button_clicked".
    /// </summary>
    private void OnSelectionButtonClicked(AssetSelectionButtonClickedSignal signal) =>
        Emit(new SelectionButtonClickedAmplitudeEvent(signal.StepType.GetAssetSelectionButtonName()));

    /// <summary>
    /// The tracker forwards each state change of an item, so the pattern has to pick out those that
    /// are completed now. The second argument is therefore true in each event sent from here.
    /// </summary>
    private void OnProgressChanged(IProgressStep step)
    {
        if (step is SelectAssetProgressStep { IsCompleted: true } asset)
            Emit(new TemplateSetupProgressChangedAmplitudeEvent(asset.StepType.GetAssetSelectionButtonName(), asset.IsCompleted));
    }
}

/// <summary>The same for the dress-up step.</summary>
public sealed class DressUpStepAmplitudeEventSignalEmitter(SignalBus signalBus, DressUpStepProgressTracker progressTracker)
    : BaseAmplitudeEventSignalEmitter(signalBus)
{
    private readonly SignalBus _signalBus = signalBus;

    public override void Initialize()
    {
        _signalBus.Subscribe<WardrobeSelectionButtonClickedSignal>(OnSelectionButtonClicked);
        progressTracker.ProgressChanged += OnProgressChanged;
    }

    public override void Dispose()
    {
        progressTracker.ProgressChanged -= OnProgressChanged;
        _signalBus.Unsubscribe<WardrobeSelectionButtonClickedSignal>(OnSelectionButtonClicked);
    }

    private void OnSelectionButtonClicked(WardrobeSelectionButtonClickedSignal signal)
    {
        // The lookup gives null for a type without a button name. The pattern then skips the
        // event, which would otherwise go out under the bare name "_clicked".
        if (signal.StepType.GetWardrobeSelectionButtonName() is { } name) Emit(new SelectionButtonClickedAmplitudeEvent(name));
    }

    private void OnProgressChanged(IProgressStep step)
    {
        // Both conditions must hold: the item is completed now, and its type has a button name.
        // Completing a Nails item changes the check list but sends nothing.
        if (step is SelectWardrobeProgressStep { IsCompleted: true } wardrobe && wardrobe.StepType.GetWardrobeSelectionButtonName() is { } name)
            Emit(new DressUpProgressChangedAmplitudeEvent(name, wardrobe.IsCompleted));
    }
}

/// <summary>Reports which guided page the user is on, and which template he uses.</summary>
public sealed class EditingFlowPageChangedAmplitudeEventSignalEmitter(
    SignalBus signalBus,
    EditingStepsFlowController editingStepsFlowController,
    UmaLevelEditorPanelModel umaLevelEditorPanelModel,
    ILevelEditor levelManager) : BaseAmplitudeEventSignalEmitter(signalBus)
{
    public override void Initialize()
    {
        editingStepsFlowController.Transitioned += OnStepChanged;
        umaLevelEditorPanelModel.PanelOpened += OnWardrobePanelOpened;
        umaLevelEditorPanelModel.PanelClosed += OnWardrobePanelClosed;
        levelManager.TemplateApplied += OnTemplateApplied;
    }

    public override void Dispose()
    {
        levelManager.TemplateApplied -= OnTemplateApplied;
        umaLevelEditorPanelModel.PanelClosed -= OnWardrobePanelClosed;
        umaLevelEditorPanelModel.PanelOpened -= OnWardrobePanelOpened;
        editingStepsFlowController.Transitioned -= OnStepChanged;
    }

    private void OnStepChanged(EditingStepModel step)
    {
        // Dressing is reported from here only when the flow begins with it. In a flow that begins
        // with TemplateSetup, entering Dressing sends nothing, and the page events of that step
        // come from the two panel handlers below. This relies on the controller setting
        // IsFirstInFlow before it raises Transitioned.
        if (step.State != LevelEditorState.Dressing || step.IsFirstInFlow) Report(step.State);
    }

    /// <summary>
    /// An open panel counts as a page of its own, "DressUpWardrobe", and closing it as a return to
    /// "DressUpPreview", although the flow's step stays Dressing all the while.
    /// </summary>
    private void OnWardrobePanelOpened() => ReportWhileDressing(LevelEditorState.PurchasableAssetSelection);

    private void OnWardrobePanelClosed() => ReportWhileDressing(LevelEditorState.Dressing);

    private void OnTemplateApplied(ApplyingTemplateArgs args) => Emit(new EditingFlowTemplateAppliedAmplitudeEvent(args));

    private void ReportWhileDressing(LevelEditorState state)
    {
        // The panel may also open or close outside the dress-up step, and that is not reported.
        // Without a current step, as after the controller's CleanUp, the comparison is false and
        // nothing is sent.
        if (editingStepsFlowController.CurrentStep?.State == LevelEditorState.Dressing) Report(state);
    }

    /// <summary>
    /// The flow type is read at the moment of sending, so it is the one set by the controller's
    /// latest InitializeAsync.
    /// </summary>
    private void Report(LevelEditorState state) =>
        Emit(new EditingFlowStepChangeAmplitudeEvent(state, editingStepsFlowController.FlowType));
}
