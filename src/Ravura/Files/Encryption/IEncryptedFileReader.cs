namespace Ravura.Encryption;

/// <summary>Reads encrypted files.</summary>
internal interface IEncryptedFileReader
{
    Task<byte[]> DecryptFileToMemoryAsync(string filePath, CancellationToken cancellationToken = default);

    /// <summary>The content, at its beginning; the caller disposes it.</summary>
    Task<MemoryStream> DecryptFileToMemoryStreamAsync(string filePath, CancellationToken cancellationToken = default);
}
