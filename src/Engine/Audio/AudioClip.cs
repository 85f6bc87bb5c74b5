using Engine.Files;

namespace Engine;

/// <summary>A sound in memory, played by any number of sources at once.</summary>
public sealed class AudioClip : EngineObject, IFileAsset<AudioClip>
{
    private readonly Task<SampleBuffer>? _reading;
    private SampleBuffer? _samples;

    /// <param name="samples">Number of values in each channel.</param>
    public AudioClip(string name, int samples, int channels, int frequency)
        : this(new SampleBuffer(new float[samples * channels], channels, frequency)) => Name = name;

    private AudioClip(SampleBuffer samples) => _samples = samples;

    private AudioClip(Task<SampleBuffer> reading) => _reading = reading;

    public static string[] Endings => [".ogg", ".mp3", ".wav"];

    /// <summary>Number of values in each channel.</summary>
    public int Samples => Buffer.Frames;

    public int Channels => Buffer.Channels;

    public int Frequency => Buffer.Frequency;

    /// <summary>Length in seconds.</summary>
    public float Length => (float)Buffer.Seconds;

    internal SampleBuffer Buffer => _samples ??= _reading!.GetAwaiter().GetResult();

    /// <summary>The sound is decoded beside the program's frames; who needs it earlier waits for it.</summary>
    public static AudioClip Read(string fullPath) => new(Task.Run(() => AudioFileDecoder.Decode(File.ReadAllBytes(fullPath))));

    /// <summary>Reads a WAV, Ogg Vorbis or MP3 file. Any thread may call it; a song takes a moment.</summary>
    /// <exception cref="InvalidDataException">The bytes are no sound that can be played.</exception>
    public static AudioClip Decode(byte[] file) => new(AudioFileDecoder.Decode(file));

    /// <summary>An Ogg Vorbis file, to be played from its start at once. Its later values are not there yet.</summary>
    /// <exception cref="InvalidDataException">The bytes are no such file.</exception>
    public static AudioClip Stream(byte[] file) => new(AudioFileDecoder.StreamVorbis(file));

    /// <summary>Copies values out, interleaved by channel, from the given sample on.</summary>
    public void GetData(Span<float> values, int firstSample = 0) =>
        Buffer.Values.AsSpan(firstSample * Channels, values.Length).CopyTo(values);

    public void SetData(ReadOnlySpan<float> values, int firstSample = 0) => values.CopyTo(Buffer.Values.AsSpan(firstSample * Channels));

    protected override void Release() => _samples = (_samples ?? new SampleBuffer([], 1, 1)) with { Values = [] };
}
