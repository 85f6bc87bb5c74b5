namespace Engine;

/// <summary>Loops one clip on a piece of scenery, without a controller. Its time can be set, so that a playback can seek it.</summary>
[Needs(typeof(Animator))]
[Downloadable]
public sealed class SceneAnimation : Component
{
    [Expected] private Animator _animator = null!;

    /// <summary>Further clips, to be played by name.</summary>
    [Optional] private AnimationClip[] _clips = [];

    public IReadOnlyList<AnimationState> States => field ??= [new AnimationState(_animator)];

    public bool IsPlaying => _animator.Enabled;

    public void Play() => _animator.Enabled = true;

    /// <summary>Plays a clip from its start. An unknown name changes nothing.</summary>
    public void Play(string clip)
    {
        if (Array.Find(_clips, known => known.Name == clip) is { } found) _animator.Clip = found;
        if (_animator.Clip?.Name != clip) return;

        States[0].Time = 0;
        Play();
    }

    /// <summary>Goes back to the clip's first pose.</summary>
    public void Stop()
    {
        States[0].Time = 0;
        _animator.Enabled = false;
    }
}

/// <summary>Where a clip of a <see cref="SceneAnimation"/> stands, and how fast it goes.</summary>
public sealed class AnimationState(Animator animator)
{
    /// <summary>In seconds; the scenery takes the pose at once.</summary>
    public float Time
    {
        get => animator.GetCurrentState() is var state ? state.NormalizedTime * state.Length : 0;
        set
        {
            animator.PlayInFixedTime(animator.Clip?.Name ?? "", seconds: value);
            animator.Advance(0);
        }
    }

    public float Speed
    {
        get => animator.Speed;
        set => animator.Speed = value;
    }
}
