namespace Engine;

/// <summary>
/// A downloaded file of scene objects, clips, textures and sounds. The file service opens it on a worker thread, from the
/// bytes that it received or read. From then on it belongs to the caller, unless the caller gave up meanwhile: then it is
/// destroyed at once, with all that was loaded from it.
/// </summary>
public sealed class AssetBundle : EngineObject
{
    private byte[] _file;

    private AssetBundle(byte[] file) => _file = file;

    /// <exception cref="InvalidDataException">The bytes are no asset bundle.</exception>
    public static AssetBundle Load(byte[] file) =>
        file.Length > 0 ? new AssetBundle(file) : throw new InvalidDataException("The asset bundle is empty.");

    protected override void Release() => _file = [];
}
