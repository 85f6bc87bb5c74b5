using Engine;
using Engine.Files;

namespace ContentBuilder.Thumbnails;

/// <summary>Opens what the sample world is made of, by the ids of its records.</summary>
internal static class WorldBundles
{
    private static readonly Dictionary<(string Kind, long Id), SceneObject> LOADED = [];

    public static AssetBundle Open(string kind, long id) => AssetBundle.Open(ContentFolder.PathOf($"files/{kind}/{id}/MainFile.bundle"));

    /// <summary>Kept for the next one who wears or copies it, since a body takes long to read.</summary>
    public static SceneObject Load(string kind, long id)
    {
        if (!LOADED.TryGetValue((kind, id), out var loaded)) LOADED[(kind, id)] = loaded = Open(kind, id).LoadAll<SceneObject>()[0];
        return loaded;
    }
}
