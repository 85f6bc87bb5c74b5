using System.Numerics;
using Extensions;
using Models;
using Ravura.Models.ClientServer.Level.Full;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Between the screen, the view port that shows the level, and the shares of it that an event stores.</summary>
internal static class PictureGeometry
{
    public static PictureInPictureSettings GetPictureInPictureSettings(this Event ev) =>
        ev.GetSetLocationController()!.PictureInPictureSettings ??=
            new PictureInPictureSettings { Position = new Vector2Dto { X = 0.5f, Y = 0.5f }, Scale = 1 };

    public static void SetPosition(this PictureInPictureSettings settings, Vector2 position) =>
        settings.Position = new Vector2Dto { X = position.X, Y = position.Y };

    public static Vector2 ToLocal(this RectTransform rect, Vector2 screenPoint) =>
        rect.InverseTransformPoint(new Vector3(screenPoint, 0)).AsVector2();

    public static bool Contains(this RectTransform rect, Vector2 screenPoint) => rect.Rect.Contains(rect.ToLocal(screenPoint));

    /// <summary>From 0, 0 in the lower left to 1, 1 in the upper right corner; outside of it beyond that.</summary>
    public static Vector2 ToShare(this RectTransform rect, Vector2 screenPoint) =>
        rect.Size is { X: > 0, Y: > 0 } size ? (rect.ToLocal(screenPoint) - rect.Rect.Min) / size : Vector2.Zero;

    public static Vector2 ToClampedShare(this RectTransform rect, Vector2 screenPoint) =>
        Vector2.Clamp(rect.ToShare(screenPoint), Vector2.Zero, Vector2.One);

    public static Vector2 FromShare(this RectTransform rect, Vector2 share) => rect.Rect.Min + share * rect.Size;
}
