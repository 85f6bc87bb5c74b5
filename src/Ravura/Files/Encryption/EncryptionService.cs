using Ravura.Files;
using Ravura.Models.ClientServer.Assets;

namespace Ravura.Encryption;

/// <summary>Knows which files are encrypted and how. An encrypted file has ".bin" behind its whole name.</summary>
internal sealed class EncryptionService(EncryptionKeys keys)
{
    private static readonly HashSet<Type> ENCRYPTED_TYPES = [typeof(VoiceTrackFullInfo), typeof(UserSoundFullInfo), typeof(PhotoFullInfo)];

    private static readonly HashSet<Type> PARTIAL_ENCRYPTED_TYPES =
    [
        typeof(SetLocationBundleInfo), typeof(BodyAnimationInfo), typeof(CameraFilterVariantInfo), typeof(VfxInfo),
        typeof(UmaBundleFullInfo),
    ];

    private readonly CryptoServiceProvider _cryptoServiceProvider = new(keys);

    /// <summary>New files are written as they are; encrypted ones stay readable.</summary>
    public bool EncryptionEnabled => false;

    public string TargetExtension => Constants.ENCRYPTED_FILE_EXTENSION;

    public bool ShouldEncrypt(Type targetType) =>
        EncryptionEnabled && (ENCRYPTED_TYPES.Contains(targetType) || IsPartiallyEncrypted(targetType));

    public bool IsPartiallyEncrypted(Type targetType) => PARTIAL_ENCRYPTED_TYPES.Contains(targetType);

    /// <summary>Tells the double extension of an encrypted file, such as ".mp3.bin".</summary>
    public bool TryGetEncryptedExtension(string? filePath, out string extension)
    {
        extension = "";
        if (filePath?.EndsWith(TargetExtension, StringComparison.Ordinal) != true) return false;

        extension = Path.GetExtension(filePath[..^TargetExtension.Length]) + TargetExtension;
        return true;
    }

    public IFileWriter GetEncryptedFileWriter() => new EncryptedFileWriter(_cryptoServiceProvider);

    public PartialEncryptedFileWriter GetPartialEncryptedFileWriter() => new(_cryptoServiceProvider);

    public IEncryptedFileReader GetEncryptedFileReader() => new EncryptedFileReader(_cryptoServiceProvider);

    public PartialEncryptedFileReader GetPartialEncryptedFileReader() => new(_cryptoServiceProvider);
}
