using Engine.Tweens;

namespace Engine.UI;

/// <summary>Plays the steps on its object as one motion, forwards to show something and backwards to take it away.</summary>
public sealed class AnimationSequencer : Component
{
    private Sequence? _sequence;
    private int _plays;

    [Optional] public bool PlaysOnEnable { get; set; }

    /// <summary>Runs in real time, also at time scale 0.</summary>
    [Optional] public bool IgnoresTimeScale { get; set; }

    /// <summary>Raised inside each call that starts it.</summary>
    [Optional] public UIEvent OnPlay { get; set; } = new();

    /// <summary>From 0 to 1. Setting it shows that state without playing.</summary>
    public float Progress
    {
        get => _sequence?.Progress ?? 0;
        set => SetTime(value * PlayingSequence.TotalDuration);
    }

    /// <summary>The steps as one sequence, made at the first use.</summary>
    public Sequence PlayingSequence => _sequence is { IsKilled: false } ? _sequence : _sequence = Build();

    /// <param name="resetFirst">Starts from the first look instead of from where it is.</param>
    /// <param name="onComplete">Called at the end, unless something else is played before.</param>
    public void PlayForwards(bool resetFirst = true, Action? onComplete = null)
    {
        if (resetFirst) ResetToInitialState();
        Play(static sequence => sequence.Play(), onComplete);
    }

    /// <param name="completeFirst">Starts from the last look instead of from where it is.</param>
    /// <param name="onComplete">Called when the first look is reached, unless something else is played before.</param>
    public void PlayBackwards(bool completeFirst = true, Action? onComplete = null)
    {
        if (completeFirst) SetTime(double.MaxValue);
        Play(static sequence => sequence.PlayBackwards(), onComplete);
    }

    /// <summary>Shows the state at a moment, or at the end for a time behind it, without playing.</summary>
    public void SetTime(double seconds) => PlayingSequence.Pause().SetTime(seconds);

    public void ResetToInitialState()
    {
        PlayingSequence.Rewind();
        foreach (var step in SceneObject.GetComponents<SequencerStep>().Reverse()) step.ResetToInitialState();
    }

    /// <summary>Jumps to the end and calls back as if it had been reached.</summary>
    public void Complete() => PlayingSequence.Complete();

    /// <summary>Stops where it is, and calls nobody.</summary>
    public void Kill() => _sequence?.Kill();

    protected override void OnEnabled()
    {
        if (PlaysOnEnable) PlayForwards();
    }

    protected override void OnDestroyed() => Kill();

    private void Play(Action<Sequence> start, Action? onComplete)
    {
        var play = ++_plays;
        var sequence = PlayingSequence;
        start(sequence);
        if (onComplete is not null)
        {
            sequence.Then(() =>
            {
                if (play == _plays) onComplete();
            });
        }

        OnPlay.Invoke();
    }

    private Sequence Build()
    {
        var sequence = new Sequence();
        var before = 0.0;
        foreach (var step in SceneObject.GetComponents<SequencerStep>())
        {
            before = (step.Flow == StepFlow.Join ? before : sequence.Duration) + step.StartDelay;
            step.AddTo(sequence, before);
        }

        if (IgnoresTimeScale) sequence.InRealTime();
        return sequence;
    }
}
