namespace UIManaging.Common;

/// <summary>Asks again and again for something new. It asks ever more rarely while there is nothing.</summary>
public sealed class PeriodicUpdater : Component
{
    private static readonly double[] REFRESH_WAIT_TIMES = [1, 2, 5, 10, 20, 30, 60];

    private int _refreshWaitTimeIndex;
    private double? _lastRefreshTime;

    /// <summary>True when there was something new.</summary>
    public Func<Task<bool>>? CallUpdateFunc { get; set; }

    /// <summary>Whether to ask at all; without it always.</summary>
    public Func<bool>? IsRefreshing { get; set; }

    /// <summary>Asks in the next frame, and then often.</summary>
    public void ResetRefreshingTime() => (_refreshWaitTimeIndex, _lastRefreshTime) = (0, null);

    protected override void OnUpdate() => CheckForUpdate();

    private async void CheckForUpdate()
    {
        if (CallUpdateFunc is not { } update || IsRefreshing?.Invoke() == false) return;
        if (_lastRefreshTime is { } last && Time.UnscaledNow - last < REFRESH_WAIT_TIMES[_refreshWaitTimeIndex]) return;

        _lastRefreshTime = Time.UnscaledNow;
        var isNew = await update();
        _refreshWaitTimeIndex = isNew ? 0 : Math.Min(_refreshWaitTimeIndex + 1, REFRESH_WAIT_TIMES.Length - 1);
    }
}
