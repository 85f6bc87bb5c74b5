/*
 * Tells the user which item of a guided step comes next and swaps that text for the next-button
 * group once the progress is complete. The base panel listens to ProgressChanged from
 * initialization until completion or clean-up, and asks its subclass for the text at each change.
 * The subclasses turn the type of the current step into a localized line; the dress-up one also
 * runs the shopping cart info for as long as it is itself initialized.
 */
using UIManaging.Common;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Says what to do next, and once all is done shows the way on in its place.</summary>
public abstract class BaseEditingStepProgressPanel<TProgressStep> : BaseContextPanel<IEditingFlowStepProgress<TProgressStep>>
{
    [Expected] private Label _stepDescription = null!;
    [Expected] private SceneObject _nextButtonGroup = null!;

    [Inject] protected EditingFlowLocalization Localization = null!;

    protected override void OnInitialized()
    {
        ContextData!.ProgressChanged += OnStepCompleted;
        ShowNextButton(false);
        // Called by hand because the event only tells of later changes. It has to follow
        // ShowNextButton(false), or a progress that is already complete would have its button
        // group hidden again.
        OnStepCompleted();
    }

    protected override void BeforeCleanUp() => ContextData!.ProgressChanged -= OnStepCompleted;

    protected abstract string GetStepDescription();

    /// <summary>The way on stays open, also when an outfit takes off what was done.</summary>
    private void OnStepCompleted()
    {
        // The text is fetched before the check for completion, so CurrentStep must yield a step
        // even when all are done.
        _stepDescription.Text = GetStepDescription();
        if (!ContextData!.IsCompleted) return;

        // From here on no change reaches the panel, so a step that opens again can't hide the
        // button group. The second removal in BeforeCleanUp then does nothing.
        ContextData.ProgressChanged -= OnStepCompleted;
        ShowNextButton(true);
    }

    private void ShowNextButton(bool isShown)
    {
        _stepDescription.SceneObject.SetActive(!isShown);
        _nextButtonGroup.SetActive(isShown);
    }
}

public sealed class TemplateSetupProgressPanel : BaseEditingStepProgressPanel<SelectAssetProgressStep>
{
    protected override string GetStepDescription() => Localization.GetTemplateSetupStepDescription(ContextData!.CurrentStep.StepType);
}

public sealed class DressUpProgressPanel : BaseEditingStepProgressPanel<SelectWardrobeProgressStep>
{
    [Expected] private ShoppingCartInfo _shoppingCartInfo = null!;

    [Inject] private UmaLevelEditor _dressUpView = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _shoppingCartInfo.Initialize(_dressUpView.ShoppingCartInfoModel);
    }

    protected override void BeforeCleanUp()
    {
        base.BeforeCleanUp();
        _shoppingCartInfo.CleanUp();
    }

    protected override string GetStepDescription() => Localization.GetDressUpStepDescription(ContextData!.CurrentStep.StepType);
}
