namespace Engine.Rendering;

/// <summary>Gives all cameras a look while it is enabled; the last one wins.</summary>
[Element("post-volume", Is3D = true)]
[Downloadable]
public sealed class PostVolume : Component
{
    /// <summary>A strip of squares that gives each colour its new one.</summary>
    [Optional]
    public Texture? ColorLookup { get; set; }

    /// <summary>Share of the looked-up colour, 0 to 1.</summary>
    [Optional]
    public float Contribution { get; set; } = 1;

    protected override void OnEnabled() => SceneDrawing.Current.Volumes.Add(this);

    protected override void OnDisabled() => SceneDrawing.Current.Volumes.Remove(this);
}
