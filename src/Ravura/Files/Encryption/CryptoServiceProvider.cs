using System.Security.Cryptography;

namespace Ravura.Encryption;

/// <summary>Makes the ciphers of encrypted files; the caller disposes them.</summary>
internal sealed class CryptoServiceProvider(EncryptionKeys keys)
{
    /// <summary>For files that are encrypted as a whole.</summary>
    public Aes GetProvider() => Create(CipherMode.ECB, PaddingMode.PKCS7);

    /// <summary>For the heads of partially encrypted files, which keep their length.</summary>
    public Aes GetPartialEncryptionProvider() => Create(CipherMode.CBC, PaddingMode.None);

    private Aes Create(CipherMode mode, PaddingMode padding)
    {
        var aes = Aes.Create();
        (aes.Mode, aes.Padding, aes.Key, aes.IV) = (mode, padding, keys.Key, keys.IV);
        return aes;
    }
}
