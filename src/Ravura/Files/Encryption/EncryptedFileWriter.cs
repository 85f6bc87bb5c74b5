/*
 * Encrypts content while it streams to the disk, so a large source need not fit into memory.
 * Bytes, streams and plain local files all end in EncryptAsync, which works on a target that its
 * caller has opened and will close. The two methods that open the target run inside Guard, so
 * their failures, cancellation included, surface as FileEncryptionException.
 */
using System.Security.Cryptography;
using Ravura.Files;

namespace Ravura.Encryption;

/// <summary>Writes files that are encrypted from beginning to end.</summary>
internal sealed class EncryptedFileWriter(CryptoServiceProvider cryptoServiceProvider) : IFileWriter
{
    public async Task WriteFileBytesAsync(string filePath, byte[] bytes, CancellationToken cancellationToken = default)
    {
        using var source = new MemoryStream(bytes, writable: false);
        await WriteFileFromStreamAsync(filePath, source, cancellationToken);
    }

    public Task CopyLocalFileAsync(string filePath, string sourceFile, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        // Opened before the target, so a missing source fails before File.Create empties an
        // existing file.
        await using var source = File.OpenRead(sourceFile);
        await using var target = File.Create(filePath);
        // A source that ends in ".bin" counts as encrypted and is copied byte for byte. The case
        // matters: "a.BIN" would be encrypted.
        if (sourceFile.EndsWith(Constants.ENCRYPTED_FILE_EXTENSION, StringComparison.Ordinal))
            await source.CopyToAsync(target, Constants.DEFAULT_BUFFER_SIZE, cancellationToken);
        else
            await EncryptAsync(source, target, cancellationToken);
    });

    public Task WriteFileFromStreamAsync(string filePath, Stream sourceStream, CancellationToken cancellationToken = default) => Guard(async () =>
    {
        await using var target = File.Create(filePath);
        await EncryptAsync(sourceStream, target, cancellationToken);
    });

    private async Task EncryptAsync(Stream source, Stream target, CancellationToken token)
    {
        using var aes = cryptoServiceProvider.GetProvider();
        using var encryptor = aes.CreateEncryptor();
        await using var encrypting = new CryptoStream(target, encryptor, CryptoStreamMode.Write, leaveOpen: true);
        await source.CopyToAsync(encrypting, Constants.DEFAULT_BUFFER_SIZE, token);
        // PKCS7 adds 1 to 16 bytes here, so 32 plain bytes become 48.
        await encrypting.FlushFinalBlockAsync(token);
    }

    private static async Task Guard(Func<Task> write)
    {
        try
        {
            await write();
        }
        catch (Exception e)
        {
            throw new FileEncryptionException("Encryption failed: " + e.Message, e);
        }
    }
}
