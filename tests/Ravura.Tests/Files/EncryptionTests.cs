/*
 * Checks the two ways of encrypting files and how encrypted files are recognised and loaded. The
 * whole-file writer encrypts all the content, while the partial one changes only the head and
 * leaves the rest as it was; a file must be read with the reader that matches its writer. Both
 * kinds carry the ending .bin, by which the service and AssetReaderProvider know them. A test
 * works in its own temporary folder, which Dispose removes.
 */
using Engine;
using Ravura.Encryption;
using Ravura.Files;
using Ravura.Models.ClientServer.Assets;

namespace Ravura.Tests.Files;

public sealed class EncryptionTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("encryption-").FullName;
    private readonly EncryptionService _service = new(new EncryptionKeys(new string('K', 32), new string('V', 16)));

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(0, 16)]
    [InlineData(15, 16)]
    [InlineData(16, 32)]
    [InlineData(100_000, 100_016)]
    public async Task A_file_encrypted_as_a_whole_comes_back_equal(int length, int encryptedLength)
    {
        var plain = Bytes(length);
        var path = PathOf("sound.wav.bin");

        await _service.GetEncryptedFileWriter().WriteFileBytesAsync(path, plain);

        // The content is filled up to whole blocks of 16 bytes, and a full block is added when it
        // already fits: 15 becomes 16, but 16 becomes 32 and 0 becomes 16.
        Assert.Equal(encryptedLength, File.ReadAllBytes(path).Length);
        Assert.Equal(plain, await _service.GetEncryptedFileReader().DecryptFileToMemoryAsync(path));
    }

    [Theory]
    [InlineData(200, 128)]
    [InlineData(1025, 512)]
    [InlineData(4097, 1024)]
    [InlineData(65536, 2048)]
    [InlineData(1 << 20, 65536)]
    public async Task Only_the_head_of_a_partially_encrypted_file_changes(int length, int headLength)
    {
        var plain = Bytes(length);
        var (source, path) = (PathOf("plain"), PathOf("bundle.bin"));
        File.WriteAllBytes(source, plain);
        var writer = _service.GetPartialEncryptedFileWriter();

        // Must come before the next call, which encrypts the source in place; copying afterwards
        // would start from encrypted bytes.
        await writer.CopyLocalFileAsync(path, source);
        await writer.EncryptFileAsync(source);

        var encrypted = File.ReadAllBytes(path);
        Assert.Equal(encrypted, File.ReadAllBytes(source));
        Assert.Equal(plain[headLength..], encrypted[headLength..]);
        // The last 16 bytes of the head must differ. Together with the equal tail above this fixes
        // the head at exactly headLength; a shorter one would fail here, a longer one there.
        Assert.NotEqual(plain[(headLength - 16)..headLength], encrypted[(headLength - 16)..headLength]);
        Assert.Equal(plain, await _service.GetPartialEncryptedFileReader().DecryptFileToMemoryAsync(path));
        await _service.GetPartialEncryptedFileReader().DecryptFileAsync(source);
        Assert.Equal(plain, File.ReadAllBytes(source));
    }

    [Fact]
    public async Task The_rest_of_a_stream_can_be_read_again()
    {
        // The stream stands at 4000 of 5000, so only the remaining 1000 bytes belong in the file.
        using var stream = new MemoryStream(Bytes(5000)) { Position = 4000 };

        await _service.GetPartialEncryptedFileWriter().WriteFileFromStreamAsync(PathOf("rest.bin"), stream);

        Assert.Equal(Bytes(5000)[4000..], await _service.GetPartialEncryptedFileReader().DecryptFileToMemoryAsync(PathOf("rest.bin")));
    }

    [Fact]
    public async Task An_encrypted_file_is_not_encrypted_again()
    {
        // The content is plain, but the name ends in .bin. The writers go by the name and must
        // copy the 300 bytes unchanged.
        File.WriteAllBytes(PathOf("first.bin"), Bytes(300));

        await _service.GetEncryptedFileWriter().CopyLocalFileAsync(PathOf("whole.bin"), PathOf("first.bin"));
        await _service.GetPartialEncryptedFileWriter().CopyLocalFileAsync(PathOf("partial.bin"), PathOf("first.bin"));

        Assert.Equal(Bytes(300), File.ReadAllBytes(PathOf("whole.bin")));
        Assert.Equal(Bytes(300), File.ReadAllBytes(PathOf("partial.bin")));
    }

    [Fact]
    public async Task What_cannot_be_decrypted_or_encrypted_is_told()
    {
        // 100 is no multiple of 16 (six blocks make 96, with 4 bytes left over), so these bytes
        // cannot be the output of the whole-file writer.
        File.WriteAllBytes(PathOf("plain.bin"), Bytes(100));

        var decryption = await Assert.ThrowsAsync<FileEncryptionException>(() => _service.GetEncryptedFileReader().DecryptFileToMemoryAsync(PathOf("plain.bin")));
        // 100 bytes are too few for the partial writer, which must refuse instead of storing them
        // plain.
        var encryption = await Assert.ThrowsAsync<FileEncryptionException>(() =>
            _service.GetPartialEncryptedFileWriter().WriteFileBytesAsync(PathOf("short.bin"), Bytes(100)));

        Assert.StartsWith("Decryption failed: ", decryption.Message);
        Assert.StartsWith("Partial encryption failed: ", encryption.Message);
        Assert.Equal("[ENCRYPTION_ERROR] text", FileEncryptionException.BuildErrorMessage("text"));
    }

    /// <summary>
    /// The extension found keeps the inner one, as in ".wav.bin". Dots in folder names do not
    /// count, upper-case "BIN" is not recognised, and null gives false with an empty extension.
    /// </summary>
    [Theory]
    [InlineData("a/sound.wav.bin", true, ".wav.bin")]
    [InlineData("a.b/bundle.bin", true, ".bin")]
    [InlineData("a/sound.wav.BIN", false, "")]
    [InlineData("a/sound.wav", false, "")]
    [InlineData(null, false, "")]
    public void Encrypted_files_are_known_by_their_name(string? path, bool isEncrypted, string extension)
    {
        Assert.Equal(isEncrypted, _service.TryGetEncryptedExtension(path, out var found));
        Assert.Equal(extension, found);
    }

    [Fact]
    public async Task Encrypted_files_are_loaded_like_plain_ones()
    {
        var readers = new AssetReaderProvider(_service);
        await _service.GetEncryptedFileWriter().WriteFileBytesAsync(PathOf("thumb.png.bin"), FileService.Picture());
        // Samples are 16 bits wide with the low byte first: 0, 0x40 is 16384 and 0, 0xC0 is
        // -16384. The odd byte at the end makes no sample and is dropped, which leaves two.
        await _service.GetEncryptedFileWriter().WriteFileBytesAsync(PathOf("voice.wav.bin"), [0, 0x40, 0, 0xC0, 1]);

        // The extension is given in another case than the file's, so the lookup of readers must
        // ignore case, unlike the test for .bin names above.
        var picture = (Texture)await readers.GetReader(".PNG.bin")!.Read(PathOf("thumb.png.bin"), default);
        var voice = (AudioClip)await readers.GetReader(".wav.bin")!.Read(PathOf("voice.wav.bin"), default);

        Assert.Equal(("thumb.png.bin", 4), (picture.Name, picture.Width));
        Assert.Equal((2, 1, 16000), (voice.Samples, voice.Channels, voice.Frequency));
        var values = new float[2];
        voice.GetData(values);
        Assert.Equal([16384 / 32767f, -16384 / 32767f], values);
        Assert.Null(readers.GetReader(".ogg.bin"));
    }

    [Fact]
    public void Kinds_of_assets_decide_how_their_files_are_encrypted()
    {
        // Location bundles get only their head encrypted, while photos are not encrypted at all.
        Assert.True(_service.IsPartiallyEncrypted(typeof(SetLocationBundleInfo)));
        Assert.False(_service.IsPartiallyEncrypted(typeof(PhotoFullInfo)));
        Assert.False(_service.ShouldEncrypt(typeof(PhotoFullInfo)));
    }

    /// <summary>
    /// A repeatable pattern, so that expected bytes can be built again at any place. The cast keeps
    /// the low eight bits, and as 7 is odd, 256 different values pass before it repeats.
    /// </summary>
    private static byte[] Bytes(int length) => [.. Enumerable.Range(0, length).Select(i => (byte)(i * 7))];

    private string PathOf(string name) => Path.Combine(_folder, name);
}
