/*
 * Decrypts a file through a CryptoStream straight into memory, so no plain copy reaches the disk.
 * The array method only wraps the stream method, so both share one path and one kind of error.
 */
using System.Security.Cryptography;

namespace Ravura.Encryption;

/// <summary>Reads files that are encrypted from beginning to end.</summary>
internal sealed class EncryptedFileReader(CryptoServiceProvider cryptoServiceProvider) : IEncryptedFileReader
{
    public async Task<byte[]> DecryptFileToMemoryAsync(string filePath, CancellationToken cancellationToken = default)
    {
        using var content = await DecryptFileToMemoryStreamAsync(filePath, cancellationToken);
        return content.ToArray();
    }

    public async Task<MemoryStream> DecryptFileToMemoryStreamAsync(string filePath, CancellationToken cancellationToken = default)
    {
        try
        {
            using var aes = cryptoServiceProvider.GetProvider();
            using var decryptor = aes.CreateDecryptor();
            await using var file = File.OpenRead(filePath);
            await using var decrypting = new CryptoStream(file, decryptor, CryptoStreamMode.Read);
            var content = new MemoryStream();
            await decrypting.CopyToAsync(content, Constants.DEFAULT_BUFFER_SIZE, cancellationToken);
            // Copying leaves the position at the end, where a caller would read nothing.
            content.Position = 0;
            return content;
        }
        catch (Exception e)
        {
            // Cancellation ends up here too: callers get this exception with the
            // OperationCanceledException inside it.
            throw new FileEncryptionException("Decryption failed: " + e.Message, e);
        }
    }
}
