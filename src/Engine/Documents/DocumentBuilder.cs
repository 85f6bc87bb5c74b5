/*
 * Turns one XML document into a scene, a template or a data asset. Each Build method checks the
 * root element, makes and fills the objects from the top down, and ends with Finish. BuildObject
 * copies a template or creates an element, and FillObject then gives it components, member values
 * and children. References written with '#' and event listeners are queued in _references while
 * the tree grows, because their targets may stand further down. Finish wires them, runs OnLoaded
 * on nested data and checks the expected members. The collections are not emptied afterwards, so a
 * builder serves one build.
 */
using System.Collections;
using System.Xml.Linq;

namespace Engine.Documents;

/// <summary>Makes the objects that one document describes. None of their callbacks runs before all of them are wired.</summary>
internal sealed class DocumentBuilder(IDocumentSource source, SceneDocument document, Scene scene)
{
    private const string SLOT = "slot";

    /// <summary>
    /// FillObject takes an attribute with any other name for a component member, so a new attribute
    /// of the object itself has to be listed here as well as read.
    /// </summary>
    private static readonly HashSet<string> OBJECT_ATTRIBUTES =
        ["name", "id", "is", "field", "active", "tag", "layer", "object", "style", "takes", "gives", SLOT];

    private readonly DocumentReferences _references = new(document);
    /// <summary>
    /// Keyed by a template copy; the value is the object inside it that receives the children
    /// written in the document. Copies without a slot have no entry and take the children
    /// themselves.
    /// </summary>
    private readonly Dictionary<SceneObject, SceneObject> _slots = [];
    private readonly List<(XElement Element, Component Component)> _components = [];
    /// <summary>
    /// Members that got a value or a queued reference. CheckExpected passes over them, and Append
    /// extends a list found here but starts a new one otherwise.
    /// </summary>
    private readonly HashSet<(object Owner, DocumentMember Member)> _filled = [];
    /// <summary>
    /// An entry is added after its own members are filled, so nested data comes before the data
    /// that holds it, and Finish calls OnLoaded in that order.
    /// </summary>
    private readonly List<ILoadable> _loadables = [];

    public void BuildScene()
    {
        document.Require(document.Root, "scene");
        foreach (var element in document.Root.Elements()) BuildObject(element, null);
        Finish();
    }

    public SceneObject BuildTemplate()
    {
        document.Require(document.Root, "template");
        if (document.Root.Elements().Count() != 1) throw document.Wrong(document.Root, "a template has exactly one root object");

        var element = document.Root.Elements().Single();
        var root = BuildObject(element, null);
        if (element.Attribute("name") is null) root.Name = document.Name;
        InheritSlot(root);
        Finish();
        return root;
    }

    public DataAsset BuildAsset()
    {
        document.Require(document.Root, "asset");
        var type = ClassNamed(document.Root, (string?)document.Root.Attribute("is") ?? "");
        if (!typeof(DataAsset).IsAssignableFrom(type)) throw document.Wrong(document.Root, $"{type.Name} is no data asset");
        if (!source.Permits(type)) throw document.Wrong(document.Root, $"{type.Name} cannot be used here");

        var asset = (DataAsset)Activator.CreateInstance(type)!;
        asset.Name = document.Name;
        FillData(document.Root, asset, null);
        Finish();
        asset.OnLoaded();
        return asset;
    }

    private SceneObject BuildObject(XElement element, SceneObject? parent)
    {
        var tag = element.Name.LocalName;
        var made = source.HasTemplate(tag) ? CopyTemplate(element, tag, parent) : CreateElement(element, tag, parent);
        made.Name = (string?)element.Attribute("name") ?? (string?)element.Attribute("id") ?? made.Name;
        FillObject(element, made);
        return made;
    }

    private SceneObject CreateElement(XElement element, string tag, SceneObject? parent)
    {
        var type = DocumentClasses.FindByTag(tag);
        if (type is null && tag is not ("object" or "rect"))
            throw document.Wrong(element, $"<{tag}> is neither an element nor a template");

        var is3D = type is null
            ? tag == "object"
            : type.GetCustomAttributes(typeof(ElementAttribute), false).Cast<ElementAttribute>().Single().Is3D;
        var made = SceneObject.Create(tag, !is3D, parent?.Transform, scene);
        if (type is not null) AddComponent(element, made, type);
        return made;
    }

