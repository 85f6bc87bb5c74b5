using Engine;

namespace Ravura.Files;

/// <summary>
/// Turns files of one kind into what the app works with: an object of the engine, or just their bytes. It holds no result, so
/// any number of reads may overlap.
/// </summary>
internal sealed class AssetReader(Func<string, CancellationToken, Task<object>> read, Func<byte[], object> decode)
{
    /// <exception cref="InvalidDataException">The file is damaged, or of another kind.</exception>
    public Task<object> Read(string path, CancellationToken cancellationToken)
    {
        if (string.IsNullOrWhiteSpace(path)) throw new ArgumentException("Path is null");

        return Load(path, () => read(path, cancellationToken), cancellationToken);
    }

    /// <summary>For the bytes of a file that is not on this device yet.</summary>
    public Task<object> Decode(string path, byte[] bytes, CancellationToken cancellationToken) =>
        Load(path, () => Task.FromResult(decode(bytes)), cancellationToken);

    private static async Task<object> Load(string path, Func<Task<object>> load, CancellationToken cancellationToken)
    {
        var content = await Task.Run(load, cancellationToken);
        if (content is not EngineObject asset) return content;

        // A bundle holds much more than its own memory, and nobody would ever unload it.
        if (asset is AssetBundle) cancellationToken.Register(asset.DestroyNow);
        cancellationToken.ThrowIfCancellationRequested();
        asset.Name = Path.GetFileName(path);
        if (asset is Texture texture) texture.MakeUnreadable();
        return asset;
    }
}
