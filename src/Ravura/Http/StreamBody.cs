/*
 * Copies a stream from a given start into the request, chunk by chunk, and calls back after each
 * chunk is written. A seekable source is set back to the start before each attempt; any other goes
 * on from where it stands.
 */
using System.Net;

namespace Ravura.Http;

/// <summary>A request body read from a stream that outlives it, so that another attempt can begin at the same place.</summary>
internal sealed class StreamBody(Stream source, long start, Action moved) : HttpContent
{
    private const int CHUNK_SIZE = 81920;

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
        SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken token)
    {
        if (source.CanSeek) source.Position = start;

        var chunk = new byte[CHUNK_SIZE];
        int count;
        while ((count = await source.ReadAsync(chunk, token).ConfigureAwait(false)) > 0)
        {
            await stream.WriteAsync(chunk.AsMemory(0, count), token).ConfigureAwait(false);
            moved();
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        // With 1000 bytes and a start of 200, 800 are announced. Without seeking the length is
        // reported as unknown.
        length = source.CanSeek ? source.Length - start : 0;
        return source.CanSeek;
    }
}
