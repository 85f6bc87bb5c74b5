using System.Numerics;
using Engine.Tweens;

namespace Engine.UI;

/// <summary>Lets an object fade and grow into its place whenever it is shown, and leave the same way when it is asked to.</summary>
[Implied]
[Needs(typeof(CanvasGroup))]
public sealed class Entrance : Component
{
    private CanvasGroup _group = null!;
    private Motion? _motion;

    /// <summary>The size from which it grows, as a fraction of its own.</summary>
    [Optional]
    public float EntersAtScale { get; set; } = 1f;

    /// <summary>How far from its place it begins; only for objects that no layout places.</summary>
    [Optional]
    public Vector2 EntersFrom { get; set; }

    [Optional]
    public double EntersAfter { get; set; }

    /// <summary>It is there at once, to cover what lies behind, and only leaves with motion.</summary>
    [Optional]
    public bool EntersAtOnce { get; set; }

    /// <summary>
    /// Lets all that entered within an object leave again, to the eye: the object itself can be switched off at once.
    /// </summary>
    public static void LeaveAll(SceneObject root)
    {
        if (root.Rect?.ParentRect?.FindCanvas() is not { } canvas) return;
        foreach (var entrance in root.GetComponentsInChildren<Entrance>()) entrance.Leave(canvas);
    }

    protected override void OnCreated() => _group = GetComponent<CanvasGroup>()!;

    protected override void OnEnabled()
    {
        if (EntersAtOnce) return;

        var look = Look.Current;
        var (rect, place, size, shown) = ((RectTransform)Transform, ((RectTransform)Transform).AnchoredPosition, Transform.LocalScale, 0f);
        Show(0f);
        _motion = Tween.To(() => shown, Show, 1f, look.GetNumber("usual")).After(EntersAfter).For(this).InRealTime()
            .With(look.GetEase("enter")).Play();

        void Show(float amount)
        {
            shown = amount;
            _group.Alpha = amount;
            if (EntersAtScale != 1f) Transform.LocalScale = size * (EntersAtScale + (1f - EntersAtScale) * amount);
            if (EntersFrom != Vector2.Zero) rect.AnchoredPosition = place + EntersFrom * (1f - amount);
        }
    }

    private void Leave(Canvas canvas)
    {
        var look = Look.Current;
        var image = Afterimage.Of((RectTransform)Transform, canvas);
        var (group, place, shown) = (image.GetComponent<CanvasGroup>()!, image.Rect.AnchoredPosition, 1f);
        var fading = Tween.To(() => shown, Show, 0f, look.GetNumber("quick")).With(look.GetEase("leave"));
        new Sequence().Append(fading).AppendInterval(look.GetNumber("quick")).For(image).InRealTime().OnComplete(image.SceneObject.Destroy)
            .Play();

        void Show(float amount)
        {
            shown = amount;
            group.Alpha = amount;
            image.Transform.LocalScale = new Vector3(EntersAtScale + (1f - EntersAtScale) * amount);
            image.Rect.AnchoredPosition = place + EntersFrom * (1f - amount);
        }
    }

    protected override void OnDisabled()
    {
        _motion?.Complete();
        _motion = null;
    }
}
