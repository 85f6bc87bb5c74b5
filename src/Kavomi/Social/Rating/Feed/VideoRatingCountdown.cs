using UIManaging.PopupSystem;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Seconds that run down in a ring that fills up, as long as the user can see the page.</summary>
public sealed class VideoRatingCountdown : Component
{
    [Optional] private float _duration = 10;
    [Optional] private float _almostUpThreshold = 5;
    [Expected] private Label _countdownText = null!;
    [Expected] private Image _progressBar = null!;

    [Inject] private PopupManager _popupManager = null!;

    private bool _isAlmostUpFired;

    public event Action? TimeExpired;

    /// <summary>Raised once for each run.</summary>
    public event Action? TimeAlmostExpired;

    /// <summary>The seconds left.</summary>
    public float CurrentTime { get; private set; }

    public bool IsRunning { get; private set; }

    public void StartCountdown()
    {
        (CurrentTime, IsRunning, _isAlmostUpFired) = (_duration, true, false);
        Show();
    }

    public void Stop() => IsRunning = false;

    /// <summary>Shows the whole time without running.</summary>
    public void Reset()
    {
        (CurrentTime, IsRunning) = (_duration, false);
        Show();
    }

    protected override void OnUpdate()
    {
        if (!IsRunning || World.Current.IsMinimized || _popupManager.IsPageCovered) return;

        CurrentTime -= Time.DeltaTime;
        Show();
        if (CurrentTime <= 0)
        {
            Stop();
            TimeExpired?.Invoke();
        }
        else if (!_isAlmostUpFired && CurrentTime <= _almostUpThreshold)
        {
            _isAlmostUpFired = true;
            TimeAlmostExpired?.Invoke();
        }
    }

    private void Show()
    {
        _progressBar.FillAmount = 1 - CurrentTime / _duration;
        _countdownText.Text = $"{(int)MathF.Ceiling(Math.Max(CurrentTime, 0))}";
    }
}
