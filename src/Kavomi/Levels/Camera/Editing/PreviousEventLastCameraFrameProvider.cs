using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>
/// Tells where the camera stood at the end of the event before, so that the next one can begin there. Its move was recorded for
/// a frame longer than the event lasts; with that frame, the film would show a jump after a slow one.
/// </summary>
public sealed class PreviousEventLastCameraFrameProvider(CameraAnimationFrameProvider cameraAnimationFrameProvider)
{
    private CameraAnimationFrame? _cachedFrame;
    private (long Id, string? Version, int Length)? _cachedEnd;

    /// <summary>Null for the first event of a level.</summary>
    public CameraAnimationFrame? GetPreviousEventCameraAnimationLastFrame(Level level, Event targetEvent)
    {
        if (level.GetEventBefore(targetEvent) is not { } before || before.GetCameraAnimation() is not { } record) return null;

        var end = (record.Id, record.GetVersion(), before.Length);
        if (end != _cachedEnd)
            (_cachedFrame, _cachedEnd) = (cameraAnimationFrameProvider.GetFrame(record, before.Length.ToSeconds()), end);
        return _cachedFrame;
    }

    public void ClearCache() => (_cachedFrame, _cachedEnd) = (null, null);
}
