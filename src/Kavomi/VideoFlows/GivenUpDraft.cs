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
    ILevelService levelService, LevelSaver levelSaver, DraftChoices draftChoices, SnackBarHelper snackBars, DraftsPageLocalization texts)
{
    /// <summary>For whoever begins anew. A draft that he had before goes on, and gets what he makes next.</summary>
    /// <returns>Whether that becomes another draft.</returns>
    public bool DeleteIfNew(LevelHistory history) => history.FirstDraft is null && TryTakeBack(history);

    /// <summary>The drafts are as they were when the flow began.</summary>
    public void TakeBack(LevelHistory history) => TryTakeBack(history);

    private bool TryTakeBack(LevelHistory history)
    {
        if (history.GiveUp() is not { } sent) return false;

        _ = TakeBack(sent, history.FirstDraft);
        return true;
    }

    private async Task TakeBack(Task<SentLevel> sending, Level? former)
    {
        var sent = await sending;
        var id = sent.DraftId;
        if (id is null || id == former?.Id)
        {
            // Saving tells which draft it is, too, when only the answer got lost.
            var level = former?.Clone() ?? sent.Copy;
            level.DraftKey = sent.Copy.DraftKey;
            var result = await levelSaver.Save(level);
            if (!result.IsSuccess && !result.IsCancelled && former is not null) snackBars.ShowSavingFailed(result.ErrorMessage ?? "");
            id = result.Level?.Id;
        }

        if (id is { } made && made != former?.Id) await Delete(made);
    }

    private async Task Delete(long id)
    {
        var result = await levelService.DeleteLevelAsync(id);
        if (result.IsSuccess) draftChoices.Forget(id);
        else if (result.IsError) snackBars.ShowFailSnackBar(texts.DeletionFailedMessage);
    }
}
