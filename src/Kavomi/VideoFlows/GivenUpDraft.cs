using Common;
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.PublishPage;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>
/// On the way to publishing a video becomes a draft. Whoever gives up what he has made must not find it among his drafts.
/// </summary>
public sealed class GivenUpDraft(
    ILevelService levelService, LevelSaver levelSaver, DraftChoices draftChoices, SnackBarHelper snackBars, DraftsPageLocalization texts,
    TempFileManager files, IAuthRavura ravura) : IStartupPrefetch, IUserDataKeeper
{
    /// <summary>Another device has saved the draft, which stays.</summary>
    private const int SAVED_SINCE = 409;

    /// <summary>Drafts as they were, until the server has answered that they are so again: the program may end before that.</summary>
    private readonly KeptLevels _former = new(files, ravura, Constants.FileDefaultPaths.SAVE_FOLDER + "/FormerDrafts.txt");

    /// <summary>For whoever begins anew. A draft that he had before goes on, and gets what he makes next.</summary>
    /// <returns>Whether that becomes another draft.</returns>
    public bool DeleteIfNew(LevelHistory history) => history.IsNew && TakeBack(history);

    /// <summary>The drafts are as they were when the flow began. One stays as it is when nobody knows how it was.</summary>
    /// <returns>Whether they were anything else.</returns>
    public bool TakeBack(LevelHistory history)
    {
        if (history.GiveUp() is not { } sent) return false;

        if (history.FirstDraft is { } former) _ = TakeBack(sent, former.Clone());
        else _ = Delete(sent, history.Start?.Id ?? 0);
        return true;
    }

    void IStartupPrefetch.OnCriticalDataLoaded()
    {
        foreach (var draft in _former.ReadAll().FindAll(_former.IsOwn)) _ = Restore(draft);
    }

    void IUserDataKeeper.DeleteUserData() => _former.RemoveAllOwn();

    private async Task TakeBack(SentLevel sent, Level former)
    {
        former.DraftKey = sent.Copy.DraftKey;
        Guarded.Run(() => _former.Add(former));
        await sent.End; // else what is given up would be saved last
        await Restore(former);
    }

    private async Task Restore(Level former)
    {
        var result = await levelSaver.Save(former);
        if (result.IsCancelled) return; // goes on at the next login, as when no answer comes

        if (result.Level is not { } saved) snackBars.ShowSavingFailed(result.ErrorMessage ?? "");
        else if (saved.Id != former.Id) await Delete(saved.Id, saved.DraftKey); // another device has edited, published or deleted the draft
        if (!result.IsLost) _former.RemoveOwn(draft => draft.DraftKey == former.DraftKey);
    }

    /// <param name="first">The draft with which the flow began stays. If it was gone by then, saving has made another one, which doesn't.</param>
    private async Task Delete(SentLevel sent, long first)
    {
        await sent.End; // else it would come back
        if (first <= 0 || sent.DraftId > 0 && sent.DraftId != first) await Delete(sent.DraftId, sent.Copy.DraftKey);
    }

    private async Task Delete(long id, string? draftKey)
    {
        var result = await levelService.DeleteLevelAsync(id, draftKey);
        if (result.IsSuccess) draftChoices.Forget(id);
        else if (id > 0 && result is { IsError: true, HttpStatusCode: not SAVED_SINCE })
            snackBars.ShowFailSnackBar(texts.DeletionFailedMessage);
    }
}
