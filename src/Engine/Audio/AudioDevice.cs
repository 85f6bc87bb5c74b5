using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The computer's default sound output, which fetches the mix whenever it runs low. Once it is open, the system leads the sound to
/// whichever device takes its place.
/// </summary>
internal sealed unsafe class AudioDevice : IDisposable
{
    private static readonly TimeSpan LONGEST_PAUSE = TimeSpan.FromSeconds(2);

    private readonly AudioEngine _engine;
    private readonly GCHandle _self;

    private SDL_AudioStream* _stream;
    private float[] _buffer = new float[4096];
    private int _deviceFrames;
    private (string? Name, int Count) _opened;
    private long _fetchedAt;
    private int _fetchedFrames;

    public AudioDevice(AudioEngine engine)
    {
        _engine = engine;
        _self = GCHandle.Alloc(this);
        if (OperatingSystem.IsLinux()) SilenceAlsa();
    }

    public bool IsOpen => _stream is not null;

    /// <summary>The sound server has restarted, say: SDL goes on with devices that are no more, and doesn't find the new ones.</summary>
    public bool IsLost
    {
        get
        {
            var usual = CountUsual(out var hasDevices);
            var isListed = usual.Count > 0 && (usual.Name != _opened.Name || usual.Count >= _opened.Count);
            return isListed ? IsOfPipeWire && HasStalled : IsOpen || hasDevices;
        }
    }

    /// <summary>How many frames were mixed but are still on their way to the ear.</summary>
    public double Lag
    {
        get
        {
            var passed = Stopwatch.GetElapsedTime(Volatile.Read(ref _fetchedAt)).TotalSeconds * AudioEngine.FREQUENCY;
            return Math.Max(0, Volatile.Read(ref _fetchedFrames) + _deviceFrames - passed);
        }
    }

    /// <summary>
    /// Only its devices stay listed when the server has restarted. Others stand still while another program has the sound card for itself,
    /// and closing them would wait for its end.
    /// </summary>
    private static bool IsOfPipeWire => SDL_GetCurrentAudioDriver() == "pipewire";

    /// <summary>A device may take seconds until it begins, as wireless ones do.</summary>
    private bool HasStalled => Volatile.Read(ref _fetchedAt) is > 0 and var last && Stopwatch.GetElapsedTime(last) > LONGEST_PAUSE;

    /// <summary>Changes nothing where the machine has no sound device at the moment.</summary>
    public void TryOpen()
    {
        if (IsOpen || !SoundSystem.Start()) return;

        var format = new SDL_AudioSpec
        {
            format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = AudioEngine.CHANNELS, freq = AudioEngine.FREQUENCY,
        };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &OnSamplesNeeded, GCHandle.ToIntPtr(_self));
        if (!IsOpen) return;

        _opened = CountUsual(out _);
        SDL_AudioSpec actual;
        int frames;
        if (SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(_stream), &actual, &frames)) _deviceFrames = frames;
        Resume();
    }

    public void Pause() => SDL_PauseAudioStreamDevice(_stream);

    public void Resume()
    {
        Volatile.Write(ref _fetchedAt, 0);
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Dispose()
    {
        if (_stream is not null) SDL_DestroyAudioStream(_stream);
        _self.Free();
    }

    /// <summary>How many devices are called like the system's usual one: two of a kind share their name.</summary>
    private static (string? Name, int Count) CountUsual(out bool hasDevices)
    {
        var name = SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK);
        using var devices = SDL_GetAudioPlaybackDevices();
        hasDevices = devices is { Count: > 0 };
        var count = 0;
        for (var i = 0; i < devices?.Count; i++) count += SDL_GetAudioDeviceName(devices[i]) == name ? 1 : 0;
        return (name, count);
    }

    /// <summary>The system's sound library fills the terminal with complaints where there is no sound card.</summary>
    private static void SilenceAlsa()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library)
            || !NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
        {
            return;
        }

        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&IgnoreComplaint);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void IgnoreComplaint(byte* file, int line, byte* function, int error, byte* format)
    {
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnSamplesNeeded(IntPtr self, SDL_AudioStream* stream, int bytes, int total)
    {
        if (bytes > 0) ((AudioDevice)GCHandle.FromIntPtr(self).Target!).Fetch(stream, bytes);
    }

    private void Fetch(SDL_AudioStream* stream, int bytes)
    {
        var frames = bytes / sizeof(float) / AudioEngine.CHANNELS + 1;
        var values = frames * AudioEngine.CHANNELS;
        if (_buffer.Length < values) _buffer = new float[values];

        _engine.Render(_buffer.AsSpan(0, values));
        Volatile.Write(ref _fetchedFrames, frames);
        Volatile.Write(ref _fetchedAt, Stopwatch.GetTimestamp());
        fixed (float* samples = _buffer) SDL_PutAudioStreamData(stream, (IntPtr)samples, values * sizeof(float));
    }
}
