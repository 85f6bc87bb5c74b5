/*
 * Turns the choices for one capture and the app's quality settings into the resolution, bit rate
 * and sample count that the recorder applies.
 */
using Common;
using Engine.Rendering;
using static Common.Constants.VideoRenderingResolution;

namespace Modules.VideoRecording;

/// <summary>How one capture is filmed.</summary>
internal sealed class VideoRecorderSettings(bool isLandscapeMode, bool isUltraHD, bool saveToGallery)
{
    private const int ULTRA_HD_BITRATE = 30_000_000;

    /// <summary>
    /// Ultra HD counts in landscape alone, where it outranks the optimized scale; a portrait
    /// capture ignores it and gets 720 or 1080.
    /// </summary>
    public Vector2Int Resolution { get; } = (isLandscapeMode, AppSettings.UseOptimizedCapturingScale) switch
    {
        (true, _) when isUltraHD => LANDSCAPE_2160,
        (true, true) => LANDSCAPE_720,
        (true, false) => LANDSCAPE_1080,
        (false, true) => PORTRAIT_720,
        (false, false) => PORTRAIT_1080,
    };

    /// <summary>Bits a second; 0 leaves it to the encoder.</summary>
    public int Bitrate { get; } = isLandscapeMode && isUltraHD ? ULTRA_HD_BITRATE : 0;

    /// <summary>
    /// A quality setting of 0 samples becomes 1.
    /// </summary>
    public int MssaSamples { get; } = AppSettings.UseOptimizedCaptureQuality ? Math.Max(Camera.Quality.Samples, 1) : 1;

    public bool SaveToGallery { get; } = saveToGallery;
}
