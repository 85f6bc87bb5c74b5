using Engine;

namespace Ravura.Files;

/// <summary>
/// Turns files of one kind into what the app works with: an object of the engine, or just their bytes. It holds no result, so
/// any number of reads may overlap.
/// </summary>
internal sealed class AssetReader(Func<string, CancellationToken, Task<byte[]>> readBytes, Func<byte[], EngineObject>? decode = null)
{
    /// <summary>The engine object, or the bytes of a file that the app reads by itself.</summary>
    public Task<object> Read(string path, CancellationToken cancellationToken)
    {
        if (string.IsNullOrWhiteSpace(path)) throw new ArgumentException("Path is null");

        return Make(path, () => readBytes(path, cancellationToken), cancellationToken);
    }

    /// <summary>For the bytes of a file that is not on this device yet.</summary>
    public Task<object> Decode(string path, byte[] bytes, CancellationToken cancellationToken) =>
        Make(path, () => Task.FromResult(bytes), cancellationToken);

    private async Task<object> Make(string path, Func<Task<byte[]>> getBytes, CancellationToken cancellationToken)
    {
        var content = await Task.Run(async () =>
        {
            var bytes = await getBytes();
            return decode is null ? bytes : (object)decode(bytes);
        }, cancellationToken);
        if (content is not EngineObject asset) return content;

        // A bundle holds much more than its own memory, and nobody would ever unload it.
        if (asset is AssetBundle) cancellationToken.Register(asset.DestroyNow);
        cancellationToken.ThrowIfCancellationRequested();
        asset.Name = Path.GetFileName(path);
        if (asset is Texture texture) texture.MakeUnreadable();
        return asset;
    }
}
