using System.Numerics;
using Common;
using Ravura.Models.ClientServer.Level.Full;

namespace Extensions;

/// <summary>Captions store their position as whole numbers from 0 to 10000 across the picture.</summary>
public static class CaptionExtensions
{
    public static void SetNormalizedPosition(this CaptionFullInfo caption, Vector2 position)
    {
        var converted = position.NormalizedToConvertedCaptionPosition();
        (caption.PositionX, caption.PositionY) = (ClampPosition(converted.X), ClampPosition(converted.Y));
    }

    /// <summary>White when it names none that can be read: other people's levels must play whatever they hold.</summary>
    public static Color GetTextColor(this CaptionFullInfo caption) =>
        Color.TryParse("#" + caption.TextColorRgb?.TrimStart('#'), null, out var color) ? color : Color.WHITE;

    public static int ClampPosition(int value) => Math.Clamp(value, Constants.Captions.POS_MIN, Constants.Captions.POS_MAX);

    public static Vector2 GetNormalizedPosition(this CaptionFullInfo caption) =>
        new Vector2Int(caption.PositionX, caption.PositionY).ToNormalizedPosition();

    public static Vector2Int NormalizedToConvertedCaptionPosition(this Vector2 normalized) =>
        (normalized * Constants.Captions.INT_POS_MULTIPLIER).ToVector2Int();

    public static Vector2 ToNormalizedPosition(this Vector2Int position) =>
        new Vector2(position.X, position.Y) / Constants.Captions.INT_POS_MULTIPLIER;
}
