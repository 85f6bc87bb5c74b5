using System.Collections;
using Engine.Tweens;
using Extensions;
using Modules.InputHandling;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Dims an editor for a short wait; the scene stays visible behind it.</summary>
public sealed class LoadingOverlay : Component
{
    private const float PATIENCE_SECONDS = 5f;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private SceneObject _counter = null!;
    [Expected] private Label _title = null!;
    [Expected] private Button _leaveButton = null!;
    [Optional] private float _fadeSpeed = 3f;

    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private Motion? _fade;
    private Routine? _offer;
    private Action? _onLeft;

    /// <param name="onLeft">What is to be done when the user has waited for long and wants to go on.</param>
    public void Show(bool withCounter, string? title, Action? onLeft = null)
    {
        if (!SceneObject.IsActive) _canvasGroup.Alpha = 0;
        SceneObject.SetActive(true);
        _counter.SetActive(withCounter);
        _title.Text = title ?? "";
        _title.SetActive(!string.IsNullOrEmpty(title));
        FadeTo(1);
        _backButtonEventHandler.ProcessEvents(false);

        _onLeft = onLeft;
        _leaveButton.SceneObject.SetActive(false);
        StopRoutine(_offer);
        if (onLeft is not null) _offer = StartRoutine(OfferWayOut());
    }

    /// <summary>What it waited for may end after the editor has gone.</summary>
    public void Hide()
    {
        if (IsDestroyed || !SceneObject.IsActive) return;

        _counter.SetActive(false);
        FadeTo(0).OnComplete(() => SceneObject.SetActive(false));
        _backButtonEventHandler.ProcessEvents(true);
    }

    protected override void OnCreated() => _leaveButton.OnClick += Leave;

    protected override void OnDisabled() => _backButtonEventHandler.ProcessEvents(true);

    private IEnumerator OfferWayOut()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        _leaveButton.SceneObject.SetActive(true);
    }

    private void Leave()
    {
        Hide();
        _onLeft?.Invoke();
    }

    private Motion FadeTo(float alpha)
    {
        _fade?.Kill();
        return _fade = _canvasGroup.FadeTo(alpha, 0).AtSpeed(_fadeSpeed).InRealTime().Play();
    }
}
