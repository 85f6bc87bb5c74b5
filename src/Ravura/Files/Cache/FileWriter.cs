/*
 * Writes bytes, a local file or a stream to a path unchanged; a file copy goes through the stream
 * method.
 */
namespace Ravura.Files;

/// <summary>Writes files as they are.</summary>
internal sealed class FileWriter : IFileWriter
{
    private const int DEFAULT_BUFFER_SIZE = 81920;

    public Task WriteFileBytesAsync(string filePath, byte[] bytes, CancellationToken cancellationToken = default) =>
        File.WriteAllBytesAsync(filePath, bytes, cancellationToken);

    public async Task CopyLocalFileAsync(string filePath, string sourceFile, CancellationToken cancellationToken = default)
    {
        // Opened before the target is created, so a missing source leaves an existing target
        // untouched.
        await using var source = File.OpenRead(sourceFile);
        await WriteFileFromStreamAsync(filePath, source, cancellationToken);
    }

    public async Task WriteFileFromStreamAsync(string filePath, Stream sourceStream, CancellationToken cancellationToken = default)
    {
        await using var target = File.Create(filePath);
        // A cancelled or failed copy leaves the part written so far at the path.
        await sourceStream.CopyToAsync(target, DEFAULT_BUFFER_SIZE, cancellationToken);
    }
}
