/*
 * Plays the whole level and then hands control back to the caller. Begin attaches to the level and
 * starts the preview; its completion or cancellation leads to HandBack, which ends the visit and
 * invokes the caller's callback. Decompressing follows completion only.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelViewPort;
using Navigation.Args;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>A visit of the post-record editor that plays the level once and edits nothing.</summary>
public sealed class PreviewOnlyVisit(
    PostRecordEditorPageModel pageModel,
    ILevelManager levelManager,
    LevelViewPort levelViewPort,
    EventThumbnailCapture eventThumbnailCapture,
    ILevelAssetsUnCompressingService unCompressingService)
{
    /// <summary>
    /// Null outside a visit.
    /// </summary>
    private PostRecordEditorArgs? _args;

    public void Begin(PostRecordEditorArgs args)
    {
        _args = args;
        pageModel.ClosePostRecordEditor();
        eventThumbnailCapture.RefreshThumbnailsDuringNextLevelPreview(null);
        // Attached before playing starts, so no ending can be missed.
        levelManager.LevelPreviewCompleted += OnPreviewCompleted;
        levelManager.PreviewCancelled += HandBack;
        levelManager.PlayLevelPreview(MemoryConsumingMode.UseFullMemory, PreviewCleanMode.KeepAll, levelViewPort.RenderTexture);
    }

    public void End()
    {
        levelManager.PreviewCancelled -= HandBack;
        levelManager.LevelPreviewCompleted -= OnPreviewCompleted;
        _args = null;
    }

    private async void OnPreviewCompleted()
    {
        // Read before HandBack, which clears _args and lets the caller move on.
        var (level, decompresses) = (levelManager.GetRequiredLevel(), _args is { DecompressBundlesAfterPreview: true });
        HandBack();
        if (decompresses) await unCompressingService.UnCompressHeavyBundles(level);
    }

    private void HandBack()
    {
        // Taken out before End forgets the args.
        var onPreviewCompleted = _args?.OnPreviewCompleted;
        End();
        pageModel.ShowPageLoadingOverlay();
        onPreviewCompleted?.Invoke();
    }
}
