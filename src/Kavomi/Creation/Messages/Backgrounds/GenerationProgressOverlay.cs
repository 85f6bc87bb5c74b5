/*
 * Fades a cover with a simulated progress bar in and out over the page. Show blocks touches,
 * starts the simulation and offers a way out that calls the given action; Hide undoes this and
 * switches the object off once the fade has ended. Both fades go through one field, so a new one
 * replaces the one before.
 */
using Engine.Tweens;
using Extensions;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Covers the page while a picture is painted. Who finds that too long may give up.</summary>
public sealed class GenerationProgressOverlay : Component
{
    [Optional] private float _fadeInSpeed = 1;
    [Optional] private float _fadeOutSpeed = 2.5f;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private HorizontalProgressBar _progressBar = null!;
    [Expected] private WayOut _wayOut = null!;
    [Expected] private ProgressSimulator _progressSimulator = null!;

    private Motion? _fade;

    public void Show(Action onCancel)
    {
        SceneObject.SetActive(true);
        _canvasGroup.BlocksTouches = true;
        Fade(1, _fadeInSpeed);
        _progressBar.Value = 0;
        _progressSimulator.StartSimulation();
        _wayOut.Offer(onCancel);
    }

    public void Hide()
    {
        // Touches pass again at once, while the cover is still fading out.
        _canvasGroup.BlocksTouches = false;
        _progressSimulator.StopSimulation();
        _wayOut.Withdraw();
        _progressBar.Value = 1;
        Fade(0, _fadeOutSpeed).OnComplete(() => SceneObject.SetActive(false));
    }

    protected override void OnDisabled()
    {
        _fade?.Kill();
        // A fade cut short would leave the cover half visible; from 0 the next Show starts clear.
        _canvasGroup.Alpha = 0;
    }

    private Motion Fade(float alpha, float seconds)
    {
        // Without this, a fade-out still running would work against a new Show and switch the
        // object off at its end.
        _fade?.Kill();
        return _fade = _canvasGroup.FadeTo(alpha, seconds).InRealTime().Play();
    }
}
