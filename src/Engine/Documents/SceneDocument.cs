using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Engine.Documents;

/// <summary>A parsed document. Reading the file is safe on any thread; objects are built on the main thread.</summary>
public sealed class SceneDocument
{
    private readonly DocumentStore _store;

    internal SceneDocument(DocumentStore store, string file, XElement root)
    {
        (_store, File, Root) = (store, file, root);
    }

    public string File { get; }

    public string Name => (string?)Root.Attribute("name") ?? System.IO.Path.GetFileNameWithoutExtension(File);

    public int BuildIndex => int.Parse((string?)Root.Attribute("build-index") ?? "-1", CultureInfo.InvariantCulture);

    /// <summary>The scene whose services this one can use; null for those of the program alone.</summary>
    public string? ParentScene => (string?)Root.Attribute("parent");

    internal XElement Root { get; }

    internal static SceneDocument Read(DocumentStore store, string file, string fullPath)
    {
        try
        {
            using var reader = XmlReader.Create(fullPath, new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
            return new SceneDocument(store, file, XDocument.Load(reader, LoadOptions.SetLineInfo).Root!);
        }
        catch (XmlException exception)
        {
            throw new DocumentException(file, exception.LineNumber, "document", exception.Message);
        }
    }

    internal void BuildInto(Scene scene) => new DocumentBuilder(_store, this, scene).BuildScene();
}
