/*
 * Makes a film out of one picture. Write cuts the portrait to the size of the film, the
 * constructor finds the face's points in it once, and Draw makes each frame from its time alone,
 * so frames do not depend on each other. For a frame, Move shifts and turns the points, and
 * DrawFace stretches the portrait's triangles to them. The networks and the resting face must
 * already lie in the folder "face".
 */
using System.Numerics;
using Engine;
using Engine.FaceTracking;
using SkiaSharp;

namespace ContentBuilder.FaceTracking;

/// <summary>
/// Lets a portrait move as if a camera filmed it: four seconds in which the mouth opens three times, and four in which the calm head turns
/// and leans. Face tracking is tested with such a film.
/// </summary>
internal sealed class PortraitFilm
{
    private const int WIDTH = 640;
    private const int HEIGHT = 480;
    private const int FRAME_RATE = 30;
    private const int SECONDS = 8;
    /// <summary>
    /// In seconds, and also the length of one full swing of the head afterwards.
    /// </summary>
    private const float TALKS_UNTIL = 4;
    /// <summary>
    /// In radians; the jaw's drop and the teeth are in pixels.
    /// </summary>
    private const float WIDEST_TURN = 0.25f;
    private const float MOST_JAW_DROP = 22;
    private const float TEETH = 6;

    private static readonly SKSamplingOptions SMOOTH = new(SKFilterMode.Linear);

    /// <summary>
    /// Left is the face's own left, so this corner has the larger X in the picture.
    /// </summary>
    private const int LEFT_CORNER = 291;
    private const int RIGHT_CORNER = 61;
    private const int LOWER_LIP = 14;

    private static readonly HashSet<int> LOWER_LIP_POINTS =
    [
        95, 88, 178, 87, 14, 317, 402, 318, 324, 96, 89, 179, 86, 15, 316, 403, 319, 325,
        77, 90, 180, 85, 16, 315, 404, 320, 307, 146, 91, 181, 84, 17, 314, 405, 321, 375,
    ];

    /// <summary>
    /// The upper lip runs from one corner to the other and the lower lip back again. Together they
    /// form the outline of the open mouth, so their order matters.
    /// </summary>
    private static readonly int[] INNER_UPPER_LIP = [78, 191, 80, 81, 82, 13, 312, 311, 310, 415, 308];
    private static readonly int[] INNER_LOWER_LIP = [324, 318, 402, 317, 14, 87, 178, 88, 95];

    private readonly SKImage _portrait;
    private readonly Vector3[] _face;
    private readonly int[] _triangles;

    private PortraitFilm(SKBitmap portrait, string models)
    {
        _portrait = SKImage.FromBitmap(portrait);
        _triangles = RestingFace.Read(models).Triangles;
        var picture = new CameraPicture();
        picture.Resize(WIDTH, HEIGHT);
        // The sizes must agree: Write passes a bitmap of WIDTH by HEIGHT.
        portrait.GetPixelSpan().CopyTo(picture.Pixels);
        using var detector = new FaceDetector(Path.Combine(models, "face-detector.onnx"));
        using var landmarks = new FaceLandmarks(Path.Combine(models, "face-landmarks.onnx"));
        // The second search takes its square from the landmarks of the first, so the order counts.
        // If any of the three fails, there is no film.
        if (detector.Find(picture) is not { } square || !landmarks.Find(picture, square) || !landmarks.Find(picture, landmarks.Follow()))
            throw new FormatException("There is no face on the portrait.");

        _face = landmarks.Points;
    }

