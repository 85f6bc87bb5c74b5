namespace UIManaging.Common;

/// <summary>The button that ends a wait which covers the page. It comes once the wait has lasted for some seconds.</summary>
public sealed class WayOut : Component
{
    public const float PATIENCE_SECONDS = 5f;

    [Expected] private Button _button = null!;

    private Routine? _coming;
    private Action? _onLeft;

    /// <param name="onLeft">Null where the wait can't be left.</param>
    public void Offer(Action? onLeft)
    {
        Withdraw();
        _onLeft = onLeft;
        if (onLeft is not null) _coming = RoutineSource.Instance.ExecuteWithRealtimeDelay(PATIENCE_SECONDS, Appear);
    }

    public void Withdraw()
    {
        _coming?.Stop();
        SceneObject.SetActive(false);
    }

    /// <summary>What it belongs to may have gone with its page.</summary>
    private void Appear()
    {
        if (!IsDestroyed) SceneObject.SetActive(true);
    }

    protected override void OnCreated() => _button.OnClick += () => _onLeft?.Invoke();
}
