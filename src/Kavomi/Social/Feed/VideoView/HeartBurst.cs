/*
 * Moves its own transform to the pointer on each Play, pops it in at a random tilt, and lets it
 * rise, grow and fade out.
 */
using System.Numerics;
using Engine.Input;
using Engine.Tweens;

namespace UIManaging.Pages.Feed.Core;

/// <summary>A heart that jumps up where the user has tapped twice.</summary>
public sealed class HeartBurst : Component
{
    private const float TILT_DEGREES = 14f;
    private const float RISE = 160f;

    [Expected] private CanvasGroup _canvasGroup = null!;

    public void Play()
    {
        var rect = (RectTransform)Transform;
        // The sequence lasts 0.9 seconds (0.25 + 0.3 + 0.35). Without this, a further double tap
        // within that time would leave two animations pulling at the same transform.
        MotionRunner.KillAllOf(this);
        rect.Position = new Vector3(InputQueue.Current.PointerPosition, 0f);
        rect.LocalScale = Vector3.Zero;
        // Stretches 0 to 1 into -1 to 1: a random 0.75 becomes 0.5, a tilt of 7 degrees.
        rect.LocalRotation = Quaternion.CreateFromAxisAngle(
            Vector3.UnitZ, float.DegreesToRadians((Random.Shared.NextSingle() * 2f - 1f) * TILT_DEGREES));
        _canvasGroup.Alpha = 1f;
        new Sequence()
            .Append(rect.ScaleTo(1f, 0.25f).With(Ease.OutBack))
            .AppendInterval(0.3f)
            .Append(rect.AnchoredMoveTo(rect.AnchoredPosition + new Vector2(0f, RISE), 0.35f).With(Ease.InQuad))
            .Join(rect.ScaleTo(1.4f, 0.35f))
            .Join(_canvasGroup.FadeTo(0f, 0.35f))
            .For(this).Play();
    }

    protected override void OnDisabled()
    {
        MotionRunner.KillAllOf(this);
        _canvasGroup.Alpha = 0f;
    }
}
