/*
 * Restores partially encrypted files, either in a copy in memory or in place on the disk. Both
 * ways go through FileHead.ReplaceAsync with Decrypt. The head's length is derived from the file's
 * length, which works because encryption without padding leaves that length as it was.
 */
namespace Ravura.Encryption;

/// <summary>Reads files of which only the head is encrypted.</summary>
internal sealed class PartialEncryptedFileReader(CryptoServiceProvider cryptoServiceProvider) : IEncryptedFileReader
{
    public async Task<byte[]> DecryptFileToMemoryAsync(string filePath, CancellationToken cancellationToken = default)
    {
        using var content = await DecryptFileToMemoryStreamAsync(filePath, cancellationToken);
        return content.ToArray();
    }

    public Task<MemoryStream> DecryptFileToMemoryStreamAsync(string filePath, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        await using var file = File.OpenRead(filePath);
        // The length is only the initial capacity; the stream can still grow, as ReplaceAsync
        // needs for a file shorter than its head.
        var content = new MemoryStream((int)file.Length);
        await file.CopyToAsync(content, Constants.DEFAULT_BUFFER_SIZE, cancellationToken);
        await FileHead.ReplaceAsync(content, Decrypt, cancellationToken);
        content.Position = 0;
        return content;
    });

    /// <summary>Turns an encrypted file into a plain one where it lies.</summary>
    public Task DecryptFileAsync(string filePath, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        // Nothing in the file marks it as decrypted, so a second call would garble the head.
        await using var file = new FileStream(filePath, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        await FileHead.ReplaceAsync(file, Decrypt, cancellationToken);
        // Guard needs some result; callers see a plain Task.
        return true;
    });

    private byte[] Decrypt(byte[] head)
    {
        using var aes = cryptoServiceProvider.GetPartialEncryptionProvider();
        using var decryptor = aes.CreateDecryptor();
        // Without padding the input must be whole blocks of 16 bytes, which all head lengths from
        // 128 to 65536 are.
        return decryptor.TransformFinalBlock(head, 0, head.Length);
    }

    private static async Task<T> Guard<T>(Func<Task<T>> read)
    {
        try
        {
            return await read();
        }
        catch (Exception e)
        {
            throw new FileEncryptionException("Partial decryption failed: " + e.Message, e);
        }
    }
}
