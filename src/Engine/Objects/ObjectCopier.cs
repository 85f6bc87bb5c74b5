/*
 * Copies in two passes. CopyTree and CopyContent first create every object and component and note
 * each original with its twin; only then are the members of the components filled, with Carry
 * swapping references by those notes. The order matters because a component may refer to one that
 * is created after it. A copier holds the notes of a single copy, so each entry method makes its
 * own.
 */
using System.Collections;
using Engine.Documents;
using Engine.Injection;

namespace Engine;

/// <summary>Copies trees of objects. References into the copied tree point into the copy afterwards.</summary>
internal sealed class ObjectCopier
{
    /// <summary>
    /// Original to twin, for objects, transforms and components. Add throws if one original is
    /// noted twice.
    /// </summary>
    private readonly Dictionary<EngineObject, EngineObject> _copies = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Pairs still to be filled in the second pass; components that the target had already are not
    /// among them.
    /// </summary>
    private readonly List<(Component From, Component To)> _components = [];

    private ObjectCopier() { }

    /// <param name="source">The root of the tree.</param>
    /// <param name="parent">Where the copy hangs; null for the root of a scene.</param>
    /// <param name="container">Injects the copy before any of its callbacks runs.</param>
    public static SceneObject Copy(SceneObject source, Transform? parent, Container? container)
    {
        // The copy waits in the nursery until it is injected, and only then moves to its parent or
        // to the active scene.
        var copy = CopyAsleep(source, null, World.Current.Scenes.Nursery);
        container?.InjectTree(copy);
        if (parent is not null) copy.Transform.SetParent(parent, false);
        else copy.MoveTo(World.Current.Scenes.Active);
        return copy;
    }

    /// <summary>Copies into a scene that is not live yet.</summary>
    public static SceneObject CopyAsleep(SceneObject source, Transform? parent, Scene scene)
    {
        var copier = new ObjectCopier();
        var copy = copier.CopyTree(source, parent, scene);
        foreach (var (from, to) in copier._components) MemberTable.Of(from.GetType()).Copy(from, to, copier);
        return copy;
    }

    /// <summary>
    /// Gives an object what another one has: its children, and the components that it lacks. All of it begins its work
    /// together.
    /// </summary>
    public static void CopyInto(SceneObject source, SceneObject target)
    {
        var isActive = target.IsActive;
        // Switched off so that no new component starts before its members are filled; the last
        // line restores the state it had.
        target.SetActive(false);
        var copier = new ObjectCopier();
        // Noted by hand, as CopyTree does not run for the root here: references to the source then
        // lead to the target.
        copier._copies.Add(source, target);
        copier._copies.Add(source.Transform, target.Transform);
        copier.CopyContent(source, target, target.Scene, onlyWhatIsMissing: true);
        foreach (var (from, to) in copier._components) MemberTable.Of(from.GetType()).Copy(from, to, copier);
        target.SetActive(isActive);
    }

    /// <summary>The value as the copy must hold it.</summary>
    public object? Carry(object? value)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject engineObject:
                // What lies outside the copied tree has no twin and stays the same object, so
                // original and copy share it.
                return _copies.GetValueOrDefault(engineObject, engineObject);
            case UIEventBase listeners:
                return listeners.CopyWith(this);
            case Array array:
                var arrayCopy = (Array)array.Clone();
                // The clone still holds the original's elements, so each is carried in turn,
                // nested arrays and lists included.
                for (var i = 0; i < array.Length; i++) arrayCopy.SetValue(Carry(array.GetValue(i)), i);
                return arrayCopy;
            // Only List<T> itself is rebuilt here; other collections, even classes derived from
            // it, go to CarryData.
            case IList list when list.GetType().IsGenericType && list.GetType().GetGenericTypeDefinition() == typeof(List<>):
                var listCopy = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list) listCopy.Add(Carry(item));
                return listCopy;
            default:
                return CarryData(value);
        }
    }

    /// <summary>
    /// Gives a data object a new instance filled from its member table. These are not noted in
    /// _copies, so two fields that share one data object end up with a copy each.
    /// </summary>
    private object CarryData(object value)
    {
        var table = MemberTable.Of(value.GetType());
        // Value types and classes without listed members are handed on as they are; for such a
        // class, original and copy share the instance.
        if (table.Members.Length == 0 || value.GetType().IsValueType) return value;

        var copy = Activator.CreateInstance(value.GetType(), true)!;
        // OnLoaded has to come after this, when the members are in place.
        table.Copy(value, copy, this);
        (copy as ILoadable)?.OnLoaded();
        return copy;
    }

    private SceneObject CopyTree(SceneObject source, Transform? parent, Scene scene)
    {
        // The kind of transform is chosen here, with a rect if the source has one, so the
        // transform is never added as a component later.
        var copy = SceneObject.Create(source.Name, source.Rect is not null, parent, scene);
        (copy.Tag, copy.Layer, copy.IsTemplateCopy) = (source.Tag, source.Layer, source.IsTemplateCopy);
        copy.SetOwnActivity(source.IsActive);
        copy.Transform.CopyPlacement(source.Transform);
        _copies.Add(source, copy);
        _copies.Add(source.Transform, copy.Transform);
        CopyContent(source, copy, scene, onlyWhatIsMissing: false);
        return copy;
    }

    private void CopyContent(SceneObject source, SceneObject copy, Scene scene, bool onlyWhatIsMissing)
    {
        foreach (var component in source.Components)
        {
            // The transform's twin came with the object and is noted already; a dying component
            // gets none, so references to it keep pointing at the original.
            if (ReferenceEquals(component, source.Transform) || component.IsDying) continue;
            if (onlyWhatIsMissing && copy.GetComponent(component.GetType()) is { } present)
            {
                // The component that is present keeps its values, but references to the source's
                // one are led to it.
                _copies.Add(component, present);
                continue;
            }

            var twin = copy.AddForCopy(component.ComponentType);
            _copies.Add(component, twin);
            _components.Add((component, twin));
        }

        foreach (var child in source.Transform.Children)
        {
            // Children are copied whole even for CopyInto, beside those that the target already
            // has.
            if (!child.SceneObject.IsDying) CopyTree(child.SceneObject, copy.Transform, scene);
        }
    }
}
