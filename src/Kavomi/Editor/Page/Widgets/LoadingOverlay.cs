using Engine.Tweens;
using Extensions;
using Modules.InputHandling;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Dims an editor for a short wait; the scene stays visible behind it.</summary>
public sealed class LoadingOverlay : Component
{
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private SceneObject _counter = null!;
    [Expected] private Label _title = null!;
    [Expected] private WayOut _wayOut = null!;
    [Optional] private float _fadeSpeed = 3f;

    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private Motion? _fade;

    /// <param name="withCounter">With a bar that moves.</param>
    /// <param name="title">Says what is being done.</param>
    /// <param name="onLeft">
    /// What is to be done when the user has waited for long and wants to go on. Null only for what needs no network.
    /// </param>
    public void Show(bool withCounter, string? title, Action? onLeft)
    {
        if (!SceneObject.IsActive) _canvasGroup.Alpha = 0;
        SceneObject.SetActive(true);
        _counter.SetActive(withCounter);
        _title.Text = title ?? "";
        _title.SetActive(!string.IsNullOrEmpty(title));
        FadeTo(1);
        _backButtonEventHandler.ProcessEvents(false);

        _wayOut.Offer(onLeft is null ? null : Leave);

        void Leave()
        {
            Hide();
            onLeft();
        }
    }

    /// <summary>What it waited for may end after the editor has gone.</summary>
    public void Hide()
    {
        if (IsDestroyed || !SceneObject.IsActive) return;

        _counter.SetActive(false);
        _wayOut.Withdraw();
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
