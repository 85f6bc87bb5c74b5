using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A camera of this computer.</summary>
internal sealed unsafe class SystemCamera(SDL_CameraID device, string name, string uniqueId) : CameraDevice(name, uniqueId)
{
    private static readonly TimeSpan BETWEEN_LOOKS = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LONGEST_SILENCE = TimeSpan.FromSeconds(3);

    private static bool s_isStarted;

    private SDL_Camera* _camera;
    private long _lastLook;
    private long? _lastPicture;

    public static List<CameraDevice> FindAll()
    {
        List<CameraDevice> found = [];
        // Only once: SDL counts the starts in a byte, and closes all cameras when it begins anew at 0.
        s_isStarted = s_isStarted || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA);
        if (!s_isStarted) return found;

        using var devices = SDL_GetCameras();
        for (var i = 0; i < devices?.Count; i++)
        {
            var name = SDL_GetCameraName(devices[i]) ?? "Camera";
            found.Add(new SystemCamera(devices[i], name, MakeId(name, found)));
        }

        return found;
    }

    public override bool Start()
    {
        // The size and rate that every webcam knows; SDL converts what the device delivers.
        var wanted = new SDL_CameraSpec
        {
            format = SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, colorspace = SDL_Colorspace.SDL_COLORSPACE_SRGB,
            width = 640, height = 480, framerate_numerator = 30, framerate_denominator = 1,
        };
        _camera = SDL_OpenCamera(device, &wanted);
        _lastLook = Stopwatch.GetTimestamp();
        return _camera is not null;
    }

    public override CameraReading Read(CameraPicture picture)
    {
        // A camera that was pulled out goes on to deliver black pictures.
        if (Stopwatch.GetElapsedTime(_lastLook) > BETWEEN_LOOKS && !IsPluggedIn()) return CameraReading.Lost;

        var frame = SDL_AcquireCameraFrame(_camera, null);
        if (frame is null) return HasFallenSilent() ? CameraReading.Lost : CameraReading.Waiting;

        _lastPicture = Stopwatch.GetTimestamp();
        picture.Resize(frame->w, frame->h);
        fixed (byte* pixels = picture.Pixels)
        {
            SDL_ConvertPixels(frame->w, frame->h, frame->format, frame->pixels, frame->pitch,
                SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (IntPtr)pixels, frame->w * 4);
        }

        SDL_ReleaseCameraFrame(_camera, frame);
        return CameraReading.Picture;
    }

    public override void Stop()
    {
        if (_camera is not null) SDL_CloseCamera(_camera);
        _camera = null;
        _lastPicture = null;
    }

    /// <summary>
    /// Some hang after the computer has slept, and the last face would stay. The first picture may wait for a permission.
    /// </summary>
    private bool HasFallenSilent() => _lastPicture is { } last && Stopwatch.GetElapsedTime(last) > LONGEST_SILENCE;

    private bool IsPluggedIn()
    {
        _lastLook = Stopwatch.GetTimestamp();
        using var devices = SDL_GetCameras();
        for (var i = 0; i < devices?.Count; i++)
        {
            if (devices[i] == device) return true;
        }

        return false;
    }
}
