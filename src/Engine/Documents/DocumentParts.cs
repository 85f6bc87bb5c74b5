using System.Xml.Linq;
using Engine.Injection;

namespace Engine.Documents;

/// <summary>Finds the templates and classes that documents are made of. Works on any thread.</summary>
internal sealed class DocumentParts(DocumentStore store)
{
    private readonly HashSet<string> _seen = [];
    private readonly List<string> _templates = [];

    /// <returns>The names of the templates, each after those that it is made of itself.</returns>
    public IReadOnlyCollection<string> Read(IEnumerable<string> paths)
    {
        foreach (var path in paths) Read(store.Open(path));
        return _templates;
    }

    private void Read(SceneDocument document)
    {
        foreach (var element in document.Root.Descendants())
        {
            ReadTemplate(element.Name.LocalName);
            if (DocumentClasses.FindByTag(element.Name.LocalName) is { } type) Study(type);
            foreach (var attribute in element.Attributes()) ReadAttribute(attribute);
        }
    }

    private void ReadAttribute(XAttribute attribute)
    {
        if (attribute.Name.LocalName != "is")
        {
            ReadTemplate(attribute.Value);
            return;
        }

        foreach (var name in attribute.Value.Split(' '))
        {
            if (DocumentClasses.Find(name) is { } type) Study(type);
        }
    }

    private void ReadTemplate(string name)
    {
        if (!_seen.Add(name) || store.FindTemplate(name) is not { } template) return;

        Read(template);
        _templates.Add(name);
    }

    /// <summary>What is found out about a class is kept for all who ask.</summary>
    private static void Study(Type type)
    {
        if (!typeof(Component).IsAssignableFrom(type)) return;

        ComponentType.Of(type);
        InjectionPlan.Of(type);
        foreach (var member in MemberTable.Of(type).Members) member.Prepare();
    }
}
