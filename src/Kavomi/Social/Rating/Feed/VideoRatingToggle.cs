/*
 * Turns a click on its button into a Tapped event that names the star, and plays one animation for
 * lighting up and another for shaking. It knows no score: VideoRatingPanel derives that from the
 * star's place in its array.
 */
namespace UIManaging.Pages.RatingFeed;

/// <summary>A star that lights up.</summary>
public sealed class VideoRatingToggle : Component
{
    [Expected] private Button _button = null!;
    [Expected] private AnimationSequencer _animationSequencer = null!;
    [Expected] private AnimationSequencer _shakeAnimationSequencer = null!;

    public event Action<VideoRatingToggle>? Tapped;

    public bool Interactable { set => _button.Interactable = value; }

    public void LightUp() => _animationSequencer.PlayForwards();

    public void PlayShakeAnimation() => _shakeAnimationSequencer.PlayForwards();

    public void Reset()
    {
        // Both are wound back, since either may have been played for the video before.
        _animationSequencer.ResetToInitialState();
        _shakeAnimationSequencer.ResetToInitialState();
    }

    protected override void OnCreated() => _button.OnClick += () => Tapped?.Invoke(this);
}
