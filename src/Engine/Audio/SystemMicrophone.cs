/*
 * Lists the recording devices that SDL finds and passes what one of them hears to a callback as
 * float samples. Start opens an SDL stream and gives it a handle to this object; SDL then calls
 * OnHeard, which finds the object through that handle and lets HandOver copy the waiting samples.
 * Stop takes both down again, also when Start fails halfway.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A microphone of this computer.</summary>
internal sealed unsafe class SystemMicrophone(SDL_AudioDeviceID device, string name, string uniqueId) : Microphone(name, uniqueId)
{
    /// <summary>
    /// Counts values, not frames: 65536 are 32768 stereo frames. What exceeds it stays in the
    /// stream for a later call.
    /// </summary>
    private const int MOST_SAMPLES = 1 << 16;
    private const string USUAL = "default";

    private Action<SampleBuffer>? _onSamples;
    private SDL_AudioStream* _stream;
    private SDL_AudioSpec _format;
    private GCHandle _self;
    private int _generation;

    public override bool IsRunning => _stream is not null;

    /// <summary>The first ones are whichever the system uses at the moment when they are started.</summary>
    public static List<Microphone> FindAll()
    {
        List<Microphone> found = [];
        if (!SoundSystem.Start()) return found;

        using var devices = SDL_GetAudioRecordingDevices();
        if (devices is not { Count: > 0 }) return found;

        if (PulseMicrophone.IsAvailable) found.Add(new PulseMicrophone(USUAL, USUAL) { IsDefaultForAudio = true });
        found.Add(new SystemMicrophone(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, USUAL, MakeId(USUAL, found)) { IsDefaultForAudio = true });
        for (var i = 0; i < devices.Count; i++)
        {
            var name = SDL_GetAudioDeviceName(devices[i]) ?? "Microphone";
            found.Add(new SystemMicrophone(devices[i], name, MakeId(name, found)));
        }
        return found;
    }

    public override bool Start(Action<SampleBuffer> onSamples)
    {
        if (IsRunning) return true;

        SDL_AudioSpec format;
        if (!SDL_GetAudioDeviceFormat(device, &format, null)) return false;

        // Only the sample type is replaced. Channels and frequency stay those of the device, and
        // HandOver passes them on from _format.
        format.format = SDL_AudioFormat.SDL_AUDIO_F32LE;
        _format = format;
        _onSamples = onSamples;
        _generation = SoundSystem.Generation;
        // Native code holds no reference that the garbage collector sees, so the handle keeps this
        // object alive while SDL may call back.
        _self = GCHandle.Alloc(this);
        _stream = SDL_OpenAudioDeviceStream(device, &format, &OnHeard, GCHandle.ToIntPtr(_self));
        // SDL opens the stream paused, so nothing arrives before it is resumed.
        if (_stream is not null && SDL_ResumeAudioStreamDevice(_stream)) return true;

        Stop();
        return false;
    }

    public override void Stop()
    {
        // A changed generation means that SoundSystem.Stop has already ended SDL's audio and the
        // stream with it; the pointer must not be used again.
        if (_stream is not null && _generation == SoundSystem.Generation) SDL_DestroyAudioStream(_stream);
        _stream = null;
        // Comes after the stream is destroyed, since OnHeard looks this handle up.
        if (_self.IsAllocated) _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnHeard(IntPtr self, SDL_AudioStream* stream, int additional, int total) =>
        ((SystemMicrophone)GCHandle.FromIntPtr(self).Target!).HandOver(stream);

    private void HandOver(SDL_AudioStream* stream)
    {
        var values = new float[Math.Min(SDL_GetAudioStreamAvailable(stream) / sizeof(float), MOST_SAMPLES)];
        if (values.Length == 0) return;

        fixed (float* first = values) SDL_GetAudioStreamData(stream, (IntPtr)first, values.Length * sizeof(float));
        _onSamples!(new(values, _format.channels, _format.freq));
    }
}
