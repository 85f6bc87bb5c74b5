/*
 * Fades a canvas group in and out through one remembered motion. Each new fade first kills the one
 * before, so that two never pull at the alpha together.
 */
using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>A wheel that fades in over something that takes a moment, and out again.</summary>
[Needs(typeof(CanvasGroup))]
public sealed class LoadingWheel : Component
{
    private const double FADE_SECONDS = 0.3;

    private Motion? _fading;

    public float CurrentAlpha { get => Group.Alpha; set => Group.Alpha = value; }

    private CanvasGroup Group => GetComponent<CanvasGroup>()!;

    public void StartFadeIn()
    {
        SceneObject.SetActive(true);
        FadeTo(1f);
    }

    /// <summary>
    /// Switching off waits until the fade is complete, or nobody would see it.
    /// </summary>
    public void StartFadeOut() => FadeTo(0f).OnComplete(() => SceneObject.SetActive(false));

    public void Reset()
    {
        // Killed first, or a running fade would go on changing the alpha that is set below.
        _fading?.Kill();
        CurrentAlpha = 0f;
        SceneObject.SetActive(false);
    }

    protected override void OnCreated() => CurrentAlpha = 0f;

    private Motion FadeTo(float alpha)
    {
        _fading?.Kill();
        return _fading = Group.FadeTo(alpha, FADE_SECONDS).InRealTime().Play();
    }
}
