/*
 * Shows a placeholder by fading a canvas group over the content and taking its touches, and
 * switches the object off once it has faded out. Play marks the skeleton as playing, and FadeOut
 * reads that mark to choose between fading away and vanishing at once.
 */
using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

/// <summary>Lays the skeletons inside it over content that still loads, and keeps touches away from that.</summary>
[Needs(typeof(CanvasGroup))]
[Needs(typeof(TouchArea))]
public sealed class AnimatedSkeletonBehaviour : Component
{
    private const double FADE_SECONDS = 0.25;

    [Expected] private CanvasGroup _canvasGroup = null!;

    public bool IsPlaying { get; private set; }

    public void Play()
    {
        IsPlaying = true;
        FadeIn();
    }

    public void FadeIn()
    {
        SceneObject.SetActive(true);
        Fade(isShown: true).Play();
    }

    public void FadeOut()
    {
        // After CleanUp, or after FadeIn without Play, there is nothing to fade from sight, so the
        // object goes at once.
        if (!IsPlaying) SceneObject.SetActive(false);
        IsPlaying = false;
        Fade(isShown: false).OnComplete(() => SceneObject.SetActive(false)).Play();
    }

    public void CleanUp() => IsPlaying = false;

    private Motion Fade(bool isShown)
    {
        // A fade-out still running would otherwise switch the object off in the middle of a new
        // fade-in.
        MotionRunner.KillAllOf(_canvasGroup);
        _canvasGroup.BlocksTouches = isShown;
        return _canvasGroup.FadeTo(isShown ? 1 : 0, FADE_SECONDS);
    }
}
