using Engine.Documents;

namespace Kavomi.Gallery;

/// <summary>Shows every template of one folder below each other, so that an area adds its elements with a file of its own.</summary>
public sealed class GallerySections : Component
{
    public const string FOLDER = "app/templates/gallery/sections";

    protected override void OnStarted()
    {
        var store = World.Current.Get<DocumentStore>();
        foreach (var path in DocumentStore.AllPaths(FOLDER).Order())
            store.GetTemplate(Path.GetFileNameWithoutExtension(path)).Copy(Transform);
    }
}
