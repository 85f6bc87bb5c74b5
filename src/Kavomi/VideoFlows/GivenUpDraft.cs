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
    ILevelService levelService, ILevelRavura ravura, LevelSaver levelSaver, DraftChoices draftChoices, SnackBarHelper snackBars,
    DraftsPageLocalization texts)
{
    /// <summary>A draft with which the flow began stays as it is.</summary>
    public async void DeleteIfNew(LevelHistory history)
    {
        var firstDraft = history.Start?.Id;
        if (await history.GiveUpDraft() is not { } sent) return;

        // Perhaps only the answer was lost.
        var id = sent.Level.Id > 0 ? sent.Level.Id : (await ravura.FindDraftOf(SentDraft.Of(sent.Copy, sent.SentAt))).Model;
        if (id <= 0 || id == firstDraft) return;

        var result = await levelService.DeleteLevelAsync(id);
        if (result.IsSuccess) draftChoices.Forget(id);
        else if (result.IsError) snackBars.ShowFailSnackBar(texts.DeletionFailedMessage);
    }

    /// <summary>The drafts are as they were when the flow began.</summary>
    public async void TakeBack(LevelHistory history)
    {
        if (history.Draft == history.Start || history.Start is not { Id: > 0 } former)
        {
            DeleteIfNew(history);
            return;
        }

        var (sent, earlier) = (await history.GiveUpDraft(), former.Clone()); // else what is given up would be saved last
        if (sent is not null) earlier.Id = sent.Level.Id; // another one when the first was deleted on another device meanwhile
        levelSaver.SaveLevel(earlier, onSaved: null, snackBars.ShowSavingFailed);
    }
}
