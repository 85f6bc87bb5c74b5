using System.Numerics;

namespace Engine.Rendering;

public enum Blending
{
    Opaque = 0,

    /// <summary>Covers what lies behind by its alpha.</summary>
    Alpha = 1,

    /// <summary>Adds its light.</summary>
    Additive = 2
}

/// <summary>How a surface looks: a shader and the values it reads by name, such as "_BaseColor".</summary>
public sealed class Material(string shader) : EngineObject
{
    public const string LIT = "lit";
    public const string UNLIT = "unlit";

    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Texture> _textures = [];
    private readonly SortedSet<string> _keywords = new(StringComparer.Ordinal);

    public Material() : this(LIT) { }

    public Material(Material source) : this(source.Shader)
    {
        (Name, Blending, IsTwoSided, CastsShadow, Order) =
            (source.Name, source.Blending, source.IsTwoSided, source.CastsShadow, source.Order);
        foreach (var (name, value) in source._values) _values[name] = value;
        foreach (var (name, texture) in source._textures) SetTexture(name, texture);
        foreach (var keyword in source._keywords) EnableKeyword(keyword);
    }

    public string Shader { get; } = shader;

    public Blending Blending { get; set; }

    public bool IsTwoSided { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>Higher numbers are drawn later.</summary>
    public int Order { get; set; }

    public Color Color
    {
        get => GetColor("_BaseColor");
        set => SetColor("_BaseColor", value);
    }

    public Texture? MainTexture
    {
        get => GetTexture("_BaseMap");
        set => SetTexture("_BaseMap", value);
    }

    public IReadOnlyDictionary<string, Vector4> Values => _values;

    public IReadOnlyDictionary<string, Texture> Textures => _textures;

    public IReadOnlyCollection<string> Keywords => _keywords;

    /// <summary>The switched-on keywords in one text, by which the shader's variants are told apart.</summary>
    internal string KeywordText { get; private set; } = "";

    /// <summary>Numbers above 1 make a colour shine; white when it was never set.</summary>
    public Color GetColor(string name) => _values.TryGetValue(name, out var light) ? Color.FromLinear(light) : Color.WHITE;

    public void SetColor(string name, Color color) => _values[name] = color.ToLinear();

    public float GetFloat(string name) => _values.GetValueOrDefault(name).X;

    public void SetFloat(string name, float value) => _values[name] = new Vector4(value, 0, 0, 0);

    public Vector4 GetVector(string name) => _values.GetValueOrDefault(name);

    public void SetVector(string name, Vector4 value) => _values[name] = value;

    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? texture)
    {
        if (texture is null) _textures.Remove(name);
        else _textures[name] = texture;

        // Shaders leave out textures that are not there, since each costs time.
        if (texture is null) DisableKeyword("HAS" + name);
        else EnableKeyword("HAS" + name);
    }

    /// <summary>How often the main texture repeats, and how far it is moved.</summary>
    public void SetTextureArea(Vector2 tiling, Vector2 offset) => SetVector("_BaseMap_ST", new Vector4(tiling, offset.X, offset.Y));

    public void EnableKeyword(string keyword)
    {
        if (_keywords.Add(keyword)) KeywordText = string.Join(' ', _keywords);
    }

    public void DisableKeyword(string keyword)
    {
        if (_keywords.Remove(keyword)) KeywordText = string.Join(' ', _keywords);
    }
}
