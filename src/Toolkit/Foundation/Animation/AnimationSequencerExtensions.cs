namespace Extensions;

public static class AnimationSequencerExtensions
{
    /// <summary>Starts the animation from its first look.</summary>
    public static void Initialize(this AnimationSequencer animationSequencer) => animationSequencer.PlayForwards();
}
