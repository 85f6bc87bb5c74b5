using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Engine.Documents;

/// <summary>A parsed document. Reading the file is safe on any thread; objects are built on the main thread.</summary>
public sealed class SceneDocument
{
    private readonly IDocumentSource _source;

    private SceneDocument(IDocumentSource source, string file, XElement root)
    {
        (_source, File, Root) = (source, file, root);
    }

    public string File { get; }

    public string Name => (string?)Root.Attribute("name") ?? System.IO.Path.GetFileNameWithoutExtension(File);

    public int BuildIndex => int.Parse((string?)Root.Attribute("build-index") ?? "-1", CultureInfo.InvariantCulture);

    /// <summary>The scene whose services this one can use; null for those of the program alone.</summary>
    public string? ParentScene => (string?)Root.Attribute("parent");

    /// <summary>The names of the objects that the document puts into a field, read without building anything.</summary>
    public IEnumerable<string> NamesIn(string field) =>
        Root.Descendants().Where(element => (string?)element.Attribute("field") == field)
            .Select(element => (string?)element.Attribute("name") ?? element.Name.LocalName);

    internal XElement Root { get; }

    internal static SceneDocument Read(IDocumentSource source, string file, Stream stream)
    {
        try
        {
            using var reader = XmlReader.Create(stream, new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
            return new SceneDocument(source, file, XDocument.Load(reader, LoadOptions.SetLineInfo).Root!);
        }
        catch (XmlException exception)
        {
            throw new DocumentException(file, exception.LineNumber, "document", exception.Message);
        }
    }

    internal void BuildInto(Scene scene) => new DocumentBuilder(_source, this, scene).BuildScene();

    internal void Require(XElement element, string tag)
    {
        if (element.Name.LocalName != tag) throw Wrong(element, $"this document should be a <{tag}>");
    }

    /// <summary>Tells of a failure where in the document it has its cause.</summary>
    internal T Guard<T>(XElement element, Func<T> read, string? field = null)
    {
        try
        {
            return read();
        }
        catch (Exception exception) when (exception is not DocumentException)
        {
            throw Wrong(element, field is null ? exception.Message : $"field '{field}': {exception.Message}");
        }
    }

    internal void Guard(XElement element, Action wire) => Guard(element, () =>
    {
        wire();
        return true;
    });

    internal DocumentException Wrong(XElement element, string problem) =>
        new(File, ((IXmlLineInfo)element).LineNumber, PathOf(element), problem);

    private static string PathOf(XElement element) =>
        string.Join('/', element.AncestorsAndSelf().Reverse()
            .Select(each => (string?)each.Attribute("name") ?? (string?)each.Attribute("id") ?? each.Name.LocalName));
}
