/*
 * Lets a list of animators show or hide together and calls back once when they are done. The
 * sequential player walks the list in a routine that waits for each sequence; the parallel one
 * starts them all and waits for the longest duration. Both keep that routine in LastRoutine, which
 * CancelCurrentAnimation stops, also when the component is destroyed.
 */
using System.Collections;
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Runs several animators as one.</summary>
public abstract class BaseUiAnimationPlayer : Component
{
    [Expected] protected List<BaseUiAnimator> animators = [];

    /// <summary>The run whose end will be reported.</summary>
    protected Routine? LastRoutine { get; set; }

    public abstract void PlayShowAnimation(Action? callback = null);

    public abstract void PlayHideAnimation(Action? callback = null);

    public virtual void PlayShowAnimationInstant() => animators.ForEach(animator => animator.PlayShowAnimationInstant());

    public virtual void PlayHideAnimationInstant() => animators.ForEach(animator => animator.PlayHideAnimationInstant());

    /// <summary>The end is no longer reported; what moves already moves on.</summary>
    public void CancelCurrentAnimation()
    {
        // In the sequential player this also keeps the animators that have not had their turn from
        // starting.
        LastRoutine?.Stop();
        LastRoutine = null;
    }

    protected override void OnDestroyed() => CancelCurrentAnimation();
}

/// <summary>One after another.</summary>
public class SequentialUiAnimationPlayer : BaseUiAnimationPlayer
{
    public override void PlayShowAnimation(Action? callback = null) => Play(animator => animator.PlayShowAnimation(), callback);

    public override void PlayHideAnimation(Action? callback = null) => Play(animator => animator.PlayHideAnimation(), callback);

    private void Play(Func<BaseUiAnimator, Sequence> play, Action? callback)
    {
        LastRoutine = World.Current.Routines.Start(PlayInOrder());

        IEnumerator PlayInOrder()
        {
            // An animator starts only when the loop reaches it, after the sequence before it has
            // ended. An empty list goes straight to the callback.
            foreach (var animator in animators) yield return play(animator);
            callback?.Invoke();
        }
    }
}

/// <summary>All at once.</summary>
public class ParallelUiAnimationPlayer : BaseUiAnimationPlayer
{
    public override void PlayShowAnimation(Action? callback = null) => Play(animator => animator.PlayShowAnimation(), callback);

    public override void PlayHideAnimation(Action? callback = null) => Play(animator => animator.PlayHideAnimation(), callback);

    public override void PlayShowAnimationInstant()
    {
        // Without this the callback of an earlier animated run could still come after the jump.
        CancelCurrentAnimation();
        base.PlayShowAnimationInstant();
    }

    public override void PlayHideAnimationInstant()
    {
        CancelCurrentAnimation();
        base.PlayHideAnimationInstant();
    }

    private void Play(Func<BaseUiAnimator, Sequence> play, Action? callback)
    {
        CancelCurrentAnimation();
        foreach (var animator in animators) play(animator);
        // Durations of 0.2, 0.5 and 0.3 give a wait of 0.5. DefaultIfEmpty supplies 0 for an empty
        // list, on which Max would throw.
        LastRoutine = World.Current.Routines.Start(CallBackAfter(animators.Select(animator => animator.Duration).DefaultIfEmpty().Max()));

        IEnumerator CallBackAfter(float seconds)
        {
            yield return Wait.Seconds(seconds);
            callback?.Invoke();
        }
    }
}
