using System.Numerics;

namespace Engine.Rendering;

/// <summary>A lamp. Directional ones shine along their object's forward axis; the first that casts shadows is the sun.</summary>
[Element("light", Is3D = true)]
[Downloadable]
public sealed class Light : Component, IDrawable
{
    [Optional]
    public LightKind Kind { get; set; }

    [Optional]
    public Color Color { get; set; } = Color.WHITE;

    [Optional]
    public float Intensity { get; set; } = 1;

    /// <summary>Metres that the light of a point or spot lamp reaches.</summary>
    [Optional]
    public float Range { get; set; } = 10;

    /// <summary>Full opening of a spot lamp in degrees.</summary>
    [Optional]
    public float SpotAngle { get; set; } = 45;

    /// <summary>A pattern that a spot lamp throws: white lets its light through, black holds it back.</summary>
    [Optional]
    public Texture? Cookie { get; set; }

    [Optional]
    public bool CastsShadow { get; set; }

    /// <summary>A bit for each layer that is lit.</summary>
    [Optional]
    public int CullingMask { get; set; } = -1;

    void IDrawable.AddTo(DrawList list)
    {
        var light = Color.ToLinear() * Intensity;
        list.Add(new LightSource
        {
            Kind = Kind,
            Position = Transform.Position,
            Direction = Transform.Forward,
            Light = new Vector3(light.X, light.Y, light.Z),
            Range = Range,
            SpotAngle = SpotAngle,
            Cookie = Cookie != null ? Cookie : null,
            Right = Transform.Right,
            CullingMask = CullingMask,
            CastsShadow = CastsShadow
        });
    }

    protected override void OnEnabled() => SceneDrawing.Current.Add(this);

    protected override void OnDisabled() => SceneDrawing.Current.Remove(this);
}

/// <summary>Sky, air and ambient light of a place, in force while it is the one that was enabled last.</summary>
[Element("surroundings", Is3D = true)]
[Downloadable]
public sealed class Surroundings : Component
{
    [Optional]
    public Color SkyLight { get; set; } = new(0.55f, 0.6f, 0.72f);

    [Optional]
    public Color GroundLight { get; set; } = new(0.42f, 0.38f, 0.42f);

    [Optional]
    public float AmbientIntensity { get; set; } = 1;

    [Optional]
    public Color FogColor { get; set; } = new(0.7f, 0.8f, 0.95f);

    [Optional]
    public float FogDensity { get; set; }

    [Optional]
    public float Exposure { get; set; } = 1;

    /// <summary>Contrast of the finished picture, 0 to 1.</summary>
    [Optional]
    public float Contrast { get; set; }

    [Optional]
    public float ShadowStrength { get; set; } = 0.85f;

    [Optional]
    public float ShadowDistance { get; set; } = 9;

    [Optional]
    public Material? Sky { get; set; }

    /// <summary>Call after changing a member.</summary>
    public void Apply()
    {
        if (IsActiveAndEnabled) ApplyNewest();
    }

    protected override void OnEnabled()
    {
        SceneDrawing.Current.Surroundings.Add(this);
        ApplyNewest();
    }

    protected override void OnDisabled()
    {
        SceneDrawing.Current.Surroundings.Remove(this);
        ApplyNewest();
    }

    private static void ApplyNewest()
    {
        var drawing = SceneDrawing.Current;
        var globals = drawing.Settings.Globals;
        drawing.Settings = drawing.Surroundings is [.., var newest] ? newest.Describe(globals) : new RenderSettings { Globals = globals };
    }

    private RenderSettings Describe(Dictionary<string, Vector4> globals) => new()
    {
        SkyLight = Color.FromLinear(SkyLight.ToLinear() * AmbientIntensity),
        GroundLight = Color.FromLinear(GroundLight.ToLinear() * AmbientIntensity),
        FogColor = FogColor,
        FogDensity = FogDensity,
        Exposure = Exposure,
        Contrast = Contrast,
        ShadowStrength = ShadowStrength,
        ShadowDistance = ShadowDistance,
        Sky = Sky ?? new Material("sky"),
        Globals = globals
    };
}

/// <summary>Colours and numbers that every shader finds under their name, unless its material has its own.</summary>
public static class ShaderGlobals
{
    public static void SetColor(string name, Color color) => SetVector(name, color.ToLinear());

    public static void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public static void SetVector(string name, Vector4 value) => SceneDrawing.Current.Settings.Globals[name] = value;
}
