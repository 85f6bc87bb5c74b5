/*
 * Binds a step's title and back button to the callback in its model, and swaps the button's images
 * by the step's place in the flow. The header panel hands the EditingStepModel on to the swap,
 * which follows FirstInFlowChanged by itself. Each panel undoes in BeforeCleanUp what it
 * subscribed in OnInitialized, so the two must be called in pairs.
 */
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

public sealed record EditingFlowHeaderModel(string Header, EditingStepModel EditingStepModel, Action MoveBack);

/// <summary>The way back and the title of a step.</summary>
public sealed class EditingFlowHeaderPanel : BaseContextPanel<EditingFlowHeaderModel>
{
    [Expected] private Button _button = null!;
    [Optional] private Label? _headerText;
    [Expected] private EditingFlowStepModelMultiSceneObjectSwap _buttonImageSwap = null!;

    /// <summary>
    /// Does nothing while the panel has no context.
    /// </summary>
    public void MoveBack() => ContextData?.MoveBack();

    protected override void OnInitialized()
    {
        _button.OnClick += MoveBack;
        _headerText?.Text = ContextData!.Header;
        _buttonImageSwap.Initialize(ContextData!.EditingStepModel);
    }

    protected override void BeforeCleanUp()
    {
        _buttonImageSwap.CleanUp();
        _headerText?.Text = "";
        _button.OnClick -= MoveBack;
    }
}

/// <summary>Shows some objects while its step is the first of the flow, and others while it is not.</summary>
public sealed class EditingFlowStepModelMultiSceneObjectSwap : BaseContextPanel<EditingStepModel>
{
    [Optional] private SceneObject[] _isOnSceneObjects = [];
    [Optional] private SceneObject[] _isOffSceneObjects = [];

    protected override void OnInitialized()
    {
        ContextData!.FirstInFlowChanged += Apply;
        // The model raises the event only when the value changes, so the present value is applied
        // once here.
        Apply(ContextData.IsFirstInFlow);
    }

    protected override void BeforeCleanUp() => ContextData!.FirstInFlowChanged -= Apply;

    private void Apply(bool isFirst)
    {
        // Both lists are set on each call: for the first step the "on" objects are active and the
        // "off" objects inactive, for a later step the reverse.
        foreach (var shown in _isOnSceneObjects) shown.SetActive(isFirst);
        foreach (var shown in _isOffSceneObjects) shown.SetActive(!isFirst);
    }
}
