/*
 * Pairs each known extension with an AssetReader made of two functions: one reads from a path, the
 * other decodes bytes already at hand. Plain and Encrypted build most of these pairs and differ
 * only in how the path is read. Among encrypted files, sounds and pictures are decrypted as a
 * whole, while a bare ".bin" is a bundle with an encrypted head.
 */
using System.Buffers.Binary;
using Engine;
using Engine.Files;
using Ravura.Encryption;

namespace Ravura.Files;

/// <summary>Knows which reader a file needs, by its extension. Encrypted files have ".bin" behind the extension that they had.</summary>
internal sealed class AssetReaderProvider(EncryptionService encryptionService)
{
    private const int HEADERLESS_FREQUENCY = 16000;

    /// <summary>Null when nothing can read such files.</summary>
    public AssetReader? GetReader(string fileExtension) => fileExtension.ToLowerInvariant() switch
    {
        ".txt" => Plain(ToText),
        ".gif" or ".mov" or ".mp4" or ".mpeg" => Plain(bytes => bytes),
        "" => new AssetReader((path, _) => Task.FromResult<object>(AssetBundle.Open(path)), AssetBundle.Load),
        ".wav" or ".ogg" or ".mp3" => Plain(AudioClip.Decode),
        ".jpg" or ".jpeg" or ".png" => Plain(ToTexture),
        ".wav.bin" => Encrypted(encryptionService.GetEncryptedFileReader(), ToAudioClip),
        ".mp3.bin" => Encrypted(encryptionService.GetEncryptedFileReader(), AudioClip.Decode),
        ".jpg.bin" or ".jpeg.bin" or ".png.bin" => Encrypted(encryptionService.GetEncryptedFileReader(), ToTexture),
        ".bin" => Encrypted(encryptionService.GetPartialEncryptedFileReader(), AssetBundle.Load),
        _ => null,
    };

    /// <summary>
    /// Blocking here is fine, since AssetReader runs it on a worker; the token has no effect during
    /// the read.
    /// </summary>
    private static AssetReader Plain(Func<byte[], object> decode) =>
        new((path, _) => Task.FromResult(decode(File.ReadAllBytes(path))), decode);

    /// <summary>
    /// Only reading from a path decrypts. Bytes passed to AssetReader.Decode go to the decoder as
    /// they are, so they must be plain.
    /// </summary>
    private static AssetReader Encrypted(IEncryptedFileReader encryptedFileReader, Func<byte[], object> decode) =>
        new(async (path, token) => decode(await encryptedFileReader.DecryptFileToMemoryAsync(path, token)), decode);

    private static TextAsset ToText(byte[] file)
    {
        using var reader = new StreamReader(new MemoryStream(file, writable: false));
        return new TextAsset(reader.ReadToEnd());
    }

    /// <summary>
    /// Throws on null, because a reader's result must be an object.
    /// </summary>
    private static Texture ToTexture(byte[] file) =>
        Texture.Decode(file) ?? throw new InvalidDataException("The file is no picture that can be shown.");

    /// <summary>Recordings may come without a header: one channel of 16-bit values then.</summary>
    private static AudioClip ToAudioClip(byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8)) return AudioClip.Decode(file);

        // An odd last byte is dropped: 5 bytes give 2 values. At 16000 values a second, 32000
        // bytes last one second.
        var values = new float[file.Length / 2];
        // Scales to about -1 to 1: 32767 becomes 1, and -16384 about -0.5.
        for (var i = 0; i < values.Length; i++)
            values[i] = BinaryPrimitives.ReadInt16LittleEndian(file.AsSpan(i * 2)) / (float)short.MaxValue;
        var clip = new AudioClip("", values.Length, channels: 1, HEADERLESS_FREQUENCY);
        clip.SetData(values);
        return clip;
    }
}
