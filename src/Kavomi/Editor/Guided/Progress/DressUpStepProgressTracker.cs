/*
 * Ticks off the dress-up check list from what is put on in the wardrobe editor. Initialize lets
 * the base class forward the items' changes first and then subscribes to the page model and the
 * wardrobe editor; CleanUp undoes this in reverse. A chosen item, or each item of a chosen outfit,
 * is matched to a check list item by its category id and completes it.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Follows what the user puts on in the dress-up view.</summary>
public sealed class DressUpStepProgressTracker(
    LevelEditorPageModel levelEditorPageModel, UmaLevelEditor umaLevelEditor, List<SelectWardrobeProgressStep> steps)
    : BaseEditingStepProgressTracker<SelectWardrobeProgressStep>(steps)
{
    /// <summary>
    /// One check list item may cover several categories: if it holds the ids 3 and 4, both keys
    /// lead to the same step. A category may belong to one item only, since ToDictionary throws on
    /// a duplicate key.
    /// </summary>
    private readonly Dictionary<long, SelectWardrobeProgressStep> _stepsByCategory = steps
        .SelectMany(step => step.CategoryData.WardrobeCategories, (step, category) => (category.CategoryId, step))
        .ToDictionary(entry => entry.CategoryId, entry => entry.step);

    public override void Initialize()
    {
        base.Initialize();
        levelEditorPageModel.StateChanged += OnLevelEditorStateChanged;
        umaLevelEditor.WardrobeEntityChanged += OnWardrobeEntityChanged;
        umaLevelEditor.OutfitSelected += OnOutfitSelected;
    }

    public override void CleanUp()
    {
        umaLevelEditor.OutfitSelected -= OnOutfitSelected;
        umaLevelEditor.WardrobeEntityChanged -= OnWardrobeEntityChanged;
        levelEditorPageModel.StateChanged -= OnLevelEditorStateChanged;
        base.CleanUp();
    }

    /// <summary>Only the first change after the step has come counts: a flow that is already at recording has no dressing to do.</summary>
    private void OnLevelEditorStateChanged(LevelEditorState state)
    {
        // The handler takes itself off at its first call. The later removal in CleanUp then finds
        // nothing to remove, which is harmless for an event.
        levelEditorPageModel.StateChanged -= OnLevelEditorStateChanged;
        if (levelEditorPageModel.EditorState != LevelEditorState.Default) return;

        foreach (var step in Steps) step.Complete();
    }

    private void OnWardrobeEntityChanged(IEntity entity)
    {
        if (entity is WardrobeShortInfo item) CompleteStepOf(item.WardrobeCategoryId);
    }

    /// <summary>An outfit takes off everything else.</summary>
    private void OnOutfitSelected(OutfitFullInfo outfit)
    {
        // The reset has to come first, or it would undo the items completed below. An outfit with
        // hair alone leaves only the hair item completed, and one without a wardrobe list leaves
        // all open.
        foreach (var step in Steps) step.Reset();
        foreach (var item in outfit.Wardrobes ?? []) CompleteStepOf(item.WardrobeCategoryId);
    }

    /// <summary>
    /// A category that no check list item covers is passed over.
    /// </summary>
    private void CompleteStepOf(long categoryId) => _stepsByCategory.GetValueOrDefault(categoryId)?.Complete();
}
