/*
 * Plays a Lottie animation by rendering one frame at a time on a Skia surface and copying the
 * pixels into a texture. After Play, each call of Update moves the frame on and passes it to
 * DrawOneFrame, which can also be called directly. Nothing is drawn into the texture before the
 * first such call.
 */
using SkiaSharp;
using SkiaSharp.Skottie;

namespace Engine.UI;

/// <summary>A vector animation in the Lottie format, drawn frame by frame into a texture.</summary>
public sealed class LottieAnimation : IDisposable
{
    private readonly Animation _animation;
    private readonly SKSurface _surface;
    private readonly byte[] _pixels;
    /// <summary>
    /// Keeps the fraction, so that steps shorter than a frame add up over several updates.
    /// </summary>
    private double _frame;

    private LottieAnimation(Animation animation, int width, int height)
    {
        _animation = animation;
        _surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        _pixels = new byte[width * height * 4];
        Texture = new Texture(width, height);
        // At least 1, so that the last frame, one less, is never below 0; 2.5 seconds at 30 frames
        // a second give 75.
        TotalFramesCount = Math.Max((long)Math.Round(animation.Duration.TotalSeconds * animation.Fps), 1);
    }

    public Texture Texture { get; }

    public long TotalFramesCount { get; }

    public int CurrentFrame => (int)_frame;

    public bool IsPlaying { get; private set; }

    /// <summary>Null when the text is no such animation.</summary>
    public static LottieAnimation? LoadFromJson(string json, int width, int height)
    {
        if (Animation.TryParse(json, out var animation)) return new LottieAnimation(animation, width, height);

        Log.Error("A Lottie animation could not be read.");
        return null;
    }

    public void Play() => IsPlaying = true;

    public void Stop() => IsPlaying = false;

    /// <summary>Goes on by the time of a frame. A run always shows its last frame before it begins anew, at any speed.</summary>
    public void Update(float speed = 1f)
    {
        if (!IsPlaying) return;

        var last = TotalFramesCount - 1;
        var next = _frame + Time.DeltaTime * _animation.Fps * speed;
        // With 75 frames, a step from 73.5 to 75.5 is held at 74, and the next update draws 0.
        DrawOneFrame(CurrentFrame == last ? 0 : Math.Min(next, last));
    }

    public void DrawOneFrame(double frame)
    {
        _frame = frame;
        var canvas = _surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        canvas.Save();
        // Together with the scale this turns the picture over, so the first row of the pixel array
        // holds its bottom row.
        canvas.Translate(0, Texture.Height);
        canvas.Scale(1, -1);
        _animation.SeekFrame(frame);
        _animation.Render(canvas, SKRect.Create(Texture.Width, Texture.Height));
        canvas.Restore();
        unsafe
        {
            fixed (byte* pixels = _pixels)
                _surface.ReadPixels(new SKImageInfo(Texture.Width, Texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul),
                    (nint)pixels, Texture.Width * 4, 0, 0);
        }

        Texture.SetPixels(_pixels);
    }

    public void Dispose()
    {
        _surface.Dispose();
        _animation.Dispose();
        Texture.Destroy();
    }
}
