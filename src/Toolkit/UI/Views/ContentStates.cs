using Engine.Tweens;

namespace UIManaging.Common;

public enum ContentState
{
    Content,
    Loading,
    Failed,

    /// <summary>It was there once, and will not come back.</summary>
    Gone,
    Empty,
}

/// <summary>
/// Shows exactly one of these: the content, or why there is none. What has failed is asked for again by the button in its notice, and
/// by itself while that notice is in view.
/// </summary>
public sealed class ContentStates : Component
{
    private const double FADE_SECONDS = 0.12;

    [Optional] private SceneObject? _content;
    [Optional] private SceneObject? _loading;
    [Optional] private SceneObject? _failed;
    [Optional] private SceneObject? _gone;
    [Optional] private SceneObject? _empty;

    private readonly DelayedRetry _retry;
    private bool _isRetryingByItself;

    public ContentStates() => _retry = new DelayedRetry(this, RetryByItself);

    /// <summary>The listener loads once more, and shows what comes of it.</summary>
    public event Action? RetryRequested;

    public ContentState State { get; private set; }

    public void Show(ContentState state)
    {
        State = state;
        if (state == ContentState.Failed) _retry.Schedule();
        else if (state == ContentState.Loading) _retry.Cancel();
        else _retry.Reset();

        // A notice that gave way to a wheel every few seconds would flicker.
        if (state != ContentState.Loading || !_isRetryingByItself) Refresh();
    }

    protected override void OnCreated()
    {
        if (_failed?.GetComponentInChildren<Button>(true) is { } retryButton) retryButton.OnClick += RetryNow;
        Refresh();
    }

    protected override void OnDestroyed() => _retry.Cancel();

    /// <summary>Who taps while it is being asked for anyway sees that it is.</summary>
    private void RetryNow()
    {
        if (State == ContentState.Loading) Refresh();
        else RetryRequested?.Invoke();
    }

    private void RetryByItself()
    {
        _isRetryingByItself = true;
        RetryRequested?.Invoke();
        _isRetryingByItself = false;
    }

    private void Refresh()
    {
        RefreshLoading();
        _content?.SetActive(State == ContentState.Content);
        _failed?.SetActive(State == ContentState.Failed);
        _gone?.SetActive(State == ContentState.Gone);
        _empty?.SetActive(State == ContentState.Empty);
    }

    /// <summary>Skeletons that lie over the content fade away from it.</summary>
    private void RefreshLoading()
    {
        if (_loading is null) return;

        var isShown = State == ContentState.Loading;
        if (_loading.GetComponent<CanvasGroup>() is not { } group)
        {
            _loading.SetActive(isShown);
            return;
        }

        MotionRunner.KillAllOf(group);
        if (isShown) group.Alpha = 1;
        if (isShown || !_loading.IsActiveInHierarchy) _loading.SetActive(isShown);
        else group.FadeTo(0, FADE_SECONDS).OnComplete(() => _loading.SetActive(false)).Play();
    }
}
