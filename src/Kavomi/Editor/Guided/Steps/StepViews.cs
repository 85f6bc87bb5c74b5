using Extensions;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A step with a check list: a panel says what comes next, and an arrow points at it.</summary>
public abstract class CheckListStepView<TProgressStep, TProgress, TProgressTracker> : BaseEditingStepView
    where TProgressStep : IProgressStep
    where TProgress : EditingFlowStepProgress<TProgressStep>
    where TProgressTracker : BaseEditingStepProgressTracker<TProgressStep>
{
    [Expected] private BasePointingArrowController<TProgressTracker, TProgressStep> _pointingArrowController = null!;
    [Expected] private BaseEditingStepProgressPanel<TProgressStep> _progressPanel = null!;

    [Inject] private TProgress _progress = null!;
    [Inject] private TProgressTracker _progressTracker = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _progress.Initialize();
        _pointingArrowController.Initialize();
        _progressPanel.Initialize(_progress);
    }

    protected override void BeforeCleanUp()
    {
        base.BeforeCleanUp();
        _progress.CleanUp();
        if (_pointingArrowController.IsInitialized) _pointingArrowController.CleanUp();
        _progressPanel.CleanUp();
    }

    protected override void OnShow()
    {
        base.OnShow();
        _progressTracker.Initialize();
    }

    protected override void OnHide()
    {
        base.OnHide();
        _progressTracker.CleanUp();
    }
}

/// <summary>The user picks a place and a sound. The places open by themselves the first time.</summary>
public sealed class TemplateSetupStepView
    : CheckListStepView<SelectAssetProgressStep, TemplateSetupStepProgress, TemplateSetupProgressTracker>
{
    [Expected] private SceneObject _title = null!;

    [Inject] private MusicSelectionPageModel _musicSelectionPageModel = null!;
    [Inject] private LevelEditorPageModel _levelEditorPageModel = null!;

    public override LevelEditorState State => LevelEditorState.TemplateSetup;

    private bool IsFirstOpen { get; set; } = true;

    protected override void OnShow()
    {
        base.OnShow();
        _musicSelectionPageModel.SkipAllowed = true;
        _title.SetActive(true);
        _levelEditorPageModel.StateChanged += OnStateChanged;
    }

    protected override void OnHide()
    {
        base.OnHide();
        _levelEditorPageModel.StateChanged -= OnStateChanged;
        _title.SetActive(false);
        _musicSelectionPageModel.SkipAllowed = false;
    }

    private void OnStateChanged(LevelEditorState state)
    {
        if (state == LevelEditorState.TemplateSetup && IsFirstOpen)
        {
            IsFirstOpen = false;
            _levelEditorPageModel.OnSetLocationsButtonClicked();
        }

        _title.SetActive(IsTitleShown(_levelEditorPageModel.EditorState));
    }

    /// <summary>The title also stands above the places.</summary>
    private bool IsTitleShown(LevelEditorState state) => state == LevelEditorState.TemplateSetup
        || state == LevelEditorState.PurchasableAssetSelection && _levelEditorPageModel.CurrentAssetType == DbModelType.SetLocation;
}

/// <summary>The user dresses his character, led from one kind of clothes to the next.</summary>
public sealed class DressUpStepView : CheckListStepView<SelectWardrobeProgressStep, DressUpStepProgress, DressUpStepProgressTracker>
{
    public override LevelEditorState State => LevelEditorState.Dressing;
}

/// <summary>The user records takes. Most of the controls belong to the page; here stand those that only this step has.</summary>
public sealed class RecordingStepView : BaseEditingStepView
{
    [Expected] private FaceTrackingToggleButton _faceTrackingToggle = null!;

    public override LevelEditorState State => LevelEditorState.Default;

    public void RefreshFaceTrackStatus() => _faceTrackingToggle.RefreshFaceTrackStatus();
}
