using System.Xml.Linq;

namespace Engine.Documents;

/// <summary>Knows the objects of one document by their ids, and wires what refers to them once all of them are there.</summary>
internal sealed class DocumentReferences(SceneDocument document)
{
    private readonly Dictionary<string, SceneObject> _byId = [];
    private readonly List<(XElement Element, Action Wire)> _waiting = [];

    public void Add(XElement element, string id, SceneObject made)
    {
        if (!_byId.TryAdd(id, made)) throw document.Wrong(element, $"the id '{id}' stands twice in this document");
    }

    public void WireLater(XElement element, Action wire) => _waiting.Add((element, wire));

    public void WireAll()
    {
        foreach (var (element, wire) in _waiting) document.Guard(element, wire);
    }

    public object Find(XElement element, Type type, string id) =>
        MemberValues.PickFor(FindObject(element, id), type) ?? throw document.Wrong(element, $"the object '#{id}' has no {type.Name}");

    /// <param name="element">Where the listener is written.</param>
    /// <param name="owner">The object with the event, from which classes are looked for upwards.</param>
    /// <param name="source">The event.</param>
    /// <param name="listener">"#id.Method" or "Class.Method".</param>
    public void Listen(XElement element, SceneObject? owner, UIEventBase source, string listener)
    {
        var dot = listener.LastIndexOf('.');
        if (dot < 0) throw document.Wrong(element, $"'{listener}' names no listener such as #dialog.Close or MyPage.GoBack");

        var (target, method) = (listener[..dot], listener[(dot + 1)..]);
        var candidates = target.StartsWith('#')
            ? FindObject(element, target[1..]).Components.AsEnumerable()
            : AllAbove(owner).Where(component => component.GetType().Name == target);
        var found = candidates.FirstOrDefault(component => HasMethod(component, method, source))
            ?? throw document.Wrong(element, $"nothing here has the method '{listener}'");
        source.AddNamed(found, method);
    }

    private SceneObject FindObject(XElement element, string id) =>
        _byId.GetValueOrDefault(id) ?? throw document.Wrong(element, $"no object of this document has the id '{id}'");

    /// <summary>A listener takes what the event tells, or nothing.</summary>
    private static bool HasMethod(Component component, string method, UIEventBase source)
    {
        var type = component.GetType();
        return type.GetMethod(method, source.GetType().GetGenericArguments()) is not null || type.GetMethod(method, []) is not null;
    }

    private static IEnumerable<Component> AllAbove(SceneObject? owner)
    {
        for (var node = owner?.Transform; node is not null; node = node.Parent)
        {
            foreach (var component in node.SceneObject.Components) yield return component;
        }
    }
}