    private SceneObject CopyTemplate(XElement element, string name, SceneObject? parent)
    {
        var template = document.Guard(element, () => source.GetTemplate(name));
        var made = ObjectCopier.CopyAsleep(template, parent?.Transform, scene);
        made.IsTemplateCopy = true;
        // The copy may also hold slots of templates nested in it; the search by name finds the one
        // that belongs to this template.
        if (template.Transform.Children.Count > 0 && FindSlot(made, name) is { } slot) _slots[made] = slot;
        return made;
    }

    private void FillObject(XElement element, SceneObject made)
    {
        // The order counts. Components named by 'is' must exist before a value can find its
        // member, and attributes follow the styles so that they win: with 10 from a style and 20
        // from an attribute, a number ends at 20. 'field' comes after both because it picks its
        // value from this object.
        FillOwnMembers(element, made);
        foreach (var name in Words(element.Attribute("is"))) TakeParts(AddComponent(element, made, ClassNamed(element, name)));
        foreach (var (name, text) in Words(element.Attribute("style")).SelectMany(style => MembersOf(element, style)))
            FillFromAttribute(element, made, name, text);
        foreach (var attribute in element.Attributes().Where(attribute => !OBJECT_ATTRIBUTES.Contains(attribute.Name.LocalName)))
            FillFromAttribute(element, made, attribute.Name.LocalName, attribute.Value);
        foreach (var name in Words(element.Attribute("field"))) FillFieldAbove(element, made, name);

        var inside = _slots.GetValueOrDefault(made, made);
        foreach (var child in element.Elements()) ReadChild(child, made, inside);
    }

    /// <summary>Attributes that belong to the object itself, not to a component.</summary>
    private void FillOwnMembers(XElement element, SceneObject made)
    {
        made.Tag = (string?)element.Attribute("tag") ?? made.Tag;
        if (element.Attribute("layer") is { } layer) made.Layer = document.Guard(element, () => Layers.Find(layer.Value));
        if (element.Attribute("active") is { } active)
            made.SetOwnActivity(document.Guard(element, () => (bool)ValueReader.Read(active.Value, typeof(bool))));
        if (element.Attribute("id") is { } id) _references.Add(element, id.Value, made);
        // Only the presence of the attribute counts, not its text. The slot remembers the
        // document's name, by which CopyTemplate later tells it from the slots of nested
        // templates.
        if (element.Attribute(SLOT) is not null)
        {
            var slot = (TemplateSlot)made.AddForCopy(ComponentType.Of(typeof(TemplateSlot)));
            slot.Template = document.Name;
        }

        if (element.Attribute("takes") is { } takes) PartOf(made).Takes = takes.Value;
        if (element.Attribute("gives") is { } gives) PartOf(made).Gives = gives.Value;
    }

    private KeyValuePair<string, string>[] MembersOf(XElement element, string style) =>
        document.Guard(element, () => UI.Look.Current.GetMembers(style));

    /// <param name="child">Tells more about the object, or describes one inside it.</param>
    /// <param name="made">The object.</param>
    /// <param name="inside">Where objects inside it go.</param>
    private void ReadChild(XElement child, SceneObject made, SceneObject inside)
    {
        // Below an object these three tags are reserved: a template or element of the same name is
        // not reached. 'add' fills only the new component, 'set' searches the components of the
        // object, and 'in' goes on with an object that already exists, whose name stays as it was.
        switch (child.Name.LocalName)
        {
            case "add":
                var added = AddComponent(child, made, ClassNamed(child, (string?)child.Attribute("is") ?? ""));
                FillData(child, added, made);
                break;
            case "set":
                FillSet(child, made);
                break;
            case "in":
                var target = made.Transform.FindDeep((string?)child.Attribute("object") ?? "")?.SceneObject;
                FillObject(child, target ?? throw document.Wrong(child, "the template holds no object of this name"));
                break;
            default:
                BuildObject(child, inside);
                break;
        }
    }

