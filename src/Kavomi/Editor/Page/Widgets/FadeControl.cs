/*
 * Each update moves the alpha part of the way to the target that a start method has set, then
 * snaps to it, clears it and leaves the object active only for a target above 0.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>Fades its object in or out, quickly at first and gently at the end.</summary>
public sealed class FadeControl : Component
{
    private const float SPEED = 10f;
    private const float ARRIVED = 0.0001f;

    [Expected] private CanvasGroup _canvasGroup = null!;

    private float? _targetAlpha;

    public float CurrentAlpha => _canvasGroup.Alpha;

    public void StartFadeIn() => StartFade(1);

    public void StartFadeOut() => StartFade(0);

    public void Reset()
    {
        _canvasGroup.Alpha = 0;
        SceneObject.SetActive(false);
    }

    protected override void OnCreated() => _canvasGroup.Alpha = 0;

    protected override void OnUpdate()
    {
        if (_targetAlpha is not { } target) return;

        // At 0.02 s a frame the step is 0.2 of what remains, so a fade-out goes 1, 0.8, 0.64; the
        // cap at 1 keeps a long frame from overshooting.
        _canvasGroup.Alpha = float.Lerp(CurrentAlpha, target, Math.Min(1, Time.DeltaTime * SPEED));
        if (MathF.Abs(CurrentAlpha - target) >= ARRIVED) return;

        (_canvasGroup.Alpha, _targetAlpha) = (target, null);
        SceneObject.SetActive(target > 0);
    }

    private void StartFade(float targetAlpha)
    {
        SceneObject.SetActive(true);
        _targetAlpha = targetAlpha;
    }
}
