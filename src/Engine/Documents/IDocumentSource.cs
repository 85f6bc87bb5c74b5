namespace Engine.Documents;

/// <summary>Where a document finds the templates and assets that it names, and what it may make.</summary>
internal interface IDocumentSource
{
    bool HasTemplate(string name);

    SceneObject GetTemplate(string name);

    EngineObject LoadAsset(Type type, string path);

    bool Permits(Type type);
}
