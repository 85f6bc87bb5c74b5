/*
 * Checks that sound files of several formats decode to the right length, rate and pitch, and that
 * broken ones fail with InvalidDataException. MediaFiles makes short sine tones with ffmpeg
 * arguments; the tests decode them as they are, or first change their bytes to provoke a certain
 * case. SumUp lets a changed Ogg page pass its checksum, so that the decoder gets as far as the
 * changed value.
 */
using System.Buffers.Binary;
using Engine.Tests.Video;

namespace Engine.Tests.Audio;

public class AudioClipTests
{
    [Theory]
    [InlineData("tone.wav", "-c:a pcm_s16le", 0)]
    [InlineData("tone24.wav", "-c:a pcm_s24le", 0)]
    [InlineData("float.wav", "-c:a pcm_f32le", 0)]
    [InlineData("tone.ogg", "-c:a libvorbis", 0.01)]
    [InlineData("tone.mp3", "-c:a libmp3lame", 0.06)]
    public void Sound_files_keep_length_rate_and_pitch(string name, string codec, double tolerance)
    {
        using var files = new MediaFiles();

        using var test = new TestWorld();
        var clip = AudioClip.Read(files.Make(name, $"-f lavfi -i sine=f=1000:r=44100:d=1 -ac 2 {codec}"));

        Assert.Equal((2, 44_100), (clip.Channels, clip.Frequency));
        Assert.InRange(clip.Length, 1, 1 + tolerance + 0.001);
        // Half a second of interleaved stereo, read from 0.25 s on, away from the edges of the
        // file.
        var values = new float[2 * 22_050];
        clip.GetData(values, 11_025);
        var left = values.Where((_, i) => i % 2 == 0).ToArray();
        // Each step from below zero to zero or above is one wave: 1000 Hz for 0.5 s gives 500,
        // with two to spare either way.
        Assert.InRange(left.Zip(left.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0), 498, 502);
        Assert.InRange(left.Max(), 0.08, 0.1);
    }

    [Theory]
    [InlineData(44_100)]
    [InlineData(8_000)]
    public void An_mp3_begins_with_its_sound(int rate)
    {
        using var files = new MediaFiles();

        using var test = new TestWorld();
        var clip = AudioClip.Read(files.Make("tone.mp3", $"-f lavfi -i sine=f=1000:r={rate}:d=1 -c:a libmp3lame"));

        // These 5 ms hold five waves of the tone (220 samples at 44,100 Hz, 40 at 8,000). Silence
        // that the MP3 encoder puts in front would fill them if it were not skipped.
        var start = new float[rate / 200];
        clip.GetData(start);
        Assert.True(start.Max() > 0.08, $"a sound, not {start.Max()}");
    }

    [Fact]
    public void A_note_of_odd_length_before_the_sound_does_not_hide_it()
    {
        // The RIFF header takes 12 bytes and the format chunk 8 + 16, so another chunk can be put
        // in at 36.
        const int FORMAT_END = 36;
        using var files = new MediaFiles();
        var file = File.ReadAllBytes(files.Make("tone.wav", "-f lavfi -i sine=d=1 -fflags +bitexact"));

        using var test = new TestWorld();
        // The chunk states a length of 3, but RIFF pads odd chunks with a byte. A reader that
        // skips just 3 bytes would look for the next chunk one byte too early.
        var clip = AudioClip.Decode([.. file[..FORMAT_END], .. "note"u8, 3, 0, 0, 0, .. "Ann"u8, 0, .. file[FORMAT_END..]]);

        Assert.Equal(1, clip.Length, 0.001f);
    }

    [Fact]
    public void Damaged_sound_files_are_refused_with_one_kind_of_error()
    {
        using var files = new MediaFiles();
        var whole = File.ReadAllBytes(files.Make("tone.ogg", "-f lavfi -i sine=d=1 -c:a libvorbis"));

        foreach (var damaged in new[] { [], "RIFF????WAVEdata"u8.ToArray(), whole[..60], "no sound at all"u8.ToArray() })
            Assert.Throws<InvalidDataException>(() => AudioClip.Decode(damaged));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-44_100)]
    public void A_song_that_claims_an_impossible_rate_is_refused(int rate)
    {
        // Page header and segment table take 28 bytes. The rate follows 12 bytes into the Vorbis
        // packet, at 40, and that packet of 30 bytes ends the page at 58.
        const int CHECKSUM = 22, RATE = 40, PAGE_BYTES = 58;
        using var files = new MediaFiles();
        var song = File.ReadAllBytes(files.Make("tone.ogg", "-f lavfi -i sine=d=1 -c:a libvorbis"));
        BinaryPrimitives.WriteInt32LittleEndian(song.AsSpan(RATE), rate);
        // An Ogg checksum is computed with its own field at zero, so the field is cleared before
        // summing.
        BinaryPrimitives.WriteUInt32LittleEndian(song.AsSpan(CHECKSUM), 0);
        BinaryPrimitives.WriteUInt32LittleEndian(song.AsSpan(CHECKSUM), SumUp(song.AsSpan(0, PAGE_BYTES)));

        Assert.Throws<InvalidDataException>(() => AudioClip.Decode(song));
        Assert.Throws<InvalidDataException>(() => AudioClip.Stream(song));
    }

    /// <summary>The checksum of a page of an Ogg file.</summary>
    private static uint SumUp(ReadOnlySpan<byte> page)
    {
        var sum = 0u;
        foreach (var value in page)
        {
            sum ^= (uint)value << 24;
            // The top bit leaves first and nothing is inverted at the end: a single byte of 1
            // gives 0x04C11DB7.
            for (var bit = 0; bit < 8; bit++) sum = sum >> 31 == 0 ? sum << 1 : (sum << 1) ^ 0x04C11DB7;
        }

        return sum;
    }
}
