/*
 * Holds two players: one passes its clip to the camera system to play, pause, resume or simulate,
 * and the other switches a camera filter on and off.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal sealed class CameraAnimationPlayer(ICameraSystem cameraSystem) : AssetPlayerBase<ICameraAnimationAsset>
{
    public void SetCameraOnLastPosition() => cameraSystem.SetCameraOnEndPosition(Target.Clip);

    protected override void OnSimulate(float time) => cameraSystem.Simulate(Target.Clip, time);

    protected override void OnPlay()
    {
        cameraSystem.Enable(true);
        cameraSystem.PlayAnimation(Target.Clip);
    }

    protected override void OnPause() => cameraSystem.PauseAnimation();

    protected override void OnResume() => cameraSystem.ResumeAnimation();

    /// <summary>
    /// The camera is told not to return to the start of the clip.
    /// </summary>
    protected override void OnStop() => cameraSystem.StopAnimation(returnToStartPosition: false);
}

internal sealed class CameraFilterVariantPlayer : AssetPlayerBase<ICameraFilterVariantAsset>
{
    /// <summary>
    /// The time is ignored, since a filter is simply on or off. OnPause is not overridden, so a
    /// paused filter stays on.
    /// </summary>
    protected override void OnSimulate(float time) => OnPlay();

    protected override void OnPlay() => Target.SetActive(true);

    protected override void OnResume() => OnPlay();

    protected override void OnStop() => Target.SetActive(false);
}
