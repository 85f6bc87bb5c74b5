namespace UIManaging.Pages.RatingFeed;

/// <summary>Explains the rating while the videos are loading. It goes by itself, or with a tap as soon as they are there.</summary>
public sealed class RatingFeedBoardingView : Component
{
    [Expected] private Button _startButton = null!;
    [Expected] private VideoRatingCountdown _countdown = null!;
    [Expected] private AnimationSequencer _fadeOut = null!;

    private readonly TaskCompletionSource _boardingDone = new();

    public Task BoardingDone => _boardingDone.Task;

    public void AllowStart() => _startButton.Interactable = true;

    public void FadeOut() => _fadeOut.PlayForwards(onComplete: () => SceneObject.SetActive(false));

    protected override void OnCreated()
    {
        _startButton.Interactable = false;
        _startButton.OnClick += Finish;
        _countdown.TimeExpired += Finish;
    }

    protected override void OnStarted() => _countdown.StartCountdown();

    private void Finish()
    {
        _countdown.Stop();
        _boardingDone.TrySetResult();
    }
}
