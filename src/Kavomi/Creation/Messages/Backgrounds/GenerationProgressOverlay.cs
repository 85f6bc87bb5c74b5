using System.Collections;
using Engine.Tweens;
using Extensions;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Covers the page while a picture is painted. Who finds that too long may give up.</summary>
public sealed class GenerationProgressOverlay : Component
{
    private const float PATIENCE_SECONDS = 5;

    [Optional] private float _fadeInSpeed = 1;
    [Optional] private float _fadeOutSpeed = 2.5f;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private HorizontalProgressBar _progressBar = null!;
    [Expected] private Button _cancelButton = null!;
    [Expected] private ProgressSimulator _progressSimulator = null!;

    private Action? _cancelRequested;
    private Routine? _timeoutRoutine;
    private Motion? _fade;

    public void Show(Action onCancel)
    {
        SceneObject.SetActive(true);
        _cancelRequested = onCancel;
        _canvasGroup.BlocksTouches = true;
        Fade(1, _fadeInSpeed);
        _progressBar.Value = 0;
        _cancelButton.SetActive(false);
        _progressSimulator.StartSimulation();
        _timeoutRoutine = StartRoutine(OfferCancelling());
    }

    public void Hide()
    {
        _cancelRequested = null;
        _canvasGroup.BlocksTouches = false;
        _progressSimulator.StopSimulation();
        StopRoutine(_timeoutRoutine);
        _progressBar.Value = 1;
        Fade(0, _fadeOutSpeed).OnComplete(() => SceneObject.SetActive(false));
    }

    protected override void OnCreated() => _cancelButton.OnClick += () => _cancelRequested?.Invoke();

    protected override void OnDisabled()
    {
        _fade?.Kill();
        _canvasGroup.Alpha = 0;
        _cancelButton.SetActive(false);
    }

    private Motion Fade(float alpha, float seconds)
    {
        _fade?.Kill();
        return _fade = _canvasGroup.FadeTo(alpha, seconds).InRealTime().Play();
    }

    private IEnumerator OfferCancelling()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        _cancelButton.SetActive(true);
    }
}
