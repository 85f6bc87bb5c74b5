namespace Ravura.Files;

/// <summary>Writes a file in the form that it has on disk. The folder exists; a file of the same name is replaced.</summary>
internal interface IFileWriter
{
    Task WriteFileBytesAsync(string filePath, byte[] bytes, CancellationToken cancellationToken = default);
    Task CopyLocalFileAsync(string filePath, string sourceFile, CancellationToken cancellationToken = default);

    /// <summary>Writes the rest of the stream, which stays open.</summary>
    Task WriteFileFromStreamAsync(string filePath, Stream sourceStream, CancellationToken cancellationToken = default);
}
