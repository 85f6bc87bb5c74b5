/*
 * Lays out a label on a rounded ground once, then scales both together in each update by the beat
 * of the film. The caption starts at scale zero, springs open at From and shrinks away in the last
 * beats before Until.
 */
using System.Numerics;
using Engine;
using Engine.UI;

namespace ContentBuilder.Films;

/// <summary>A line of text that pops up over a film, where the feed leaves room for it.</summary>
[Element("caption")]
internal sealed class Caption : Component
{
    private const float MAX_WIDTH = 850, POP_BEATS = 0.4f, OVERSHOOT = 2.2f;

    private static readonly Vector2 MARGIN = new(84, 44);

    [Expected] public Film Film { get; set; } = null!;

    [Expected] public string Text { get; set; } = "";

    [Optional] public float From { get; set; } = 1;

    [Optional] public float Until { get; set; } = float.PositiveInfinity;

    [Optional] public float Height { get; set; } = 620;

    [Optional] public Color Color { get; set; } = Color.WHITE;

    protected override void OnCreated()
    {
        var rect = (RectTransform)Transform;
        var ground = SceneObject.AddComponent<Image>();
        (ground.Color, ground.Radius) = (Color, 44);

        var label = SceneObject.CreateRect("Text", Transform).AddComponent<Label>();
        (label.Font, label.Weight, label.FontSize, label.LineHeight) = ("Fredoka", 600, 60, 1.12f);
        (label.Alignment, label.Color, label.Text) = (TextAlignment.Center, Color.Parse("#1E1533"), Text);
        // The ground is sized from the label, so font and text must be set before this
        // measurement.
        label.Rect.SizeDelta = label.GetPreferredSize(MAX_WIDTH);
        rect.SizeDelta = label.Rect.SizeDelta + MARGIN;
        rect.AnchoredPosition = new Vector2(0, Height);
        rect.LocalScale = Vector3.Zero;
    }

    protected override void OnUpdate()
    {
        // Two ramps multiplied: with From at 1, beat 1.2 gives 0.5. An endless Until keeps the
        // second at 1.
        var shown = Math.Clamp((Film.Now - From) / POP_BEATS, 0, 1) * Math.Clamp((Until - Film.Now) / POP_BEATS, 0, 1);
        Transform.LocalScale = new Vector3(Spring(shown));
    }

    /// <summary>
    /// Gives 0 at 0 and 1 at 1, and overshoots between them: 0.5 gives 1.15.
    /// </summary>
    private static float Spring(float share) => 1 + (OVERSHOOT + 1) * MathF.Pow(share - 1, 3) + OVERSHOOT * MathF.Pow(share - 1, 2);
}
