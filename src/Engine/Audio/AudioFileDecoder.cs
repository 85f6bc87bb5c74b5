/*
 * Turns a file's bytes into interleaved floats with a channel count and a rate, choosing the
 * decoder by the first four bytes; whatever starts with neither RIFF nor OggS is tried as MP3.
 * Decode returns only when all is read, while StreamVorbis hands back an array that a worker is
 * still filling. Both let Check refuse unusable rates and channel counts. Callers see decoding
 * failures as InvalidDataException, so the private methods may simply let an index or slice fail
 * on damaged input.
 */
using System.Buffers.Binary;
using NLayer;
using NVorbis;

namespace Engine;

/// <summary>Turns the bytes of a WAV, Ogg Vorbis or MP3 file into samples.</summary>
public static class AudioFileDecoder
{
    private const int READ_VALUES = 1 << 16;
    private const int MAX_CHANNELS = 8;
    private const int MAX_FREQUENCY = 384_000;

    /// <exception cref="InvalidDataException">The bytes are no sound that can be played.</exception>
    public static SampleBuffer Decode(byte[] file)
    {
        try
        {
            var samples = file switch
            {
                [(byte)'R', (byte)'I', (byte)'F', (byte)'F', ..] => DecodeWav(file),
                [(byte)'O', (byte)'g', (byte)'g', (byte)'S', ..] => DecodeVorbis(file),
                _ => DecodeMpeg(file),
            };
            // This exception and Check's pass the filter below, so they keep their own messages.
            return samples.Values.Length > 0 ? Check(samples) : throw new InvalidDataException("The sound file is empty.");
        }
        // The decoding libraries answer damaged files with whatever exception they run into.
        catch (Exception e) when (e is not (InvalidDataException or OutOfMemoryException))
        {
            throw new InvalidDataException("The sound file is damaged.", e);
        }
    }

    /// <summary>Answers after the first moment of an Ogg Vorbis file; a worker fills in the rest, far faster than it is played.</summary>
    /// <exception cref="InvalidDataException">The bytes are no such file.</exception>
    public static SampleBuffer StreamVorbis(byte[] file)
    {
        try
        {
            var reader = new VorbisReader(new MemoryStream(file, writable: false), closeOnDispose: true);
            // The array has its full length from the start, because the worker later writes into
            // it in place. A length beyond an int overflows here and ends as InvalidDataException.
            var (values, channels) = (new float[checked((int)reader.TotalSamples * reader.Channels)], reader.Channels);
            var samples = Check(new SampleBuffer(values, channels, reader.SampleRate));
            // A quarter of a second, divided before multiplying so that frames stay whole: 44100
            // Hz in stereo gives 11025 * 2 = 22050 values.
            var count = reader.ReadSamples(values, 0, Math.Min(values.Length, reader.SampleRate / 4 * channels));

            // Damage further on leaves silence.
            Task.Factory.StartNew(() =>
            {
                // From here on the worker alone uses the reader and the count. If it fails, the
                // continuation reads the exception, so that it counts as observed.
                using (reader)
                {
                    while (count < values.Length && reader.ReadSamples(values, count, values.Length - count) is > 0 and var read)
                        count += read;
                }
            }, TaskCreationOptions.LongRunning).ContinueWith(decoding => decoding.Exception, TaskScheduler.Default);
            return samples;
        }
        catch (Exception e) when (e is not InvalidDataException)
        {
            throw new InvalidDataException("The sound file is damaged.", e);
        }
    }

    /// <summary>The mixer goes through a clip in steps of its rate, and would never come to the end of one without.</summary>
    private static SampleBuffer Check(SampleBuffer samples) =>
        samples is { Channels: >= 1 and <= MAX_CHANNELS, Frequency: >= 1 and <= MAX_FREQUENCY }
            ? samples
            : throw new InvalidDataException("The sound file has a false rate or number of channels.");

