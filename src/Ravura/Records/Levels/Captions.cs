#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Level.Full;

/// <summary>A text on the video of an event.</summary>
public class CaptionFullInfo : IEntity
{
    public long Id { get; set; }
    public long FontId { get; set; }
    public string Text { get; set; }
    public int PositionX { get; set; } // 0 to 10000 across the frame
    public int PositionY { get; set; } // 0 to 10000 across the frame
    public int RotationDegrees { get; set; } // thousandths of a degree
    public int FontSize { get; set; } // thousandths of a unit
    public int TextColor { get; set; }
    public int BackgroundColor { get; set; }
    [ProtoNewField(1)] public CaptionTextAlignment TextAlignment { get; set; }
    [ProtoNewField(2)] public CaptionSettings Settings { get; set; }
    [ProtoNewField(3)] public float X { get; set; }
    [ProtoNewField(4)] public float Y { get; set; }
    [ProtoNewField(5)] public float Rotation { get; set; }
    [ProtoNewField(6)] public float FontSizeUnits { get; set; }
    [ProtoNewField(7)] public string TextColorRgb { get; set; } // "#RRGGBB"; white when absent
    [ProtoNewField(8)] public string BackgroundColorRgb { get; set; }
}

/// <summary>The background and effect of a caption.</summary>
public class CaptionSettings
{
    public int BackgroundType { get; set; }
    public string EffectVariant { get; set; }
}

public enum CaptionTextAlignment
{
    Left = 0,
    Center = 1,
    Right = 2,
}
