/*
 * Turns audio clips into WAV files and cuts the silence off their ends. Both public methods first
 * read the whole clip into one array in which the channels are interleaved, so an index there
 * counts single samples, while the length of a clip counts frames of one sample per channel. Save
 * builds the file in memory, header first, and writes it out in one go.
 */
using Engine.Files;

namespace Modules.FaceAndVoice.Voice.Recording;

/// <summary>Writes clips as WAV files with 16-bit samples.</summary>
public static class AudioSaver
{
    private const int HEADER_SIZE = 44;
    private const string EXTENSION = ".wav";
    private const int FORMAT_BLOCK_SIZE = 16;
    private const short INTEGER_PCM = 1;

    public static void Save(string filename, AudioClip clip)
    {
        if (!filename.EndsWith(EXTENSION, StringComparison.OrdinalIgnoreCase)) filename += EXTENSION;

        var samples = ReadSamples(clip);
        using var file = new MemoryStream(HEADER_SIZE + samples.Length * sizeof(short));
        using var writer = new BinaryWriter(file);
        WriteHeader(writer, clip, samples.Length * sizeof(short));
        // Full scale is 32767 both ways: 1.5 is clamped to 1 and gives 32767, -1 gives -32767, and
        // 0.5 is cut to 16383. NaN and infinity become silence.
        foreach (var sample in samples)
            writer.Write(float.IsFinite(sample) ? (short)(Math.Clamp(sample, -1, 1) * short.MaxValue) : (short)0);
        SafeFile.WriteAllBytes(filename, file.ToArray());
    }

    /// <summary>A new clip from the first to the last sample louder than the minimum; one silent sample when there is none.</summary>
    public static AudioClip TrimSilence(AudioClip clip, float min)
    {
        var samples = ReadSamples(clip);
        var first = Array.FindIndex(samples, sample => MathF.Abs(sample) > min);
        if (first < 0) return new AudioClip("TempClip", 1, clip.Channels, clip.Frequency);

        // Whole frames are kept, or the channels would swap. In stereo, a first loud sample at
        // index 5 gives frame 2; a last one at index 9 gives end 5, so samples 4 to 9 are copied
        // as 3 frames.
        var start = first / clip.Channels;
        var end = Array.FindLastIndex(samples, sample => MathF.Abs(sample) > min) / clip.Channels + 1;
        var trimmed = new AudioClip("TempClip", end - start, clip.Channels, clip.Frequency);
        trimmed.SetData(samples.AsSpan((start * clip.Channels)..(end * clip.Channels)));
        return trimmed;
    }

    private static float[] ReadSamples(AudioClip clip)
    {
        var samples = new float[clip.Samples * clip.Channels];
        clip.GetData(samples);
        return samples;
    }

    private static void WriteHeader(BinaryWriter writer, AudioClip clip, int dataSize)
    {
        // Bytes in one frame: 4 for stereo.
        var blockSize = (short)(clip.Channels * sizeof(short));
        writer.Write("RIFF"u8);
        // The RIFF size leaves out its own 8 bytes of tag and length, so it is 36 more than the
        // data. The fields below must keep their order and widths, which add up to HEADER_SIZE.
        writer.Write(HEADER_SIZE - 8 + dataSize);
        writer.Write("WAVEfmt "u8);
        writer.Write(FORMAT_BLOCK_SIZE);
        writer.Write(INTEGER_PCM);
        writer.Write((short)clip.Channels);
        writer.Write(clip.Frequency);
        writer.Write(clip.Frequency * blockSize);
        writer.Write(blockSize);
        writer.Write((short)(sizeof(short) * 8));
        writer.Write("data"u8);
        writer.Write(dataSize);
    }
}
