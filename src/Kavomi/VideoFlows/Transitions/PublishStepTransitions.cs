/*
 * Leads from the post-record editor to the publish step, from there to a preview and back, and out
 * of the flow with a draft. The level manager holds the current level, and Context.LevelData is
 * set from it on the way to publishing and on the way back to editing. The two preview transitions
 * share SaveEventThumbnails: the first sets it, the second acts on it and clears it. Requests
 * whose outcome doesn't affect the destination are started without waiting.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using UIManaging.Localization;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

/// <summary>The post-record editor has saved the level and made the saved one current.</summary>
public sealed class PostRecordEditorToPublishTransition(ILevelEditor levelManager, IRavura ravura)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.Publish;

    protected override async Task UpdateContext()
    {
        Context.PostRecordEditor.ShowPageLoadingPopup = false;
        // Has to run before LevelData is replaced, since it compares the original with the level
        // as Context still holds it.
        await ForgetOriginalUnlessEdited();
        Context.LevelData = levelManager.GetRequiredLevel();
        levelManager.UnloadNotUsedByEventsAssets(levelManager.GetRequiredLevel().GetFirstEvent()!);
        if (Context.SocialActionId is { } actionId) _ = ravura.MarkActionAsComplete(Context.RecommendationId, actionId);
        levelManager.DeactivateAllAssets();
    }

    /// <summary>The saved level has other ids, so nobody can compare it later.</summary>
    private async Task ForgetOriginalUnlessEdited()
    {
        if (Context.OriginalLevelData is not { } original) return;

        // Both get the saved level's id, so that the level id can't count as a difference in the
        // comparison.
        original.Id = Context.LevelData!.Id = levelManager.GetRequiredLevel().Id;
        // An original is kept only if the level differs from it.
        if (!await levelManager.IsLevelModified(original, Context.LevelData)) Context.History.ForgetOriginal();
    }
}

public sealed class BackFromPublishToPostRecordEditorTransition(ILevelEditor levelManager, LoadingOverlayLocalization texts)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.PostRecordEditor;

    protected override async Task UpdateContext()
    {
        Context.NavigationMessage = texts.GoingBackToClipEditorHeader;
        Context.PostRecordEditor.IsPreviewMode = false;
        Context.LevelData = levelManager.GetRequiredLevel();
        await Context.History.ComeBackWith(Context.LevelData);
    }
}

public sealed class PreviewFromPublishTransition() : LevelFlowTransition(ScenarioState.PostRecordEditor), IResolvable
{
    protected override void Prepare()
    {
        // One take with an outdated thumbnail is enough. The answer is stored because
        // BackToPublishAfterPreview needs it after the preview.
        Context.SaveEventThumbnails = Context.LevelData!.Event.Any(ev => !ev.HasActualThumbnail);
        Context.NavigationMessage = Terms.Current.Get("PREVIEW_LOADING");
        Context.PostRecordEditor.IsPreviewMode = true;
    }
}

public sealed class BackToPublishAfterPreview(ILevelEditor levelManager, IRavura ravura)
    : LevelFlowTransition(ScenarioState.Publish), IResolvable
{
    protected override void Prepare()
    {
        levelManager.UnloadNotUsedByEventsAssets(levelManager.GetRequiredLevel().GetFirstEvent()!);
        // The takes are collected here, before the flag is cleared and the assets are deactivated;
        // only the upload goes on in the background.
        if (Context.SaveEventThumbnails) _ = UploadRefreshedThumbnails(Context.LevelData!.GetEventsWithRefreshedThumbnails());
        Context.SaveEventThumbnails = false;
        levelManager.DeactivateAllAssets();
    }

    private async Task UploadRefreshedThumbnails(Event[] refreshed)
    {
        if (refreshed.Length == 0) return;

        var result = await ravura.UpdateEventThumbnails(refreshed.ToDictionary(ev => ev.Id, ev => ev.Files));
        // After a failure the takes keep their marks, so those still without an actual thumbnail
        // make the next preview save thumbnails again.
        if (!result.IsSuccess) return;

        foreach (var ev in refreshed) ev.HasActualThumbnail = true;
    }
}

/// <summary>The level is on the server already, where it stays as a draft. Nobody waits to hear whether it was deleted there meanwhile.</summary>
public sealed class ExitFromSaveToDrafts(ILevelManager levelManager, DraftRestorer drafts)
    : LevelFlowTransition(ScenarioState.ProfileExit), IResolvable
{
    /// <summary>
    /// A flow opened from a chat returns there; otherwise the base's ProfileExit holds.
    /// </summary>
    public override ScenarioState To => Context.OpenedFromChat is null ? base.To : ScenarioState.ChatPageExit;

    protected override void Prepare()
    {
        // Started while the level is still loaded, and not awaited, so the unloading below goes
        // ahead without its result.
        _ = drafts.Restore(Context.LevelData!);
        levelManager.UnloadAllAssets();
        levelManager.ClearTempFiles();
    }
}