    private Component AddComponent(XElement element, SceneObject owner, Type type)
    {
        if (!typeof(Component).IsAssignableFrom(type)) throw document.Wrong(element, $"{type.Name} is no component");
        if (!source.Permits(type)) throw document.Wrong(element, $"{type.Name} cannot be used here");

        // Companions go through this same method, so they are checked, reset and listed too, and
        // are in place before the component that asks for them. One that is there already is kept.
        foreach (var companion in ComponentType.Of(type).Companions)
        {
            if (owner.GetComponent(companion) is null) AddComponent(element, owner, companion);
        }

        var component = owner.AddForCopy(ComponentType.Of(type));
        // Runs before any member is filled, so values from the document are set on top of what it
        // leaves.
        component.RunAuthoringReset();
        _components.Add((element, component));
        return component;
    }

    private static TemplatePart PartOf(SceneObject made) =>
        made.GetComponent<TemplatePart>() ?? (TemplatePart)made.AddForCopy(ComponentType.Of(typeof(TemplatePart)));

    /// <summary>
    /// A component that is put on a template gets what the template gives for its fields. The document can still say otherwise.
    /// </summary>
    private void TakeParts(Component component)
    {
        if (!component.SceneObject.IsTemplateCopy) return;

        foreach (var part in component.SceneObject.GetComponentsInChildren<TemplatePart>(true))
        {
            foreach (var name in part.Gives.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (MemberTable.Of(component.GetType()).Find(name) is not { } member) continue;

                SetMember(component, member, MemberValues.PickFor(part.SceneObject, member.Type));
                // A taken name is struck off, so the next component does not take it again: 'title
                // icon' becomes 'icon' once a member 'title' is filled. The inner loop runs over
                // words split beforehand and is not disturbed by the change.
                part.Gives = string.Join(' ', part.Gives.Split(' ').Except([name]));
            }
        }
    }

    /// <summary>An attribute fills the member of that name on any component of the object; "Class.member" names the component.</summary>
    private void FillFromAttribute(XElement element, SceneObject owner, string name, string text)
    {
        // Splits at the first dot only: 'Label.size' gives the class 'Label' and the member
        // 'size', while 'size' alone leaves the class open.
        var words = name.Split('.', 2);
        var memberName = words[^1];
        // The last component in the list is asked first, so of two with the same member the later
        // one gets the value, and only that one.
        foreach (var component in owner.Components.Reverse())
        {
            if (words.Length == 2 && component.GetType().Name != words[0]) continue;
            if (MemberTable.Of(component.GetType()).Find(memberName) is not { } member) continue;

            SetFromText(element, owner, component, member, text);
            return;
        }

        var parts = TemplatePart.FindAll(owner, name).ToArray();
        foreach (var (part, partMember) in parts) FillFromAttribute(element, part, partMember, text);
        if (parts.Length > 0) return;

        // An implied class is added just once. If it is on the object and the name still did not
        // match, as with a dotted name whose class is another one, adding it again would repeat
        // without end; this check turns that case into an error.
        if (DocumentClasses.FindByMember(memberName) is not { } implied || owner.GetComponent(implied) is not null)
            throw document.Wrong(element, $"no component here has a member '{name}'");

        AddComponent(element, owner, implied);
        FillFromAttribute(element, owner, name, text);
    }

    /// <summary>
    /// Unlike an attribute, 'set' does not split off a class name, reaches no template parts and
    /// adds no implied component: the member must be on a component that is already there.
    /// </summary>
    private void FillSet(XElement element, SceneObject owner)
    {
        var name = (string?)element.Attribute("field") ?? throw document.Wrong(element, "<set> needs the name of a field");
        foreach (var component in owner.Components.Reverse())
        {
            if (MemberTable.Of(component.GetType()).Find(name) is not { } member) continue;

            SetMember(component, member, ReadValue(element, member.Type, owner));
            return;
        }

        throw document.Wrong(element, $"no component here has a member '{name}'");
    }

    /// <summary>Fills a component or data object from the attributes and children of one element.</summary>
    private void FillData(XElement element, object target, SceneObject? owner)
    {
        var table = MemberTable.Of(target.GetType());
        foreach (var attribute in element.Attributes())
        {
            var name = attribute.Name.LocalName;
            // These three speak about the element itself, unless the class has a member of that
            // name; then they fill it like any other.
            if (name is "is" or "name" or "field" && table.Find(name) is null) continue;

            var member = table.Find(name) ?? throw document.Wrong(element, $"{target.GetType().Name} has no member '{name}'");
            SetFromText(element, owner, target, member, attribute.Value);
        }

        foreach (var child in element.Elements())
        {
            var name = (string?)child.Attribute("field") ?? "";
            var member = child.Name.LocalName == "set" ? table.Find(name) : null;
            if (member is null) throw document.Wrong(child, $"{target.GetType().Name} has no member '{name}'");

            SetMember(target, member, ReadValue(child, member.Type, owner));
        }
    }

