using Engine.Tweens;

namespace Engine.UI;

public enum StepFlow
{
    /// <summary>Begins when everything before has ended.</summary>
    Append = 0,

    /// <summary>Begins together with the step before.</summary>
    Join = 1,
}

/// <summary>One part of what an <see cref="AnimationSequencer"/> on the same object plays.</summary>
public abstract class SequencerStep : Component
{
    [Optional] public float StartDelay { get; set; }

    [Optional] public StepFlow Flow { get; set; }

    /// <summary>Inserts what the step does, from the given time on.</summary>
    public abstract void AddTo(Sequence sequence, double start);

    /// <summary>Puts back what the step has changed in callbacks; motions go back by themselves.</summary>
    public virtual void ResetToInitialState() { }
}

/// <summary>Calls listeners on the way.</summary>
public sealed class CallStep : SequencerStep
{
    [Optional] public UIEvent OnReached { get; set; } = new();

    public override void AddTo(Sequence sequence, double start) => sequence.InsertCallback(start, OnReached.Invoke);
}

/// <summary>Changes one value of its target, which is found on the same object when none is named.</summary>
public abstract class TweenStep<TTarget, TValue> : SequencerStep where TTarget : Component where TValue : struct
{
    [Expected] public TTarget Target { get; set; } = null!;

    /// <summary>The value found at the start when left out.</summary>
    [Optional] public TValue? From { get; set; }

    [Expected] public TValue To { get; set; }

    [Optional] public float Duration { get; set; } = 0.3f;

    [Optional] public Ease Ease { get; set; } = Ease.OutCubic;

    public override void AddTo(Sequence sequence, double start)
    {
        var tween = CreateTween();
        if (From is { } first) tween.From(first);
        sequence.Insert(start, tween.With(Ease));
    }

    protected abstract Tween<TValue> CreateTween();
}