    private static SampleBuffer DecodeVorbis(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file, writable: false), closeOnDispose: true);
        return new(ReadAll(reader.ReadSamples, reader.Channels), reader.Channels, reader.SampleRate);
    }

    private static SampleBuffer DecodeMpeg(byte[] file)
    {
        using var reader = new MpegFile(new MemoryStream(file, writable: false));
        var values = ReadAll(reader.ReadSamples, reader.Channels);
        // The delay counts frames, the array values: 1105 frames in stereo are 2210 values. A
        // shorter sound becomes empty, which Decode refuses.
        var silence = Math.Min(FindMpegDelay(file) * reader.Channels, values.Length);
        return new(silence > 0 ? values[silence..] : values, reader.Channels, reader.SampleRate);
    }

    /// <summary>How many frames of silence MP3 has put before the sound, if the encoder has noted that in front.</summary>
    private static int FindMpegDelay(ReadOnlySpan<byte> file)
    {
        const int TAG_HEAD = 10, LONGEST_HEAD = 64, ENCODER = 120, DELAY = ENCODER + 21, DELAY_OF_DECODERS = 529;

        if (file.Length > TAG_HEAD && file.StartsWith("ID3"u8))
        {
            // The tag's length has seven bits in each byte: 0, 0, 2, 1 means 2 * 128 + 1 = 257,
            // and 267 with the head. A length past the end leaves nothing to search, so the delay
            // is 0.
            var length = TAG_HEAD + (file[6] << 21 | file[7] << 14 | file[8] << 7 | file[9]);
            file = file[Math.Clamp(length, 0, file.Length)..];
        }

        var head = file[..Math.Min(file.Length, LONGEST_HEAD)];
        // IndexOf gives -1 for the mark that is missing, so the greater one is the mark that was
        // found.
        var start = Math.Max(head.IndexOf("Info"u8), head.IndexOf("Xing"u8));
        if (start < 0 || file.Length < start + DELAY + 2) return 0;

        var note = file[start..];
        var isNoted = note[ENCODER..].StartsWith("LAME"u8) || note[ENCODER..].StartsWith("Lav"u8);
        // The delay is twelve bits long, a byte and the upper half of the next: 0x24, 0x05 gives
        // 576, and 1105 with the decoder's share.
        return isNoted ? (note[DELAY] << 4 | note[DELAY + 1] >> 4) + DELAY_OF_DECODERS : 0;
    }

    private static float[] ReadAll(Func<float[], int, int, int> read, int channels)
    {
        var values = new float[READ_VALUES];
        var count = 0;
        while (true)
        {
            // Keeps at least 32768 values free for each read.
            if (values.Length - count < READ_VALUES / 2) Array.Resize(ref values, values.Length * 2);

            // Asks for whole frames only: with 6 channels, 65536 free values become 65532.
            var wanted = (values.Length - count) / channels * channels;
            var got = read(values, count, wanted);
            if (got <= 0) break;

            count += got;
        }
        Array.Resize(ref values, count / channels * channels);
        return values;
    }

    private static SampleBuffer DecodeWav(ReadOnlySpan<byte> file)
    {
        const int FORMAT_INTEGER = 1, FORMAT_FLOAT = 3, FORMAT_EXTENSIBLE = 0xFFFE;

        int format = 0, channels = 0, frequency = 0, bits = 0;
        for (var at = 12; at + 8 <= file.Length;)
        {
            var name = file.Slice(at, 4);
            // Unsigned, so that an open length of 0xFFFFFFFF stays large and is cut to the rest of
            // the file instead of turning negative.
            var declared = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            // Recorders that were cut short leave the length of the last chunk open.
            var chunk = file.Slice(at + 8, (int)Math.Min(declared, file.Length - at - 8));

            if (name.SequenceEqual("fmt "u8))
            {
                format = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]);
                frequency = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]);
                // The extensible format keeps the real one further back, at the start of its
                // subformat.
                if (format == FORMAT_EXTENSIBLE) format = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
            }
            else if (name.SequenceEqual("data"u8))
            {
                // Without a format before it, the data can't be interpreted.
                if (channels == 0) break;

                return new(ReadWavValues(chunk, format == FORMAT_FLOAT, bits, channels), channels, frequency);
            }
            else if (format is not (0 or FORMAT_INTEGER or FORMAT_FLOAT)) break;

            // Chunks start at even offsets: one of 5 bytes takes 8 + 5 + 1 = 14.
            at += 8 + chunk.Length + (chunk.Length & 1);
        }
        throw new InvalidDataException("The WAV file holds no sound that can be read.");
    }

    private static float[] ReadWavValues(ReadOnlySpan<byte> data, bool isFloat, int bits, int channels)
    {
        var size = bits / 8;
        if (size is < 1 or > 4 || (isFloat && size != 4)) throw new InvalidDataException("Unknown WAV sample size.");

        // Drops an unfinished frame: 10 bytes of 16-bit stereo hold 5 values, of which 4 are kept.
        var values = new float[data.Length / size / channels * channels];
        for (var i = 0; i < values.Length; i++)
        {
            var sample = data.Slice(i * size, size);
            // Single bytes are unsigned with silence at 128; wider integers are signed. Three
            // bytes go to the top of an int, so that their sign bit lands in its place: 0, 0, 0x80
            // gives -1. Floats are taken as they are, even beyond 1.
            values[i] = (size, isFloat) switch
            {
                (1, _) => (sample[0] - 128) / 128f,
                (2, _) => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
                (3, _) => ((sample[0] << 8) | (sample[1] << 16) | (sample[2] << 24)) / 2147483648f,
                (_, false) => BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
                _ => BinaryPrimitives.ReadSingleLittleEndian(sample),
            };
        }
        return values;
    }
}
