using Common.RavuraAdapter;
using Extensions;
using Models;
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
    ILevelService levelService, LevelSaver levelSaver, EditedLevelSaver editedLevelSaver, DraftChoices draftChoices, SnackBarHelper snackBars,
    DraftsPageLocalization texts)
{
    /// <summary>A draft with which the flow began stays as it is.</summary>
    public async void DeleteIfNew(Level level, ILevelCreationScenarioContext context)
    {
        var firstDraft = context.LevelToStartOver?.Id;
        await editedLevelSaver.WhenAnswered(); // may be what makes it a draft
        if (level.Id <= 0 || level.Id == firstDraft) return;

        var result = await levelService.DeleteLevelAsync(level.Id);
        if (result.IsSuccess) draftChoices.Forget(level.Id);
        else if (result.IsError) snackBars.ShowFailSnackBar(texts.DeletionFailedMessage);
    }

    /// <summary>The drafts are as they were when the flow began.</summary>
    public async void TakeBack(Level level, ILevelCreationScenarioContext context)
    {
        var isSaved = context.SavedDraft is not null || context.LevelEditor.HasRecoveredChanges;
        if (!isSaved || context.LevelToStartOver is not { Id: > 0 } former)
        {
            DeleteIfNew(level, context);
            return;
        }

        await editedLevelSaver.WhenAnswered(); // else what is given up would be saved last
        levelSaver.SaveLevel(former.Clone(), onSaved: null, snackBars.ShowSavingFailed);
    }
}
