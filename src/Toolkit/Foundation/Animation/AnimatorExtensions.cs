using System.Numerics;

namespace Extensions;

public static class AnimatorExtensions
{
    /// <summary>The callback moves the figure instead of the animator: it gets the way and the turn of each step.</summary>
    public static void AddListenerToOnAnimatorMove(this Animator animator, Action<Vector3, Quaternion> callback) =>
        animator.SceneObject.AddListenerToOnAnimatorMove(callback);

    public static void RemoveListenerFromOnAnimatorMove(this Animator animator, Action<Vector3, Quaternion> callback) =>
        animator.SceneObject.RemoveListenerFromOnAnimatorMove(callback);

    /// <summary>Lets another animator go on with the same controller, state and moment.</summary>
    public static void ApplyStateTo(this Animator source, Animator dest)
    {
        var state = source.GetCurrentState();
        dest.Controller = source.Controller;
        dest.Overrides = source.Overrides;
        dest.Play(state.NameHash, 0, state.NormalizedTime);
    }
}
