using System.Collections;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Covers the program while a level is rendered into a video. The user can cancel that at any time.</summary>
public sealed class VideoPublishingLoadingPagePopup : BasePageLoadingPopup<VideoPublishingLoadingPagePopupConfiguration>
{
    private const double CANCELLATION_WAIT_SECONDS = 15.0;

    private bool CanTriggerCancellation => Config is { VideoRenderingState.IsRendering: true };

    protected override void OnFadeInAnimationStarted()
    {
        CancelButton.SceneObject.SetActive(true);
        Config!.OnProgressUpdated += UpdateProgressBar;
    }

    protected override void CleanUp() => Config!.OnProgressUpdated -= UpdateProgressBar;

    protected override void UpdateProgressBar(float value) =>
        base.UpdateProgressBar(Math.Clamp(Config!.InitialValue + Config.MaxValue * value, 0f, Config.InitialValue + Config.MaxValue));

    /// <summary>A render that has not begun cannot be cancelled yet: it is as soon as it begins.</summary>
    protected override void RequestCancelAction()
    {
        if (CanTriggerCancellation) base.RequestCancelAction();
        else
        {
            CancelButton.SceneObject.SetActive(false);
            StartRoutine(CancelWhenPossible());
        }
    }

    private IEnumerator CancelWhenPossible()
    {
        var deadline = Time.UnscaledNow + CANCELLATION_WAIT_SECONDS;
        yield return Wait.Until(() => CanTriggerCancellation || Time.UnscaledNow >= deadline);
        base.RequestCancelAction();
    }
}
