using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Follows the place and the music that the user brings into the event.</summary>
public sealed class TemplateSetupProgressTracker(
    LevelEditorPageModel pageModel, ILevelEditor levelManager, MusicSelectionPageModel musicSelectionPageModel,
    List<SelectAssetProgressStep> steps) : BaseEditingStepProgressTracker<SelectAssetProgressStep>(steps)
{
    public override void Initialize()
    {
        base.Initialize();
        levelManager.AssetLoaded += OnAssetLoaded;
        musicSelectionPageModel.SkipRequested += OnMusicSelectionSkipRequested;
    }

    public override void CleanUp()
    {
        musicSelectionPageModel.SkipRequested -= OnMusicSelectionSkipRequested;
        levelManager.AssetLoaded -= OnAssetLoaded;
        base.CleanUp();
    }

    public bool IsStepCompleted(AssetSelectionProgressStepType stepType) => Find(stepType)?.IsCompleted == true;

    private void OnAssetLoaded(IEntity entity)
    {
        if (entity is SetLocationFullInfo) CompleteStep(AssetSelectionProgressStepType.SetLocation);
        else if (entity is IPlayableMusic) CompleteStep(AssetSelectionProgressStepType.Sound);
    }

    private void OnMusicSelectionSkipRequested() => CompleteStep(AssetSelectionProgressStepType.Sound);

    /// <summary>What loads before the page has a state was not chosen by the user.</summary>
    private void CompleteStep(AssetSelectionProgressStepType stepType)
    {
        if (pageModel.EditorState != LevelEditorState.None) Find(stepType)?.Validate(stepType);
    }

    private SelectAssetProgressStep? Find(AssetSelectionProgressStepType stepType) =>
        Steps.FirstOrDefault(step => step.StepType == stepType);
}
