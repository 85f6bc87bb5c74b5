namespace Engine;

/// <summary>Which movements a figure has, and what leads from one to the next.</summary>
[Downloadable]
public sealed class AnimatorController : DataAsset
{
    [Optional]
    public List<AnimatorState> States { get; set; } = [];

    /// <summary>States of further layers; each plays over the ones before it.</summary>
    [Optional]
    public List<AnimatorLayer> UpperLayers { get; set; } = [];

    /// <summary>A controller that only loops one clip.</summary>
    public static AnimatorController Of(AnimationClip clip) => new() { States = [new AnimatorState { Name = clip.Name, Clip = clip }] };

    internal IReadOnlyList<AnimatorState> StatesOf(int layer) => layer == 0 ? States : UpperLayers[layer - 1].States;
}

public sealed class AnimatorLayer
{
    [Optional]
    public string Name { get; set; } = "";

    [Expected]
    public List<AnimatorState> States { get; set; } = [];
}

public sealed class AnimatorState
{
    [Expected]
    public string Name { get; set; } = "";

    [Optional]
    public AnimationClip? Clip { get; set; }

    [Optional]
    public float Speed { get; set; } = 1;

    [Optional]
    public List<AnimatorTransition> Transitions { get; set; } = [];
}

/// <summary>Leads to another state: when a trigger is set, when a number has a value, or at the end of the clip.</summary>
public sealed class AnimatorTransition
{
    [Expected]
    public string To { get; set; } = "";

    [Optional]
    public string Trigger { get; set; } = "";

    [Optional]
    public string Number { get; set; } = "";

    [Optional]
    public int Is { get; set; }

    /// <summary>Seconds in which the old pose gives way to the new one.</summary>
    [Optional]
    public float Duration { get; set; } = 0.25f;
}

/// <summary>Told by its animator when a state begins and at every step in it.</summary>
public abstract class StateBehaviour
{
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) { }

    public virtual void OnStateMove(Animator animator, AnimatorStateInfo state, int layer) { }
}

/// <summary>What plays now. The whole part of the normalized time counts the loops.</summary>
public readonly record struct AnimatorStateInfo(int NameHash, float Length, float NormalizedTime)
{
    public bool IsName(string name) => NameHash == Animator.HashOf(name);
}

/// <summary>Exchanges clips of a controller by their names; several animators may share it.</summary>
public sealed class AnimatorOverrideController(AnimatorController controller)
{
    private readonly Dictionary<string, AnimationClip> _replacements = [];

    public AnimatorController Controller { get; } = controller;

    public AnimationClip? this[string clipName]
    {
        get => _replacements.GetValueOrDefault(clipName);
        set
        {
            if (value is null) _replacements.Remove(clipName);
            else _replacements[clipName] = value;
        }
    }

    /// <summary>What plays in place of a state's own clip; a state without clip goes by its name.</summary>
    internal AnimationClip? Find(AnimatorState state) => _replacements.GetValueOrDefault(state.Clip?.Name ?? state.Name, state.Clip!);
}
