namespace Engine.Rendering;

/// <summary>The tint of what shiny surfaces mirror, in force while it is the one that was enabled last.</summary>
[Downloadable]
public sealed class ReflectionProbe : Component
{
    [Optional]
    public Color Color { get; set; } = Color.WHITE;

    protected override void OnEnabled()
    {
        SceneDrawing.Current.Probes.Add(this);
        ApplyNewest();
    }

    protected override void OnDisabled()
    {
        SceneDrawing.Current.Probes.Remove(this);
        ApplyNewest();
    }

    private static void ApplyNewest() =>
        ShaderGlobals.SetColor("_ReflectionTint", SceneDrawing.Current.Probes is [.., var newest] ? newest.Color : Color.WHITE);
}
