/*
 * Retakes the target event's thumbnail if its HasActualThumbnail flag is false, either on request
 * or at each event switch of the next preview. The flag is checked at once, while the capture runs
 * in a routine that first waits for the video seek and the end of the frame. The callback hears
 * only of a capture that has finished.
 */
using System.Collections;
using System.Globalization;
using Extensions;
using Models;
using Modules.CameraCapturing;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Takes the thumbnails of events anew when an edit has outdated them.</summary>
public sealed class EventThumbnailCapture(EventThumbnailsCreatorManager thumbnailsCreator, ILevelManager levelManager)
{
    public void RefreshTargetEventThumbnail(Action<Event>? onThumbnailTaken)
    {
        if (!levelManager.GetRequiredTargetEvent().HasActualThumbnail)
            RoutineSource.Instance.StartRoutine(RetakeThumbnail(onThumbnailTaken));
    }

    public void RefreshThumbnailsDuringNextLevelPreview(Action<Event>? onThumbnailTaken)
    {
        levelManager.PlayingEventSwitched += Refresh;
        levelManager.LevelPreviewCompleted += Stop;
        levelManager.PreviewCancelled += Stop;

        void Refresh() => RefreshTargetEventThumbnail(onThumbnailTaken);

        // Whichever end comes first removes all three handlers, its own included, so one call
        // covers a single preview and the handlers do not pile up over several.
        void Stop()
        {
            levelManager.PreviewCancelled -= Stop;
            levelManager.LevelPreviewCompleted -= Stop;
            levelManager.PlayingEventSwitched -= Refresh;
        }
    }

    private IEnumerator RetakeThumbnail(Action<Event>? onThumbnailTaken)
    {
        // Held from before the waits, so that the check after them can tell whether the target has
        // changed meanwhile. Otherwise the picture of one event could be stored in another.
        var ev = levelManager.GetRequiredTargetEvent();
        while (levelManager.GetTargetEventSetLocationAsset() is { IsVideoSeeking: true }) yield return null;
        yield return Wait.EndOfFrame;

        // The editor may have been left, or another event may be loading: the thumbnail then stays outdated until the next time.
        if (levelManager.TargetEvent != ev || levelManager.GetActiveCamera() is not { } camera
            || levelManager.GetTargetEventSetLocationAsset()?.Camera != camera) yield break;

        thumbnailsCreator.CaptureThumbnails(ev.Id.ToString(CultureInfo.InvariantCulture), camera, thumbnails =>
        {
            ev.SetFiles(thumbnails);
            // Set only once the files are stored: an attempt that was given up leaves the flag
            // false, and the next refresh tries again.
            ev.HasActualThumbnail = true;
            onThumbnailTaken?.Invoke(ev);
        });
    }
}
