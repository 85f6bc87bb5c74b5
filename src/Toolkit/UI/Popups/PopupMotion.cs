namespace UIManaging.PopupSystem.Popups;

/// <summary>Lets a popup come and go with the steps on its object. Its answer follows when it has gone.</summary>
[Needs(typeof(AnimationSequencer))]
public sealed class PopupMotion : Component
{
    [Expected] private AnimationSequencer _animationSequencer = null!;

    /// <summary>Seconds before it comes up, and before it begins to leave.</summary>
    [Optional] private float _fadeInDelay;

    [Optional] private float _fadeOutDelay;

    private Routine? _delay;

    public void Come(Action appear, Action onShown) => After(_fadeInDelay, () =>
    {
        _animationSequencer.PlayForwards(onComplete: onShown);
        appear();
    });

    public void Leave(Action onGone) => After(_fadeOutDelay, () => _animationSequencer.PlayBackwards(onComplete: onGone));

    public void Stop()
    {
        _delay?.Stop();
        _animationSequencer.Kill();
    }

    protected override void OnDestroyed() => _delay?.Stop();

    private void After(float seconds, Action action)
    {
        _delay?.Stop();
        if (seconds > 0f) _delay = RoutineSource.Instance.ExecuteWithDelay(seconds, action);
        else action();
    }
}