    /// <param name="left">Where the part of the portrait begins that is shown, in its pixels.</param>
    public static void Write(string portrait, int left, int top, int width, string contentRoot, string file)
    {
        using var source = SKImage.FromEncodedData(portrait);
        using var picture = new SKBitmap(new SKImageInfo(WIDTH, HEIGHT, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        // The height of the cut follows from its width, so nothing is distorted: 1280 wide is 960
        // high.
        using (var canvas = new SKCanvas(picture))
            canvas.DrawImage(source, SKRect.Create(left, top, width, (float)width * HEIGHT / WIDTH), SKRect.Create(WIDTH, HEIGHT), SMOOTH);

        var film = new PortraitFilm(picture, Path.Combine(contentRoot, "face"));
        // All 240 frames stand uncompressed in memory, 640 * 480 * 4 bytes each, about 295 MB.
        var pixels = Enumerable.Range(0, SECONDS * FRAME_RATE).SelectMany(frame => film.Draw((float)frame / FRAME_RATE)).ToArray();
        // Raw video has no header, so size, rate and order of colours must be told and must match
        // what Draw returns.
        FFmpegProcess.Run(
            ["-f", "rawvideo", "-pix_fmt", "rgba", "-s", $"{WIDTH}x{HEIGHT}", "-r", $"{FRAME_RATE}", "-i", "pipe:0", "-pix_fmt", "yuv420p", "-crf", "27", file],
            pixels);
    }

    private byte[] Draw(float seconds)
    {
        var phase = seconds / TALKS_UNTIL * MathF.Tau;
        var isTalking = seconds < TALKS_UNTIL;
        var sway = isTalking ? 0 : MathF.Sin(phase);
        var nod = isTalking ? 0 : MathF.Sin(phase * 2) * 0.7f;
        // Three full waves in four seconds, closed at both ends: the jaw is lowest, by 22 pixels,
        // after 2/3 of a second. Sway and nod are also 0 at the change, so nothing jumps.
        var jawDrop = isTalking ? (0.5f - 0.5f * MathF.Cos(phase * 3)) * MOST_JAW_DROP : 0;

        using var frame = new SKBitmap(new SKImageInfo(WIDTH, HEIGHT, SKColorType.Rgba8888));
        using var canvas = new SKCanvas(frame);
        canvas.Translate(sway * 20, 0);
        // Shift and lean act on the canvas, so the portrait and the face drawn over it stay
        // together.
        canvas.RotateRadians(sway * 0.1f, WIDTH / 2f, HEIGHT);
        canvas.DrawImage(_portrait, 0, 0, SMOOTH);
        DrawFace(canvas, Move(sway * WIDEST_TURN, nod * WIDEST_TURN, jawDrop), jawDrop);
        return frame.GetPixelSpan().ToArray();
    }

    private Vector3[] Move(float yaw, float pitch, float jawDrop)
    {
        // Z grows away from the viewer, so the head turns around a point behind the middle of its
        // face.
        var neck = _face.Aggregate(Vector3.Zero, (sum, point) => sum + point) / _face.Length + new Vector3(0, 0, 60);
        var turn = Matrix4x4.CreateRotationY(yaw) * Matrix4x4.CreateRotationX(pitch);
        // The jaw drops before the turn, and so along the head's own axis.
        return [.. _face.Select((point, i) => Vector3.Transform(point + new Vector3(0, FollowsJaw(i) * jawDrop, 0) - neck, turn) + neck)];
    }

    /// <summary>How far a point goes down with the jaw.</summary>
    private float FollowsJaw(int vertex)
    {
        var halfMouth = (_face[LEFT_CORNER].X - _face[RIGHT_CORNER].X) / 2;
        // 0 in the middle of the mouth, about 1 at its corners.
        var aside = MathF.Abs(_face[vertex].X - _face[LOWER_LIP].X) / halfMouth;
        // An arch: 1 in the middle, 0.87 halfway, and at least 0.32 at the corners.
        if (LOWER_LIP_POINTS.Contains(vertex)) return MathF.Sqrt(MathF.Max(0.1f, 1 - aside * aside));
        // Y grows downwards. Below the lip the chin follows fully up to 2 half mouths aside, then
        // less, and not at all from about 4.2. Whatever lies higher stays.
        return _face[vertex].Y > _face[LOWER_LIP].Y ? Math.Clamp(1.9f - 0.45f * aside, 0, 1) : 0;
    }

    private void DrawFace(SKCanvas canvas, Vector3[] moved, float jawDrop)
    {
        // Nothing here tests depth, so the farthest triangles are drawn first and nearer ones
        // cover them.
        var corners = _triangles.Chunk(3).OrderByDescending(triangle => triangle.Sum(vertex => moved[vertex].Z))
            .SelectMany(triangle => triangle);
        using var shader = _portrait.ToShader();
        using var skin = new SKPaint { Shader = shader };
        // The moved points say where a triangle goes, the unmoved ones which part of the portrait
        // fills it.
        using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, [.. moved.Select(ToPoint)], [.. _face.Select(ToPoint)], null,
            [.. corners.Select(vertex => (ushort)vertex)]);
        canvas.DrawVertices(mesh, SKBlendMode.Modulate, skin);
        if (jawDrop < 1) return;

        using var mouth = new SKPathBuilder();
        // The dark begins 6 pixels below the upper lip and leaves a strip of the stretched
        // portrait above it.
        var belowTeeth = INNER_UPPER_LIP.Select(vertex => ToPoint(moved[vertex]) + new SKPoint(0, TEETH));
        mouth.MoveTo(ToPoint(moved[INNER_LOWER_LIP[^1]]));
        foreach (var point in belowTeeth.Concat(INNER_LOWER_LIP.Select(vertex => ToPoint(moved[vertex])))) mouth.LineTo(point);
        using var dark = new SKPaint { Color = new SKColor(50, 15, 15), IsAntialias = true };
        using var path = mouth.Detach();
        canvas.DrawPath(path, dark);
    }

    private static SKPoint ToPoint(Vector3 point) => new(point.X, point.Y);
}
