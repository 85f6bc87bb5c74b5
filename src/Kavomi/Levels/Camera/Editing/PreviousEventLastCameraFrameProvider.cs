using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Tells where the camera stood at the end of the event before, so that the next one can begin there.</summary>
public sealed class PreviousEventLastCameraFrameProvider(CameraAnimationFrameProvider cameraAnimationFrameProvider)
{
    private CameraAnimationFrame? _cachedFrame;
    private (long Id, string? Version)? _cachedAnimation;

    /// <summary>Null for the first event of a level.</summary>
    public CameraAnimationFrame? GetPreviousEventCameraAnimationLastFrame(Level level, Event targetEvent)
    {
        if (level.GetEventBefore(targetEvent)?.GetCameraAnimation() is not { } record) return null;

        var animation = (record.Id, record.GetVersion());
        if (animation != _cachedAnimation)
            (_cachedFrame, _cachedAnimation) = (cameraAnimationFrameProvider.GetLastFrame(record), animation);
        return _cachedFrame;
    }

    public void ClearCache() => (_cachedFrame, _cachedAnimation) = (null, null);
}
