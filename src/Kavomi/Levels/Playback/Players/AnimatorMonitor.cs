/*
 * Reads the animator's state late in each frame, works out the loop and the seconds into it, and
 * fires the triggers that have come due. Nothing is tracked until StartMonitoring, and
 * StopMonitoring merely halts this: triggers, animation id and last times remain.
 */
namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Follows the loops of a character's body animation, and fires each of its triggers once in every loop.</summary>
internal sealed class AnimatorMonitor : Component
{
    private readonly List<AnimatorTimeTrigger> _timeTriggers = [];
    private Animator? _animator;
    private int _currentCycle;

    /// <summary>Of the animation that was monitored last.</summary>
    public long? AnimationId { get; private set; }

    public bool IsTracking { get; private set; }

    public float CurrentLength { get; private set; }

    /// <summary>Seconds into the present loop.</summary>
    public float CurrentTime { get; private set; }

    public void StartMonitoring(long id, float startTime, float animationLength)
    {
        // Triggers already added for the new id survive, and a restart of the same animation keeps
        // its own.
        if (AnimationId is { } former && former != id) RemoveTimeTriggers(former);

        _animator = GetComponent<Animator>();
        (AnimationId, IsTracking, _currentCycle) = (id, true, 0);
        (CurrentLength, CurrentTime) = (animationLength, startTime % animationLength);
    }

    public void StopMonitoring() => IsTracking = false;

    /// <summary>Fires at once when its time has passed in the present loop.</summary>
    public void AddTimeTrigger(long animationId, float triggerTime, Action onTrigger)
    {
        var trigger = new AnimatorTimeTrigger(animationId, triggerTime, onTrigger);
        // A trigger for 0.4 added 1 second into the loop fires here and is marked, so it waits for
        // the next loop. Before any monitoring the length is 0, the remainder is NaN and nothing
        // fires.
        if (triggerTime <= CurrentTime % CurrentLength) trigger.Fire();
        _timeTriggers.Add(trigger);
    }

    public void RemoveTimeTriggers(long animationId) => _timeTriggers.RemoveAll(trigger => trigger.AnimationId == animationId);

    protected override void OnLateUpdate()
    {
        if (!IsTracking || _animator == null) return;

        var state = _animator!.GetCurrentState();
        // The whole part of NormalizedTime counts loops and the fraction is the place within one:
        // 2.25 in a 4-second state means loop 2, 1 second in.
        var isNewLoop = (int)state.NormalizedTime != _currentCycle;
        (CurrentLength, CurrentTime, _currentCycle) = (state.Length, state.Length * (state.NormalizedTime % 1), (int)state.NormalizedTime);
        // A callback fired from here must not add or remove triggers, because changing the list
        // during the loop throws.
        foreach (var trigger in _timeTriggers)
        {
            if (isNewLoop) trigger.IsTriggered = false;

            var isDue = trigger.AnimationId == AnimationId && trigger.TriggerTime <= CurrentTime;
            if (isDue && !trigger.IsTriggered) trigger.Fire();
        }
    }

    private sealed class AnimatorTimeTrigger(long animationId, float triggerTime, Action onTrigger)
    {
        public long AnimationId => animationId;

        public float TriggerTime => triggerTime;

        public bool IsTriggered { get; set; }

        public void Fire()
        {
            IsTriggered = true;
            onTrigger();
        }
    }
}
