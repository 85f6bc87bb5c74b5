/*
 * Turns the watermark on for the playing of a level and drives its opacity from the time played.
 * StartShowing prepares the service and subscribes to the play control; each tick then moves the
 * fade on, and a change of camera is passed to the service. The end or cancelling of the play
 * calls StopShowing, which hides the watermark, unsubscribes and releases the texture.
 */
using Common;
using Modules.LevelManaging.Editing.Players;
using Modules.WatermarkManagement;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Shows the watermark while a level is played for rendering, and fades it by a curve.</summary>
public sealed class WatermarkControl(
    IWatermarkService watermarkService, ILevelPlayControl levelPlayControl,
    [Inject(Constants.Binding.WATERMARK_ANIMATION)] AnimationCurve fadeAnimationCurve)
{
    /// <summary>
    /// Sum of the tick times since the last StartShowing, and the position on the fade curve.
    /// </summary>
    private float _displayedTimer;

    public void StartShowing(IntellectualProperty intellectualProperty, bool isLandscape)
    {
        watermarkService.Opacity = fadeAnimationCurve.Evaluate(0);
        watermarkService.IsLandscape = isLandscape;
        watermarkService.SetIntellectualProperty(intellectualProperty);
        watermarkService.SetRenderState(true);
        watermarkService.SetTargetCamera(levelPlayControl.CurrentCamera);
        _displayedTimer = 0;

        // Removing handlers that are not there does nothing, so this is harmless on a first start.
        // On a repeated one it keeps every handler single; with two, the timer would run at double
        // speed.
        StopListening();
        levelPlayControl.Tick += OnLevelPlayFrame;
        levelPlayControl.CameraChanged += watermarkService.SetTargetCamera;
        levelPlayControl.LevelPreviewEnded += StopShowing;
        levelPlayControl.LevelPreviewCancelled += StopShowing;
        levelPlayControl.LevelPiecePlayingCancelled += StopShowing;
    }

    public void StopShowing()
    {
        watermarkService.SetRenderState(false);
        StopListening();
        watermarkService.ReleaseWatermarkTexture();
    }

    private void OnLevelPlayFrame(float deltaTime)
    {
        _displayedTimer += deltaTime;
        watermarkService.Opacity = fadeAnimationCurve.Evaluate(_displayedTimer);
    }

    private void StopListening()
    {
        levelPlayControl.LevelPiecePlayingCancelled -= StopShowing;
        levelPlayControl.LevelPreviewCancelled -= StopShowing;
        levelPlayControl.LevelPreviewEnded -= StopShowing;
        levelPlayControl.CameraChanged -= watermarkService.SetTargetCamera;
        levelPlayControl.Tick -= OnLevelPlayFrame;
    }
}
