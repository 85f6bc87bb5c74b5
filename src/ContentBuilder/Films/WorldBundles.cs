using Engine;
using Engine.Files;

namespace ContentBuilder.Films;

/// <summary>Opens what the sample world is made of, by the ids of its records.</summary>
internal static class WorldBundles
{
    public static AssetBundle Open(string kind, long id) => AssetBundle.Open(ContentFolder.PathOf($"files/{kind}/{id}/MainFile.bundle"));

    public static SceneObject Load(string kind, long id) => Open(kind, id).LoadAll<SceneObject>()[0];
}
