using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Follows the place that the user brings into the event, and whether it has music.</summary>
public sealed class TemplateSetupProgressTracker(
    LevelEditorPageModel pageModel, ILevelEditor levelManager, MusicSelectionPageModel musicSelectionPageModel,
    List<SelectAssetProgressStep> steps) : BaseEditingStepProgressTracker<SelectAssetProgressStep>(steps)
{
    public override void Initialize()
    {
        base.Initialize();
        levelManager.AssetLoaded += OnAssetLoaded;
        levelManager.SongChanged += CompleteSound;
        musicSelectionPageModel.SkipRequested += CompleteSound;

        // Whoever begins with a sound, such as that of a video, need not choose it again.
        if (levelManager.TargetEvent?.HasMusic() == true) CompleteSound();
    }

    public override void CleanUp()
    {
        musicSelectionPageModel.SkipRequested -= CompleteSound;
        levelManager.SongChanged -= CompleteSound;
        levelManager.AssetLoaded -= OnAssetLoaded;
        base.CleanUp();
    }

    public bool IsStepCompleted(AssetSelectionProgressStepType stepType) => Find(stepType)?.IsCompleted == true;

    /// <summary>What loads before the page has a state was not chosen by the user.</summary>
    private void OnAssetLoaded(IEntity entity)
    {
        if (entity is SetLocationFullInfo && pageModel.EditorState != LevelEditorState.None)
            CompleteStep(AssetSelectionProgressStepType.SetLocation);
    }

    private void CompleteSound() => CompleteStep(AssetSelectionProgressStepType.Sound);

    private void CompleteStep(AssetSelectionProgressStepType stepType) => Find(stepType)?.Validate(stepType);

    private SelectAssetProgressStep? Find(AssetSelectionProgressStepType stepType) =>
        Steps.FirstOrDefault(step => step.StepType == stepType);
}