    /// <summary>The value inside an element: items of a list, the members of a data object, or plain text.</summary>
    private object? ReadValue(XElement element, Type type, SceneObject? owner)
    {
        if (MemberValues.ItemTypeOf(type) is not { } itemType) return ReadItem(element, type, owner);

        return MemberValues.ToList(type, itemType, [.. element.Elements().Select(child => ReadItem(child, itemType, owner))]);
    }

    private object? ReadItem(XElement element, Type type, SceneObject? owner)
    {
        // The attribute 'value' is the short form for plain text, such as 3 for a number. Where
        // the class has a member called 'value', the attribute belongs to that member, and the
        // element is read as a data object below.
        if (element.Attribute("value") is { } value && MemberTable.Of(type).Find("value") is null)
            return ReadText(element, type, value.Value);
        if (ValueReader.CanRead(type) && !element.HasElements && MemberTable.Of(type).Members.Length == 0)
            return ReadText(element, type, element.Value.Trim());

        var made = element.Attribute("is") is { } named
            ? type.Assembly.GetTypes().FirstOrDefault(each => each.Name == named.Value && type.IsAssignableFrom(each))
                ?? throw document.Wrong(element, $"there is no {type.Name} called {named.Value}")
            : type;
        if (made.IsAbstract) throw document.Wrong(element, $"say with is=\"…\" which {type.Name} this is");

        var data = Activator.CreateInstance(made, true)!;
        FillData(element, data, owner);
        if (data is ILoadable loadable) _loadables.Add(loadable);
        return data;
    }

    /// <summary>
    /// FindAsset answers null for plain types, and only then is the text parsed. A leading '#' has
    /// no special meaning here; references by id are handled in SetFromText.
    /// </summary>
    private object? ReadText(XElement element, Type type, string text) =>
        document.Guard(element, () => FindAsset(type, text) ?? ValueReader.Read(text, type));

    private void SetFromText(XElement element, SceneObject? owner, object target, DocumentMember member, string text)
    {
        // The queued branches below call member.Set directly, so without this mark CheckExpected
        // would look for a component itself and replace the reference or fail.
        _filled.Add((target, member));
        if (typeof(UIEventBase).IsAssignableFrom(member.Type))
        {
            // A listener is a way into the program's code.
            if (!source.Permits(typeof(UIEventBase))) throw document.Wrong(element, "events cannot be used here");
            _references.WireLater(element, () => _references.Listen(element, owner, (UIEventBase)member.Get(target)!, text));
            return;
        }

        if (text.StartsWith('#') && MemberValues.IsSceneReference(member.Type))
        {
            // '#door' looks up the id 'door' once all objects exist, so it may point to an object
            // further down the document.
            _references.WireLater(element, () => member.Set(target, _references.Find(element, member.Type, text[1..])));
            return;
        }

        if (text.StartsWith('#') && MemberValues.ItemTypeOf(member.Type) is { } itemType && MemberValues.IsSceneReference(itemType))
        {
            _references.WireLater(element, () =>
            {
                // '#a #b' looks up 'a' and 'b' in turn. The first character of each word is cut
                // off, so each needs its own '#'.
                foreach (var id in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                    member.Set(target, Append(member, target, itemType, _references.Find(element, itemType, id[1..])));
            });
            return;
        }

        var value = document.Guard(element, () => FindAsset(member.Type, text) ?? ValueReader.Read(text, member.Type), member.Name);
        SetMember(target, member, value);
    }

    private void SetMember(object target, DocumentMember member, object? value)
    {
        _filled.Add((target, member));
        member.Set(target, value);
    }

    /// <summary>A template or an asset, when the member wants one; null when it wants a plain value.</summary>
    private object? FindAsset(Type type, string text)
    {
        if (type == typeof(SceneObject)) return source.GetTemplate(text);
        if (typeof(Component).IsAssignableFrom(type) || type.IsInterface)
            return source.GetTemplate(text).GetComponent(type)
                ?? throw new FormatException($"the template '{text}' has no {type.Name} on its root");
        if (typeof(EngineObject).IsAssignableFrom(type)) return source.LoadAsset(type, text);
        // Only arrays of engine objects go on from here; null tells the caller to parse the text
        // instead. 'a b' then gives an array of two, each word resolved by the same rules.
        if (!type.IsArray || !typeof(EngineObject).IsAssignableFrom(type.GetElementType())) return null;

        var itemType = type.GetElementType()!;
        return MemberValues.ToList(
            type, itemType, [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => FindAsset(itemType, name))]);
    }

