using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The default microphone of a PulseAudio or PipeWire server, also after it has changed. From the first SDL loses up to two thirds of the
/// sound, since of pieces that come together it reads only one; from the second a few hundredths, with a crackle for each.
/// </summary>
internal sealed unsafe partial class PulseMicrophone(string name, string uniqueId) : Microphone(name, uniqueId)
{
    private const string LIBRARY = "libpulse-simple.so.0";
    private const int RECORD = 2;
    private const int FLOAT_SAMPLES = 5;
    private const int PIECES_PER_SECOND = 50;
    private const uint AS_USUAL = uint.MaxValue;

    private static readonly TimeSpan LONGEST_STANDSTILL = TimeSpan.FromSeconds(0.1);

    private CancellationTokenSource? _stopping;

    public override bool IsRunning => _stopping is not null;

    public static bool IsAvailable => SDL_GetCurrentAudioDriver() is "pulseaudio" or "pipewire" && NativeLibrary.TryLoad(LIBRARY, out _);

    public override bool Start(Action<SampleBuffer> onSamples)
    {
        if (IsRunning) return true;

        // Without any the server would let us hear its speakers, also when the last one is pulled out in the middle.
        SDL_AudioSpec device;
        if (SoundSystem.HasNoMicrophone() || !SDL_GetAudioDeviceFormat(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &device, null))
            return false;

        // The server mixes more of them down. Some numbers, such as 18, it would refuse.
        device.channels = Math.Min(device.channels, 2);
        var piece = new SampleBuffer(new float[device.freq / PIECES_PER_SECOND * device.channels], device.channels, device.freq);
        var format = new Format { Samples = FLOAT_SAMPLES, Frequency = (uint)device.freq, Channels = (byte)device.channels };
        var pace = new Pace
        {
            Longest = AS_USUAL, Target = AS_USUAL, Ahead = AS_USUAL, Least = AS_USUAL, Piece = (uint)(piece.Values.Length * sizeof(float)),
        };
        var program = SDL_GetAppMetadataProperty(SDL_PROP_APP_METADATA_NAME_STRING) ?? "";
        _stopping = new CancellationTokenSource();
        var token = _stopping.Token;
        var opening = new TaskCompletionSource<bool>();
        new Thread(Run) { IsBackground = true, Name = "Microphone" }.Start();

        // Wireless ones may open for a second. The take would stand still meanwhile, and its voice come too late.
        if (!opening.Task.Wait(LONGEST_STANDSTILL) || opening.Task.Result) return true;

        Stop();
        return false;

        void Run()
        {
            var connection = Connect(null, program, RECORD, null, "Voice", in format, 0, in pace, 0);
            opening.SetResult(connection != 0);
            if (connection != 0) Listen(connection, piece, onSamples, token);
        }
    }

    public override void Stop()
    {
        _stopping?.Cancel();
        _stopping = null;
    }

    private static void Listen(nint connection, SampleBuffer format, Action<SampleBuffer> onSamples, CancellationToken stopping)
    {
        var usual = SoundSystem.UsualMicrophone;
        var missed = 0;
        while (true)
        {
            var values = new float[format.Values.Length];
            var isHeard = Read(connection, values, (nuint)(values.Length * sizeof(float)), 0) >= 0;
            if (!isHeard || stopping.IsCancellationRequested) break;

            // The headset was pulled out, say, and what takes its place is mute.
            var isMute = !values.AsSpan().ContainsAnyExcept(0f) && SoundSystem.UsualMicrophone != usual;
            if (isMute || SoundSystem.HasNoMicrophone())
            {
                missed += values.Length;
                continue;
            }

            if (missed > 0) onSamples(format with { Values = new float[missed], IsGap = true });
            missed = 0;
            onSamples(format with { Values = values });
        }

        Disconnect(connection);
    }

    [LibraryImport(LIBRARY, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Connect(
        string? server, string program, int direction, string? device, string purpose,
        in Format format, nint channels, in Pace pace, nint error);

    [LibraryImport(LIBRARY, EntryPoint = "pa_simple_read")]
    private static partial int Read(nint connection, float[] values, nuint bytes, nint error);

    [LibraryImport(LIBRARY, EntryPoint = "pa_simple_free")]
    private static partial void Disconnect(nint connection);

    private struct Format
    {
        public int Samples;
        public uint Frequency;
        public byte Channels;
    }

    /// <summary>In bytes.</summary>
    private struct Pace
    {
        public uint Longest;
        public uint Target;
        public uint Ahead;
        public uint Least;
        public uint Piece;
    }
}
