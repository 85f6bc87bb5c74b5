using System.Collections;
using Extensions;
using Modules.LevelViewPort;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Covers the program while a level is rendered into a video. The user can cancel that until the film is ready.</summary>
public sealed class VideoPublishingLoadingPagePopup : BasePageLoadingPopup<VideoPublishingLoadingPagePopupConfiguration>
{
    private const double CANCELLATION_WAIT_SECONDS = 15.0;

    [Expected] private LevelViewPort _levelView = null!;

    [Inject] private LoadingOverlayLocalization _texts = null!;

    private Routine? _cancellation;

    /// <summary>A full disk is the usual reason.</summary>
    protected override string FailureText => _texts.RenderingFailed;

    private bool CanTriggerCancellation => Config is { VideoRenderingState: { IsRendering: true } or { IsCanceled: true } };

    protected override void OnFadeInAnimationStarted()
    {
        CancelButton.SceneObject.SetActive(true);
        Config!.OnProgressUpdated += UpdateProgressBar;
        Config.LevelManager?.PlayingEventSwitched += ShowLevelCamera;
    }

    protected override void CleanUp()
    {
        Config!.LevelManager?.PlayingEventSwitched -= ShowLevelCamera;
        Config.OnProgressUpdated -= UpdateProgressBar;
    }

    protected override void UpdateProgressBar(float value)
    {
        base.UpdateProgressBar(Math.Clamp(Config!.InitialValue + Config.MaxValue * value, 0f, Config.InitialValue + Config.MaxValue));
        if (!Config.VideoRenderingState.IsFinished) return;

        CancelButton.SceneObject.SetActive(false);
        StopRoutine(_cancellation);
    }

    /// <summary>A render that has not begun cannot be cancelled yet: it is as soon as it begins.</summary>
    protected override void RequestCancelAction()
    {
        if (CanTriggerCancellation) base.RequestCancelAction();
        else
        {
            CancelButton.SceneObject.SetActive(false);
            _cancellation = StartRoutine(CancelWhenPossible());
        }
    }

    /// <summary>The recorder films this view, and each event may bring another camera.</summary>
    private void ShowLevelCamera()
    {
        if (Config!.LevelManager!.GetActiveCamera() is not { } camera)
        {
            Log.Error("Active camera is null");
            return;
        }

        if (camera.Target == _levelView.RenderTexture) return;

        camera.Target = _levelView.RenderTexture;
        camera.ApplyAspectRatioFromRenderTextureImmediate();
    }

    private IEnumerator CancelWhenPossible()
    {
        var deadline = Time.UnscaledNow + CANCELLATION_WAIT_SECONDS;
        yield return Wait.Until(() => CanTriggerCancellation || Time.UnscaledNow >= deadline);
        base.RequestCancelAction();
    }
}
