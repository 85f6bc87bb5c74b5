namespace Extensions;

/// <summary>Put on an animator, it tells when a state begins and each of its steps.</summary>
public class AnimatorEventsListener : StateBehaviour
{
    public event Action<AnimatorStateInfo>? StateEntered;

    public event Action<AnimatorStateInfo>? StateMoved;

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => StateEntered?.Invoke(state);

    public override void OnStateMove(Animator animator, AnimatorStateInfo state, int layer) => StateMoved?.Invoke(state);
}
