using Engine.Tweens;

namespace UIManaging.Animated;

/// <summary>A step that starts a drawn animation from its first frame, and moves on after a time of its own.</summary>
public sealed class PlayLottieAnimation : SequencerStep
{
    [Expected] private LottieAnimationPlayer _animation = null!;
    [Optional] private float _duration = 1;

    public override void AddTo(Sequence sequence, double start) =>
        sequence.InsertCallback(start, Restart).Insert(start, new Sequence().AppendInterval(_duration));

    public override void ResetToInitialState() => _animation.Rewind();

    private void Restart()
    {
        _animation.Rewind();
        _animation.Play();
    }
}

/// <summary>Plays a drawn animation whenever its object is shown.</summary>
public sealed class LottieAnimationSimpleLauncher : Component
{
    [Expected] private LottieAnimationPlayer _player = null!;

    protected override void OnEnabled() => _player.Play();

    protected override void OnDisabled() => _player.Stop();
}
