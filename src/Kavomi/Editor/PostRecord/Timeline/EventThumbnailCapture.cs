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
    /// <summary>Until then an own film on the wall has its first picture, unless it can't be played.</summary>
    private const double FILM_PATIENCE_SECONDS = 3;

    private bool IsFilmOnItsWay => levelManager.TargetEvent?.GetVideo() is not null
        && levelManager.GetTargetEventSetLocationAsset()?.MediaPlayer is { VideoPlayer.IsPrepared: false };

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

        void Stop()
        {
            levelManager.PreviewCancelled -= Stop;
            levelManager.LevelPreviewCompleted -= Stop;
            levelManager.PlayingEventSwitched -= Refresh;
        }
    }

    private IEnumerator RetakeThumbnail(Action<Event>? onThumbnailTaken)
    {
        var (ev, latest) = (levelManager.GetRequiredTargetEvent(), Time.UnscaledNow + FILM_PATIENCE_SECONDS);
        while (IsFilmOnItsWay && Time.UnscaledNow < latest) yield return null;
        yield return Wait.EndOfFrame;

        // The editor may have been left, or another event may be loading: the thumbnail then stays outdated until the next time.
        if (levelManager.TargetEvent != ev || levelManager.GetActiveCamera() is not { } camera
            || levelManager.GetTargetEventSetLocationAsset()?.Camera != camera) yield break;

        thumbnailsCreator.CaptureThumbnails(ev.Id.ToString(CultureInfo.InvariantCulture), camera, thumbnails =>
        {
            ev.SetFiles(thumbnails);
            ev.HasActualThumbnail = true;
            onThumbnailTaken?.Invoke(ev);
        });
    }
}
