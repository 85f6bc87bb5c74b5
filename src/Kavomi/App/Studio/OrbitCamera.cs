/*
 * Keeps the camera on a sphere around Center, described by Yaw, Pitch and Distance. Each update
 * first turns touches into those three values, then derives the camera's place from them, and last
 * fits the render texture that _view shows to the window. Setting the properties from elsewhere
 * therefore takes effect at the next update.
 */
using System.Numerics;
using Engine.Input;
using Engine.Rendering;
using Engine.Windowing;

namespace Kavomi.Studio;

/// <summary>Goes around a point as the finger draws, nearer and farther with two fingers or the wheel.</summary>
[Needs(typeof(Camera))]
public sealed class OrbitCamera : Component
{
    /// <summary>
    /// Drawing 100 units turns the camera by 12 degrees.
    /// </summary>
    private const float DEGREES_PER_UNIT = 0.12f;

    [Expected]
    private RawImage _view = null!;

    [Optional]
    public Vector3 Center { get; set; } = new(0, 1, 0);

    [Optional]
    public float Distance { get; set; } = 4.4f;

    [Optional]
    public float Yaw { get; set; }

    [Optional]
    public float Pitch { get; set; } = 3;

    protected override void OnUpdate()
    {
        switch (InputQueue.Current.Touches)
        {
            case [var touch]:
                var way = touch.Position - touch.PreviousPosition;
                Yaw += way.X * DEGREES_PER_UNIT;
                // The limits keep the camera from tipping over the top, where yaw would seem to
                // spin the picture.
                Pitch = Math.Clamp(Pitch - way.Y * DEGREES_PER_UNIT, -4, 60);
                break;
            case [var first, var second]:
                var before = Vector2.Distance(first.PreviousPosition, second.PreviousPosition);
                var now = Vector2.Distance(first.Position, second.Position);
                // Fingers that spread from 100 to 200 apart halve the distance, 4.4 to 2.2.
                // Without the check, fingers on one spot would divide by zero or throw the
                // distance to its limit.
                if (before > 0 && now > 0) Distance = Math.Clamp(Distance * before / now, 1, 12);
                break;
        }

        Transform.EulerAngles = new Vector3(Pitch, Yaw, 0);
        // Forward follows from the angles, so they have to be set first.
        Transform.Position = Center - Transform.Forward * Distance;
        FitPicture();
    }

    /// <summary>As many pixels as the window shows of the screen.</summary>
    private void FitPicture()
    {
        // The smaller ratio lets the whole picture fit and keeps its shape; without a window the
        // scale is 1.
        var scale = MathF.Min((GameWindow.Current?.Width ?? Screen.WIDTH) / (float)Screen.WIDTH,
            (GameWindow.Current?.Height ?? Screen.HEIGHT) / (float)Screen.HEIGHT);
        var (width, height) = ((int)MathF.Round(Screen.WIDTH * scale), (int)MathF.Round(Screen.HEIGHT * scale));
        var camera = GetComponent<Camera>()!;
        // A new texture is made only when the rounded size changes, not at each update.
        if (camera.Target is { } known && known.Width == width && known.Height == height) return;

        camera.Target?.Destroy();
        _view.Texture = camera.Target = new RenderTexture(width, height);
    }
}
