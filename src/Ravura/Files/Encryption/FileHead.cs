namespace Ravura.Encryption;

/// <summary>The part of a partially encrypted file that changes when it is encrypted or decrypted.</summary>
internal static class FileHead
{
    /// <summary>Writes the changed head over the old one. A file that is shorter than its head grows to it, with zeros.</summary>
    public static async Task ReplaceAsync(Stream file, Func<byte[], byte[]> change, CancellationToken token)
    {
        var head = new byte[Constants.GetEncryptionBlockLength(file.Length)];
        file.Position = 0;
        await file.ReadAtLeastAsync(head, head.Length, throwOnEndOfStream: false, token);
        file.Position = 0;
        await file.WriteAsync(change(head), token);
    }
}
