using System.Xml.Linq;
using Engine.Documents;
using Engine.Files;
using Engine.Rendering;
using K4os.Compression.LZ4;

namespace Engine;

/// <summary>
/// A downloaded file with named parts: documents, meshes, textures, clips, sounds. It holds data only, and nothing in it is
/// believed before it was checked. Parts are unpacked one by one, when they are needed.
/// </summary>
public sealed class AssetBundle : EngineObject, IDocumentSource
{
    internal const ulong MARK = 0x31_45_4C_44_4E_55_42_4B; // "KBUNDLE1"

    private const int MAX_PARTS = 10_000;
    private const int MAX_PART_LENGTH = 1 << 27;

    /// <summary>No honest bundle unpacks to more; a small one can be made to.</summary>
    private const long MAX_UNPACKED = 1L << 29;

    private const string SCENES = "scenes/";
    private const string OBJECTS = "objects/";
    private const string DOCUMENT = ".xml";

    private readonly Dictionary<string, Part> _parts = [];
    private readonly List<string> _names = [];
    private readonly Dictionary<string, EngineObject> _loaded = [];
    private readonly List<string> _inWork = [];
    private readonly Lock _lock = new();
    private Stream? _file;
    private long _unpacked;

    private AssetBundle(Stream file)
    {
        _file = file;
        using var reader = new BinaryReader(file, System.Text.Encoding.UTF8, leaveOpen: true);
        if (reader.ReadUInt64() != MARK) throw new InvalidDataException("The file is no asset bundle.");

        var count = reader.ReadInt32();
        if (count is < 0 or > MAX_PARTS) throw new InvalidDataException("The asset bundle claims too many parts.");
        for (; count > 0; count--)
        {
            var name = reader.ReadString();
            var part = new Part(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
            var isInFile = part.Start >= 0 && part.StoredLength >= 0 && part.Start <= file.Length - part.StoredLength;
            if (!isInFile || part.Length is < 0 or > MAX_PART_LENGTH)
                throw new InvalidDataException($"'{name}' reaches out of the asset bundle.");

            _parts.Add(name, part);
            _names.Add(name);
        }
    }

    ~AssetBundle() => _file?.Dispose();

    /// <summary>The parts, in the order in which they were written.</summary>
    public IReadOnlyList<string> Names => _names;

    public IEnumerable<string> ScenePaths => _names.Where(name => name.StartsWith(SCENES, StringComparison.Ordinal));

    /// <summary>What was loaded so far, for those who close the bundle and destroy these later.</summary>
    public EngineObject[] LoadedAssets => [.. _loaded.Values];

    /// <summary>Opens a file by its path or "file://" address, as it is written: nothing in it is unescaped.</summary>
    /// <exception cref="InvalidDataException">The file is no asset bundle, or a damaged one.</exception>
    public static AssetBundle Open(string path)
    {
        const string ADDRESS = "file://";
        var file = File.OpenRead(path.StartsWith(ADDRESS, StringComparison.Ordinal) ? path[ADDRESS.Length..] : path);
        return Read(file, Path.GetFileNameWithoutExtension(path));
    }

    /// <exception cref="InvalidDataException">The bytes are no asset bundle, or a damaged one.</exception>
    public static AssetBundle Load(byte[] file) => Read(new MemoryStream(file, writable: false), "");

    /// <summary>Writes the same parts again, each packed anew, without loading any asset.</summary>
    public static Task RecompressAsync(string from, string to) => Task.Run(() =>
    {
        var bundle = Open(from);
        try
        {
            var packed = AssetBundleWriter.Write([.. bundle.Names.Select(name => KeyValuePair.Create(name, bundle.Read(name)!))]);
            SafeFile.WriteAllBytes(to, packed);
        }
        finally
        {
            bundle.Unload(withObjects: true);
        }
    });

    /// <summary>The bytes of a part, or null when there is none of that name.</summary>
    /// <exception cref="InvalidDataException">The part is damaged.</exception>
    public byte[]? Read(string name)
    {
        if (!_parts.TryGetValue(name, out var part)) return null;

        var stored = new byte[part.StoredLength];
        lock (_lock)
        {
            if (_file is not { } file) return null;
            if ((_unpacked += part.Length) > MAX_UNPACKED) throw new InvalidDataException("The asset bundle unpacks to more than it may.");

            file.Position = part.Start;
            file.ReadExactly(stored);
        }

        if (part.StoredLength == part.Length) return stored;

        var bytes = new byte[part.Length];
        return LZ4Codec.Decode(stored, bytes) == part.Length ? bytes : throw new InvalidDataException($"'{name}' is damaged.");
    }

    /// <summary>
    /// An asset by the name of its part, with or without ending; null when there is none or it is damaged, which is logged.
    /// </summary>
    public T? Load<T>(string name) where T : EngineObject
    {
        try
        {
            return FindName(typeof(T), name) is { } found ? (T)LoadPart(typeof(T), found) : null;
        }
        catch (Exception exception) when (exception is InvalidDataException or DocumentException or FormatException or IOException)
        {
            Log.Error($"'{name}' of the asset bundle '{Name}' cannot be used: {exception.Message}");
            return null;
        }
    }

    /// <summary>All assets of a kind, in the order of the parts.</summary>
    public T[] LoadAll<T>() where T : EngineObject => [.. NamesOf(typeof(T)).Select(Load<T>).OfType<T>()];

    /// <summary>Unpacks what takes long on another thread; the objects are then made within one frame.</summary>
    public async Task<T[]> LoadAllAsync<T>() where T : EngineObject
    {
        await UnpackAsync();
        return LoadAll<T>();
    }

    /// <summary>Reads meshes, clips and pictures on another thread, so that what is made of them later takes little time.</summary>
    public Task UnpackAsync() => Task.Run(() =>
    {
        foreach (var name in _names.ToArray())
        {
            if (name.EndsWith(MeshFile.ENDING, StringComparison.Ordinal)) Load<Mesh>(name);
            else if (name.EndsWith(ClipFile.ENDING, StringComparison.Ordinal)) Load<AnimationClip>(name);
            else if (Texture.Endings.Contains(Path.GetExtension(name))) Load<Texture>(name);
        }
    });

    /// <summary>Starts a scene of this bundle beside those that are loaded; null when it cannot be used, which is logged.</summary>
    public Scene? LoadScene(string path)
    {
        try
        {
            return Read(path) is { } bytes ? World.Current.Scenes.Start(ParseDocument(path, bytes), path) : null;
        }
        catch (Exception exception) when (exception is InvalidDataException or DocumentException or FormatException)
        {
            Log.Error($"The scene '{path}' of the asset bundle '{Name}' cannot be used: {exception.Message}");
            return null;
        }
    }

    /// <summary>Closes the file. What was loaded lives on unless it is to go with it. A second call does nothing.</summary>
    public void Unload(bool withObjects)
    {
        if (withObjects)
        {
            foreach (var loaded in _loaded.Values) loaded.Destroy();
        }

        DestroyNow();
    }

    bool IDocumentSource.HasTemplate(string name) => _parts.ContainsKey(OBJECTS + name + DOCUMENT);

    SceneObject IDocumentSource.GetTemplate(string name) => (SceneObject)LoadPart(typeof(SceneObject), OBJECTS + name + DOCUMENT);

    EngineObject IDocumentSource.LoadAsset(Type type, string path) =>
        FindName(type, path) is { } name ? LoadPart(type, name) : throw new FormatException($"the bundle holds no {type.Name} '{path}'");

    bool IDocumentSource.Permits(Type type) => type.IsDefined(typeof(DownloadableAttribute), false);

    protected override void Release()
    {
        lock (_lock)
        {
            _file?.Dispose();
            _file = null;
        }

        _parts.Clear();
        _names.Clear();
        _loaded.Clear();
    }

    private static AssetBundle Read(Stream file, string name)
    {
        try
        {
            return new AssetBundle(file) { Name = name };
        }
        catch (Exception exception) when (exception is EndOfStreamException or FormatException or ArgumentException)
        {
            file.Dispose();
            throw new InvalidDataException("The asset bundle is damaged.", exception);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    private static string[] EndingsOf(Type type) =>
        type == typeof(Mesh) ? [MeshFile.ENDING]
        : type == typeof(AnimationClip) ? [ClipFile.ENDING]
        : type == typeof(Texture) ? Texture.Endings
        : type == typeof(AudioClip) ? AudioClip.Endings
        : type == typeof(Material) ? [MaterialFile.ENDING]
        : type == typeof(SceneObject) || typeof(DataAsset).IsAssignableFrom(type) ? [DOCUMENT]
        : [];

    private string[] NamesOf(Type type)
    {
        var endings = EndingsOf(type);
        return [.. _names.Where(name =>
            endings.Any(ending => name.EndsWith(ending, StringComparison.Ordinal)) && IsInFolderOf(type, name))];
    }

    /// <summary>Scenes, objects and data are all documents; only the folder tells them apart.</summary>
    private static bool IsInFolderOf(Type type, string name)
    {
        if (name.StartsWith(SCENES, StringComparison.Ordinal)) return false;
        if (!name.EndsWith(DOCUMENT, StringComparison.Ordinal)) return true;

        return name.StartsWith(OBJECTS, StringComparison.Ordinal) == (type == typeof(SceneObject));
    }

    private string? FindName(Type type, string name) =>
        _parts.ContainsKey(name) ? name : NamesOf(type).FirstOrDefault(known => Path.ChangeExtension(known, null) == name);

    private EngineObject LoadPart(Type type, string name)
    {
        lock (_lock)
        {
            if (_loaded.TryGetValue(name, out var known) && known != null) return known;
            if (_inWork.Contains(name)) throw new FormatException($"the parts {string.Join(" → ", _inWork)} → {name} hold each other");

            _inWork.Add(name);
            try
            {
                var made = Make(type, name, Read(name) ?? throw new FormatException($"the bundle holds no part '{name}'"));
                if (!type.IsInstanceOfType(made)) throw new FormatException($"'{name}' is no {type.Name}");
                if (made is not SceneObject) made.Name = Path.GetFileNameWithoutExtension(name);
                return _loaded[name] = made;
            }
            finally
            {
                _inWork.Remove(name);
            }
        }
    }

    private EngineObject Make(Type type, string name, byte[] bytes) => Path.GetExtension(name) switch
    {
        MeshFile.ENDING => MeshFile.Read(bytes),
        ClipFile.ENDING => ClipFile.Read(bytes),
        MaterialFile.ENDING => MaterialFile.Read(bytes, path => (Texture)((IDocumentSource)this).LoadAsset(typeof(Texture), path)),
        DOCUMENT when type == typeof(SceneObject) =>
            new DocumentBuilder(this, ParseDocument(name, bytes), World.Current.Scenes.Nursery).BuildTemplate(),
        DOCUMENT => new DocumentBuilder(this, ParseDocument(name, bytes), World.Current.Scenes.Nursery).BuildAsset(),
        var ending when AudioClip.Endings.Contains(ending) => AudioClip.Decode(bytes),
        var ending when Texture.Endings.Contains(ending) =>
            DecodeTexture(bytes) ?? throw new InvalidDataException($"'{name}' is no picture that can be shown."),
        _ => throw new InvalidDataException($"'{name}' is of an unknown kind.")
    };

    private Texture? DecodeTexture(byte[] bytes)
    {
        var texture = Texture.Decode(bytes);
        if (texture is null || (_unpacked += texture.Width * texture.Height * 4L) <= MAX_UNPACKED) return texture;

        throw new InvalidDataException("The asset bundle unpacks to more than it may.");
    }

    private SceneDocument ParseDocument(string name, byte[] bytes) => SceneDocument.Read(this, name, new MemoryStream(bytes));

    private readonly record struct Part(int Start, int StoredLength, int Length);
}
