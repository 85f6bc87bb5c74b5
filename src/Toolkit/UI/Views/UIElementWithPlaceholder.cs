using Extensions;

namespace UIManaging.Common;

/// <summary>
/// An element whose content takes time to arrive. Its owner may ask for the content to be shown at any time; until it is there
/// the element looks like a placeholder.
/// </summary>
public abstract class UIElementWithPlaceholder<TModel> : Component
{
    private readonly SemaphoreSlim _semaphore = new(1, 1);
    private readonly LatestAttempt _content = new();
    private TaskCompletionSource? _initializationCompletionSource;
    private bool _isContentShown;

    protected enum InitializationResult
    {
        Done = 0,

        /// <summary>The element will call <see cref="CompleteInitialization"/>.</summary>
        Wait = 1,
    }

    public bool IsInitialized { get; protected set; }

    protected bool IsInitializing { get; private set; }

    /// <summary>Ends when the content is there, or is not to be expected any more.</summary>
    public virtual async Task InitializeAsync(TModel model, CancellationToken token = default)
    {
        if (IsInitialized || IsInitializing)
        {
            Log.Error(IsInitialized
                ? "Object is already initialized. Clean-up it before the re-initialization."
                : "Object initialization is in progress right now. Cancel previous initialization first.");
            return;
        }

        await _semaphore.WaitAsync(token);
        if (!IsDestroyed) await Prepare(model, token);
        _semaphore.Release();
    }

    /// <summary>Shows the content as soon as it has come, unless nobody wants it any more.</summary>
    public async void LoadAndShow(TModel model, CancellationToken token = default) => await ShowAfter(InitializeAsync(model, token), token);

    public void ShowContent()
    {
        if (IsInitialized) OnShowContent();
        _isContentShown = true;
    }

    public void HideContent()
    {
        if (IsInitialized) OnHideContent();
        _isContentShown = false;
    }

    public void CleanUp()
    {
        _content.Cancel();
        if (!IsInitialized) return;

        OnDeactivated();
        OnCleanUp();
        (IsInitialized, _isContentShown) = (false, false);
    }

    protected async Task ShowAfter(Task initialization, CancellationToken token)
    {
        await initialization;
        if (!token.IsCancellationRequested && !IsDestroyed) ShowContent();
    }

    protected void CompleteInitialization()
    {
        if (IsInitializing) _initializationCompletionSource?.TrySetResult();
    }

    /// <param name="model">What is to be shown.</param>
    /// <param name="token">Cancelled as soon as another content is wanted, or none.</param>
    protected abstract InitializationResult OnInitialize(TModel model, CancellationToken token);

    protected abstract void OnShowContent();

    protected virtual void OnHideContent() { }

    protected abstract void OnCleanUp();

    protected virtual void OnInitializationCancelled() { }

    protected virtual void OnActivated() { }

    protected virtual void OnDeactivated() { }

    protected override void OnDestroyed() => CleanUp();

    private async Task Prepare(TModel model, CancellationToken ownersToken)
    {
        var token = CancellationTokenSource.CreateLinkedTokenSource(ownersToken, _content.Begin()).Token;
        var isReady = false;
        IsInitializing = true;
        try
        {
            OnActivated();
            var result = OnInitialize(model, token);
            token.ThrowIfCancellationRequested();
            if (result == InitializationResult.Wait) await WaitForCompletion(token);
            token.ThrowIfCancellationRequested();
            (IsInitializing, IsInitialized, isReady) = (false, true, true);
            if (_isContentShown) OnShowContent();
        }
        catch (OperationCanceledException)
        {
            // The owner wants another content, or none.
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        (IsInitializing, _initializationCompletionSource) = (false, null);
        if (isReady) return;

        Guarded.Run(OnDeactivated);
        Guarded.Run(OnInitializationCancelled);
    }

    /// <summary>A cancelled token lets the next initialization queue up at once.</summary>
    private async Task WaitForCompletion(CancellationToken token)
    {
        var completion = _initializationCompletionSource = new TaskCompletionSource();
        await using var registration = token.Register(() =>
        {
            IsInitializing = false;
            completion.TrySetCanceled();
        });
        await completion.Task;
    }
}
