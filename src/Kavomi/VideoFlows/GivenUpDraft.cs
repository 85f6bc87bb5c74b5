using Common.RavuraAdapter;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.PublishPage;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>
/// On the way to publishing a video becomes a draft. Whoever gives up what he has made must not find it among his drafts.
/// </summary>
public sealed class GivenUpDraft(
    ILevelEditor levelEditor, ILevelService levelService, LevelSaver levelSaver, DraftChoices draftChoices, SnackBarHelper snackBars,
    DraftsPageLocalization texts)
{
    /// <summary>A draft with which the flow began stays as it is.</summary>
    public async void DeleteIfNew(ILevelCreationScenarioContext context)
    {
        var id = levelEditor.CurrentLevel?.Id ?? 0;
        if (id <= 0 || id == context.LevelToStartOver?.Id) return;

        context.SavedDraft = null;
        var result = await levelService.DeleteLevelAsync(id);
        if (result.IsSuccess) draftChoices.Forget(id);
        else if (result.IsError) snackBars.ShowFailSnackBar(texts.DeletionFailedMessage);
    }

    /// <summary>The drafts are as they were when the flow began.</summary>
    public void TakeBack(ILevelCreationScenarioContext context)
    {
        DeleteIfNew(context);
        if (context is { SavedDraft: not null, LevelToStartOver: { } former })
            levelSaver.SaveLevel(former.Clone(), onSaved: null, snackBars.ShowSavingFailed);
    }
}
