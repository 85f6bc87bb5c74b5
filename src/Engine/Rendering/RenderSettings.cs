using System.Numerics;
using Engine.Windowing;

namespace Engine.Rendering;

/// <summary>Light and air that belong to the whole scene rather than to one lamp.</summary>
public sealed class RenderSettings
{
    public Color SkyLight { get; set; } = new(0.55f, 0.6f, 0.72f);

    public Color GroundLight { get; set; } = new(0.42f, 0.38f, 0.42f);

    public Color FogColor { get; set; } = new(0.7f, 0.8f, 0.95f);

    /// <summary>0 is clear air; at a distance of 1 / density about two thirds are hidden.</summary>
    public float FogDensity { get; set; }

    public float Exposure { get; set; } = 1;

    /// <summary>0 leaves no shadow, 1 takes all light of the lamp away.</summary>
    public float ShadowStrength { get; set; } = 0.85f;

    /// <summary>Shadows are drawn up to here; nearer makes them finer.</summary>
    public float ShadowDistance { get; set; } = 9;

    /// <summary>Contrast of the finished picture, 0 to 1.</summary>
    public float Contrast { get; set; }

    public Material Sky { get; set; } = new("sky");

    /// <summary>Values that every shader finds under their name unless its material has its own.</summary>
    public Dictionary<string, Vector4> Globals { get; init; } = [];
}

/// <summary>What happens to the finished picture.</summary>
public struct PostEffects
{
    /// <summary>Light that spills over from what shines, 0 to 1.</summary>
    public float Glow;

    /// <summary>Darkening of the corners, 0 to 1.</summary>
    public float Vignette;

    /// <summary>Deeper shadows and brighter lights, 0 to 1.</summary>
    public float Contrast;

    /// <summary>A strip of squares that gives each colour its new one: red to the right, green up, blue from square to square.</summary>
    public Texture? ColorLookup;

    /// <summary>Share of the looked-up colour, 0 to 1.</summary>
    public float Contribution;

    /// <summary>Metres at which the picture is sharp; 0 keeps all of it sharp.</summary>
    public float FocusDistance;

    /// <summary>Longer lenses blur more, 0 to 250.</summary>
    public float FocalLength;

    /// <summary>How much darker that is which is not sharp, 0 to 1.</summary>
    public float Dimming;

    public readonly bool IsAny => Glow > 0 || Vignette > 0 || Contrast > 0 || ColorLookup is not null || HasFocus;

    public readonly bool HasFocus => FocusDistance > 0 && FocalLength > 0;
}

/// <summary>How much work goes into a picture.</summary>
public sealed class RenderQuality
{
    /// <summary>Side of the drawn picture in relation to the shown one.</summary>
    public float RenderScale { get; set; } = 1;

    /// <summary>Samples for each pixel, for smooth edges: 1, 2 or 4. With 1 the finished picture is smoothed instead.</summary>
    public int Samples { get; set; } = 4;

    public int ShadowSize { get; set; } = 1024;

    /// <summary>What the machine can draw fast enough: without graphics card the processor does all the work.</summary>
    public static RenderQuality SuitedTo(GameWindow window) =>
        window.HasSoftwareRenderer ? new RenderQuality { Samples = 1, ShadowSize = 640 } : new RenderQuality();
}
