/*
 * Slides small upload panels in and out, and shows on one of them how far a level's video has got.
 * The base class delays the real hiding: Hide only starts a routine, which waits, plays the
 * animation backwards and then calls the inherited Hide. The countdown popup adds a simulated
 * progress bar, and turns to its done state when the publish helper reports a published level
 * video. The gallery popup uses the sliding alone.
 */
using System.Collections;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A small panel that slides in beside what the user does, and lingers a moment before it goes.</summary>
public abstract class SlideInLeftPopup<T> : BasePopup<T> where T : PopupConfiguration
{
    [Expected] private AnimationSequencer _animationSequencer = null!;
    [Optional] private float _hideDelay = 0.5f;

    /// <summary>
    /// True from the first Hide until the next Show; it keeps a second Hide from starting another
    /// routine.
    /// </summary>
    private bool _isHiding;

    internal override bool CoversPage => false;

    /// <summary>
    /// Lets others see that the panel is on its way out while it is still shown.
    /// </summary>
    protected internal override bool IsLeaving => _isHiding;

    public override void Show()
    {
        // Must be reset for a popup that is shown again, or its next Hide would return at once.
        _isHiding = false;
        base.Show();
        _animationSequencer.PlayForwards();
    }

    public override void Hide(object? result)
    {
        if (_isHiding || !IsShown) return;

        _isHiding = true;
        StartRoutine(SlideOut());
    }

    protected override void OnConfigure(T configuration) { }

    private IEnumerator SlideOut()
    {
        yield return Wait.Seconds(_hideDelay);
        // The inherited Hide waits for the end of the animation, since the panel has to stay
        // visible until then. The result given to Hide is dropped and null is passed on.
        _animationSequencer.PlayBackwards(onComplete: () => base.Hide(null));
    }
}

/// <summary>Goes on with the bar that the rendering has begun.</summary>
public sealed class VideoUploadingCountdownPopup : SlideInLeftPopup<VideoUploadingCountdownPopupConfiguration>
{
    [Expected] private ProgressSimulator _progressSimulator = null!;
    [Expected] private ProgressBar _counter = null!;
    [Expected] private SceneObject _loadingCircle = null!;
    [Expected] private SceneObject _doneImage = null!;
    [Expected] private Label _statusText = null!;

    [Inject] private Pages.PublishPage.IPublishVideoHelper _publishHelper = null!;
    [Inject] private PublishingLocalization _localization = null!;

    public override void Show()
    {
        base.Show();
        ShowDone(false);
        // The bar starts where the configuration says, and this has to be set before the
        // simulation begins to move it.
        _counter.Value = Config!.InitialProgressValue;
        _progressSimulator.StartSimulation();
    }

    public override void Hide(object? result)
    {
        // Stops the bar at once, while the panel itself lingers for the delay and the animation.
        _progressSimulator.StopSimulation();
        base.Hide(result);
    }

    protected override void OnEnabled() => _publishHelper.VideoPublished += OnVideoPublished;

    protected override void OnDisabled() => _publishHelper.VideoPublished -= OnVideoPublished;

    /// <summary>A failed upload closes the popup too, and must not look done.</summary>
    private void OnVideoPublished(Ravura.Models.VideoServer.Video video)
    {
        // A video without a level comes from the gallery, and its publication says nothing about
        // this upload.
        if (video.LevelId is not null) ShowDone(true);
    }

    private void ShowDone(bool isDone)
    {
        // The simulated value may be anywhere when the video is published, so the bar is filled by
        // hand.
        if (isDone) _counter.Value = _counter.Max;
        _loadingCircle.SetActive(!isDone);
        _doneImage.SetActive(isDone);
        _statusText.Text = isDone ? _localization.Uploaded : _localization.Uploading;
    }
}

public sealed class VideoUploadingPopup : SlideInLeftPopup<VideoUploadingPopupConfiguration>;
