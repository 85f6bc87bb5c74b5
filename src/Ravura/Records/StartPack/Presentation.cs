#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>The picture stamped on rendered videos.</summary>
public class Watermark : IMainFileContainable, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int DurationSeconds { get; set; }
    public List<FileInfo> Files { get; set; }
    [ProtoNewField(1)] public List<PositionSettings> Positions { get; set; }
}

/// <summary>Where a watermark stands on videos of one orientation.</summary>
public class PositionSettings
{
    public VideoOrientation VideoOrientation { get; set; }
    public float OffsetX { get; set; }
    public float OffsetY { get; set; }
    public float Scale { get; set; }
}

/// <summary>The limits and choices of the caption editor.</summary>
public class CaptionMetadata
{
    public float MaxFontSize { get; set; }
    public float MinFontSize { get; set; }
    public float DefaultFontSize { get; set; }
    public int MaxCaptionCount { get; set; }
    public int MaxCharacterCount { get; set; }
    public List<CaptionColor> Colors { get; set; }
    public List<CaptionFont> Fonts { get; set; }
}

/// <summary>One choice of colours for captions.</summary>
public class CaptionColor
{
    public List<ColorPair> ColorPairs { get; set; }
}

/// <summary>The colours of a caption's text and background, as hexadecimal digits with or without alpha.</summary>
public class ColorPair
{
    public string EffectVariant { get; set; }
    public string Font { get; set; }
    public string Background { get; set; }
}

public class CaptionFont
{
    public long Id { get; set; }
    public string FontKey { get; set; }
    public string Name { get; set; }
}

/// <summary>What the level editor shows while a character is being dressed.</summary>
public class EditorMetadata
{
    public BodyAnimationInfo CharacterEditingAnimation { get; set; }
    public BodyAnimationInfo CharacterPreviewAnimation { get; set; }
    public List<BodyAnimationInfo> BackgroundCharacterAnimations { get; set; } // for the other characters, each taking one at random
    [ProtoNewField(1)] public List<CharacterSpawnPositionFormation> CharacterEditingSpawnFormations { get; set; }
}

/// <summary>A switch that the server sets for the app.</summary>
public class FeatureFlag
{
    public string Name { get; set; }
    public string Description { get; set; }
    public string Value { get; set; }
    public List<string> AvailableValues { get; set; }
}

public enum VideoOrientation
{
    Portrait = 1,
    Landscape = 2,
}