    private void FillFieldAbove(XElement element, SceneObject made, string name)
    {
        // The nearest object above that has such a member wins. The search runs while the document
        // is still being read, so a component that the parent gets by 'add' is found only if that
        // 'add' stands before this child.
        for (var node = made.Transform.Parent; node is not null; node = node.Parent)
        {
            foreach (var component in node.SceneObject.Components)
            {
                if (MemberTable.Of(component.GetType()).Find(name) is not { } member) continue;

                var itemType = MemberValues.ItemTypeOf(member.Type);
                var value = MemberValues.PickFor(made, itemType ?? member.Type)
                    ?? throw document.Wrong(element, $"this object has no {(itemType ?? member.Type).Name} for the field '{name}'");
                SetMember(component, member, itemType is null ? value : Append(member, component, itemType, value));
                return;
            }
        }

        throw document.Wrong(element, $"no object above has a field '{name}'");
    }

    private object Append(DocumentMember member, object owner, Type itemType, object value)
    {
        // The first item starts a new list and drops what a template or the class had put there;
        // later ones extend it. Three children with the same 'field' give [a], [a, b] and [a, b,
        // c]. This works because FillFieldAbove evaluates Append before SetMember marks the member
        // as filled.
        var isFirst = !_filled.Contains((owner, member));
        var former = isFirst ? [] : ((IEnumerable?)member.Get(owner))?.Cast<object>() ?? [];
        return MemberValues.ToList(member.Type, itemType, [.. former, value]);
    }

    private void Finish()
    {
        // References come first so that OnLoaded can use them. The check comes last and stops the
        // build when an expected member is still missing.
        _references.WireAll();
        foreach (var loadable in _loadables) loadable.OnLoaded();
        foreach (var (element, component) in _components) CheckExpected(element, component);
    }

    /// <summary>An expected component that no one named is looked for on the same object.</summary>
    private void CheckExpected(XElement element, Component component)
    {
        foreach (var member in MemberTable.Of(component.GetType()).Members)
        {
            if (!member.IsExpected || _filled.Contains((component, member))) continue;

            // GetComponent can only find components, so an expected plain value or SceneObject
            // that the document left out goes straight to the error.
            var found = MemberValues.IsSceneReference(member.Type) && member.Type != typeof(SceneObject)
                ? component.SceneObject.GetComponent(member.Type)
                : null;
            if (found is null)
                throw document.Wrong(element, $"{component.GetType().Name} lacks its field '{member.Name}' ({member.Type.Name})");
            member.Set(component, found);
        }
    }

    /// <summary>A template whose root is another template takes children where that one does, unless it has a slot of its own.</summary>
    private void InheritSlot(SceneObject root)
    {
        // Say template 'card' has a 'panel' as its root: the slot marked 'panel' is renamed
        // 'card', and CopyTemplate finds it when 'card' is used as a tag. If 'card' marks a slot
        // itself, the inherited one is left alone.
        if (_slots.TryGetValue(root, out var inherited) && FindSlot(root, document.Name) is null)
            inherited.GetComponent<TemplateSlot>()!.Template = document.Name;
    }

    /// <summary>The slots of the templates that it is made of belong to those.</summary>
    private static SceneObject? FindSlot(SceneObject made, string template) =>
        made.GetComponentsInChildren<TemplateSlot>(true).FirstOrDefault(slot => slot.Template == template)?.SceneObject;

    private static string[] Words(XAttribute? attribute) => attribute?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    private Type ClassNamed(XElement element, string name) =>
        document.Guard(element, () => DocumentClasses.Find(name)) ?? throw document.Wrong(element, $"no class '{name}' is known");
}
