using Engine.Tweens;
using Extensions;
using Modules.InputHandling;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Dims an editor for a short wait; the scene stays visible behind it.</summary>
public sealed class LoadingOverlay : Component
{
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private SceneObject _counter = null!;
    [Expected] private Label _title = null!;
    [Optional] private float _fadeSpeed = 3f;

    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private Motion? _fade;

    public void Show(bool withCounter, string? title)
    {
        if (!SceneObject.IsActive) _canvasGroup.Alpha = 0;
        SceneObject.SetActive(true);
        _counter.SetActive(withCounter);
        _title.Text = title ?? "";
        _title.SetActive(!string.IsNullOrEmpty(title));
        FadeTo(1);
        _backButtonEventHandler.ProcessEvents(false);
    }

    /// <summary>What it waited for may end after the editor has gone.</summary>
    public void Hide()
    {
        if (IsDestroyed || !SceneObject.IsActive) return;

        _counter.SetActive(false);
        FadeTo(0).OnComplete(() => SceneObject.SetActive(false));
        _backButtonEventHandler.ProcessEvents(true);
    }

    protected override void OnDisabled() => _backButtonEventHandler.ProcessEvents(true);

    private Motion FadeTo(float alpha)
    {
        _fade?.Kill();
        return _fade = _canvasGroup.FadeTo(alpha, 0).AtSpeed(_fadeSpeed).InRealTime().Play();
    }
}
