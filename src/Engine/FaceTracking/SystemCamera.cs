using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A camera of this computer.</summary>
internal sealed unsafe class SystemCamera(SDL_CameraID device, string name, string uniqueId) : CameraDevice(name, uniqueId)
{
    private static readonly TimeSpan LONGEST_SILENCE = TimeSpan.FromSeconds(3);

    private static readonly HashSet<SDL_CameraID> GONE = [];

    private static bool s_isStarted;

    private SDL_Camera* _camera;
    private long? _lastPicture;

    /// <summary>SDL goes on to list it until it is closed, and to deliver pictures, which are black.</summary>
    public override bool IsGone => GONE.Contains(device);

    public static List<CameraDevice> FindAll()
    {
        List<CameraDevice> found = [];
        // Only once: SDL counts the starts in a byte, and closes all cameras when it begins anew at 0.
        s_isStarted = s_isStarted || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA) && SDL_AddEventWatch(&OnEvent, 0);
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
        return _camera is not null;
    }

    public override CameraReading Read(CameraPicture picture)
    {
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

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(IntPtr _, SDL_Event* next)
    {
        if (next->Type == SDL_EventType.SDL_EVENT_CAMERA_DEVICE_REMOVED) GONE.Add(next->cdevice.which);
        return true;
    }
}
