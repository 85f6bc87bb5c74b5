/*
 * Encrypts only the first bytes of a file and leaves the rest plain. Arrays are split before
 * writing, while files and streams are copied whole and then have their head replaced in place
 * through EncryptHeadAsync. Guard turns failures of either way, cancellation included, into
 * FileEncryptionException.
 */
using Ravura.Files;

namespace Ravura.Encryption;

/// <summary>Writes files of which only the head is encrypted, so that large ones cost little.</summary>
internal sealed class PartialEncryptedFileWriter(CryptoServiceProvider cryptoServiceProvider) : IFileWriter
{
    public Task WriteFileBytesAsync(string filePath, byte[] bytes, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        // Encrypted before File.Create, so a failure here leaves an existing target alone. Of 3000
        // bytes, 512 are encrypted and 2488 follow as they are.
        var head = Encrypt(bytes[..Constants.GetEncryptionBlockLength(bytes.Length)]);
        await using var target = File.Create(filePath);
        await target.WriteAsync(head, cancellationToken);
        await target.WriteAsync(bytes.AsMemory(head.Length), cancellationToken);
    });

    public Task CopyLocalFileAsync(string filePath, string sourceFile, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        await using var source = File.OpenRead(sourceFile);
        await using var target = File.Create(filePath);
        await source.CopyToAsync(target, Constants.DEFAULT_BUFFER_SIZE, cancellationToken);
        // File.Create opens for reading as well, so the head can be read back from the target. A
        // ".bin" source has an encrypted head already, and a second pass would garble it for the
        // reader.
        if (!sourceFile.EndsWith(Constants.ENCRYPTED_FILE_EXTENSION, StringComparison.Ordinal))
            await EncryptHeadAsync(target, cancellationToken);
    });

    /// <summary>The stream must know its length.</summary>
    public Task WriteFileFromStreamAsync(string filePath, Stream sourceStream, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        // A stream without a length throws here, before the target is created or emptied.
        _ = sourceStream.Length;
        await using var target = File.Create(filePath);
        await sourceStream.CopyToAsync(target, Constants.DEFAULT_BUFFER_SIZE, cancellationToken);
        await EncryptHeadAsync(target, cancellationToken);
    });

    /// <summary>Turns a plain file into an encrypted one where it lies.</summary>
    public Task EncryptFileAsync(string filePath, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        await using var file = new FileStream(filePath, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        await EncryptHeadAsync(file, cancellationToken);
    });

    /// <summary>
    /// The head's length follows from the file's current length, so the content must be completely
    /// written before this call.
    /// </summary>
    private Task EncryptHeadAsync(Stream file, CancellationToken token) => FileHead.ReplaceAsync(file, Encrypt, token);

    private byte[] Encrypt(byte[] head)
    {
        using var aes = cryptoServiceProvider.GetPartialEncryptionProvider();
        using var encryptor = aes.CreateEncryptor();
        // Each call starts a fresh cipher at the same vector, and the result is as long as the
        // head.
        return encryptor.TransformFinalBlock(head, 0, head.Length);
    }

    private static async Task Guard(Func<Task> write)
    {
        try
        {
            await write();
        }
        catch (Exception e)
        {
            throw new FileEncryptionException("Partial encryption failed: " + e.Message, e);
        }
    }
}
