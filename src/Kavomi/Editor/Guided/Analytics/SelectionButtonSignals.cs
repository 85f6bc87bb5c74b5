/*
 * Carries a tap on a check list button to listeners that do not know the button. Each emitter
 * component has a step type set on it, and its click handler fires a signal record with that type
 * on the injected bus. The analytics emitters subscribe to these records, which
 * EditingFlowInstaller declares.
 */
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A button of a guided step's check list was tapped.</summary>
public sealed record AssetSelectionButtonClickedSignal(AssetSelectionProgressStepType StepType);

public sealed record WardrobeSelectionButtonClickedSignal(WardrobeSelectionProgressStepType StepType);

/// <summary>Stands on a button whose taps are reported.</summary>
public sealed class AssetSelectionButtonClickedSignalEmitter : BaseButton
{
    [Expected] private AssetSelectionProgressStepType _stepType;

    [Inject] private SignalBus _signalBus = null!;

    protected override void OnClickHandler() => _signalBus.Fire(new AssetSelectionButtonClickedSignal(_stepType));
}

public sealed class WardrobeSelectionButtonClickedSignalEmitter : BaseButton
{
    [Expected] private WardrobeSelectionProgressStepType _stepType;

    [Inject] private SignalBus _signalBus = null!;

    protected override void OnClickHandler() => _signalBus.Fire(new WardrobeSelectionButtonClickedSignal(_stepType));
}
