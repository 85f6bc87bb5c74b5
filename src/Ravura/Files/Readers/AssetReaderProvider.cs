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
        ".txt" => new AssetReader(ReadPlain, ToText),
        ".gif" or ".mov" or ".mp4" or ".mpeg" => new AssetReader(ReadPlain),
        "" => new AssetReader(ReadPlain, AssetBundle.Load),
        ".wav" or ".ogg" or ".mp3" => new AssetReader(ReadPlain, AudioClip.Decode),
        ".jpg" or ".jpeg" or ".png" => new AssetReader(ReadPlain, ToTexture),
        ".wav.bin" => new AssetReader(ReadEncrypted, ToAudioClip),
        ".mp3.bin" => new AssetReader(ReadEncrypted, AudioClip.Decode),
        ".jpg.bin" or ".jpeg.bin" or ".png.bin" => new AssetReader(ReadEncrypted, ToTexture),
        ".bin" => new AssetReader(encryptionService.GetPartialEncryptedFileReader().DecryptFileToMemoryAsync, AssetBundle.Load),
        _ => null,
    };

    /// <summary>Already on a worker, where waiting costs less than an asynchronous read.</summary>
    private static Task<byte[]> ReadPlain(string path, CancellationToken token) => Task.FromResult(File.ReadAllBytes(path));

    private Task<byte[]> ReadEncrypted(string path, CancellationToken token) =>
        encryptionService.GetEncryptedFileReader().DecryptFileToMemoryAsync(path, token);

    private static TextAsset ToText(byte[] file)
    {
        using var reader = new StreamReader(new MemoryStream(file, writable: false));
        return new TextAsset(reader.ReadToEnd());
    }

    private static Texture ToTexture(byte[] file) => Texture.Decode(file) ?? throw new InvalidDataException("The file is no picture that can be shown.");

    /// <summary>Recordings may come without a header: one channel of 16-bit values then.</summary>
    private static AudioClip ToAudioClip(byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8)) return AudioClip.Decode(file);

        var values = new float[file.Length / 2];
        for (var i = 0; i < values.Length; i++) values[i] = BinaryPrimitives.ReadInt16LittleEndian(file.AsSpan(i * 2)) / (float)short.MaxValue;
        var clip = new AudioClip("", values.Length, channels: 1, HEADERLESS_FREQUENCY);
        clip.SetData(values);
        return clip;
    }
}
