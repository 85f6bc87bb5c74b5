using Engine.Injection;

namespace Engine;

/// <summary>A named node of a scene's tree. What it does is decided by the components on it.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> _components = [];
    private bool _isActive = true;

    /// <summary>Makes an empty object below <paramref name="parent"/>, or at the root of the active scene.</summary>
    public SceneObject(string name, Transform? parent = null) : this(name, new Transform(), parent) { }

    private SceneObject(string name, Transform transform, Transform? parent, Scene? scene = null)
    {
        Name = name;
        Transform = transform;
        transform.Attach(this, ComponentType.Of(transform.GetType()));
        _components.Add(transform);
        Scene = parent?.SceneObject.Scene ?? scene ?? World.Current.Scenes.Active;
        if (parent is null) Scene.AddRoot(this);
        else parent.Adopt(transform);
        IsActiveInHierarchy = parent?.SceneObject.IsActiveInHierarchy ?? Scene.IsLive;
    }

    public Transform Transform { get; }

    /// <summary>The rectangle of a UI object; null for an object of the 3D world.</summary>
    public RectTransform? Rect => Transform as RectTransform;

    public Scene Scene { get; private set; }

    public string Tag { get; set; } = "";

    public int Layer { get; set; }

    /// <summary>The object's own switch. It is at work only when all its parents are switched on too.</summary>
    public bool IsActive => _isActive;

    public bool IsActiveInHierarchy { get; private set; }

    /// <summary>Made from a template inside a document; attributes for what it holds go through its root.</summary>
    internal bool IsTemplateCopy { get; set; }

    public IReadOnlyList<Component> Components => _components;

    /// <summary>Makes an object with a rectangle, for the user interface.</summary>
    public static SceneObject CreateRect(string name, Transform? parent = null) => new(name, new RectTransform(), parent);

    internal static SceneObject Create(string name, bool hasRect, Transform? parent, Scene scene) =>
        new(name, hasRect ? new RectTransform() : new Transform(), parent, scene);

    public void SetActive(bool active)
    {
        if (IsDestroyed || _isActive == active) return;

        _isActive = active;
        var isParentActive = Transform.Parent?.SceneObject.IsActiveInHierarchy ?? Scene.IsLive;
        if (isParentActive) ApplyActivity(active);
        Transform.Parent?.OnChildrenChanged();
    }

    public T AddComponent<T>() where T : Component => (T)AddComponent(typeof(T));

    public Component AddComponent(Type type)
    {
        var component = AddDormant(type);
        if (IsActiveInHierarchy) component.Activate();
        return component;
    }

    public T? GetComponent<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found) return found;
        }

        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (var component in _components)
        {
            if (type.IsInstanceOfType(component)) return component;
        }

        return null;
    }

    public T[] GetComponents<T>() where T : class => [.. _components.OfType<T>()];

    public T GetOrAddComponent<T>() where T : Component => GetComponent<T>() ?? AddComponent<T>();

    /// <summary>The first match on this object or its parents, nearest first.</summary>
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class
    {
        for (var node = Transform; node is not null; node = node.Parent)
        {
            var owner = node.SceneObject;
            if ((includeInactive || owner.IsActive || ReferenceEquals(owner, this)) && owner.GetComponent<T>() is { } found) return found;
        }

        return null;
    }

    /// <summary>The first match, depth first. Without inactive objects only the switches below this object count.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (GetComponent<T>() is { } own) return own;

        foreach (var child in Transform.Children)
        {
            if (!includeInactive && !child.SceneObject.IsActive) continue;
            if (child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } found) return found;
        }

        return null;
    }

    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        CollectInChildren(found, includeInactive);
        return [.. found];
    }

    /// <summary>
    /// Copies the object with all below it. The copy keeps its local place, activity and inner references, and gets its
    /// services from the container that holds where it hangs, before any of its callbacks runs.
    /// </summary>
    /// <param name="parent">Where the copy hangs; null for the root of the active scene.</param>
    public SceneObject Copy(Transform? parent = null) => ObjectCopier.Copy(this, parent, Container.Around(parent));

    /// <summary>Moves a root object into another scene.</summary>
    public void MoveTo(Scene scene)
    {
        if (Transform.Parent is not null)
            throw new InvalidOperationException($"'{Name}' is no root object; only these move between scenes.");
        if (Scene == scene) return;

        Scene.RemoveRoot(this);
        scene.AddRoot(this);
        SetScene(scene);
        ApplyActivity(_isActive && scene.IsLive);
    }

    /// <summary>Keeps this root object when its scene is unloaded.</summary>
    public void SurviveSceneLoads() => MoveTo(World.Current.Scenes.Lasting);

    internal Component AddDormant(Type type)
    {
        var info = ComponentType.Of(type);
        foreach (var companion in info.Companions)
        {
            if (GetComponent(companion) is null) AddComponent(companion);
        }

        var component = info.Create();
        component.Attach(this, info);
        _components.Add(component);
        component.RunAuthoringReset();
        return component;
    }

    /// <summary>Adds a component whose members the caller fills; companions are added by the caller too.</summary>
    internal Component AddForCopy(ComponentType type)
    {
        var component = type.Create();
        component.Attach(this, type);
        _components.Add(component);
        return component;
    }

    internal void SetOwnActivity(bool active) => _isActive = active;

    internal void Forget(Component component) => _components.Remove(component);

    internal void Reparented(Scene scene)
    {
        if (Scene != scene) SetScene(scene);
        ApplyActivity(_isActive && (Transform.Parent?.SceneObject.IsActiveInHierarchy ?? scene.IsLive));
        NotifyParentChanged();
    }

    /// <summary>Switches the tree on or off: all flags first, so that callbacks see the final state.</summary>
    internal void ApplyActivity(bool active)
    {
        if (IsActiveInHierarchy == active) return;

        var changed = World.Current.Components.RentList();
        MarkActivity(active, changed);
        SortByOrder(changed);
        if (active)
        {
            foreach (var component in changed) component.Activate();
        }
        else
        {
            foreach (var component in changed) component.Deactivate();
            foreach (var component in changed) World.Current.Routines.StopAllOf(component);
        }

        World.Current.Components.ReturnList(changed);
    }

    private protected override void OnDying() => Transform.Parent?.OnChildrenChanged();

    protected override void Release()
    {
        ApplyActivity(false);
        foreach (var child in Transform.Children.ToArray()) child.SceneObject.DestroyNow();
        foreach (var component in _components.ToArray())
        {
            if (component != Transform) component.DestroyNow();
        }

        if (Transform.Parent is { } parent) parent.Disown(Transform);
        else Scene.RemoveRoot(this);
        Transform.DestroyNow();
    }

    private static void SortByOrder(List<Component> components)
    {
        foreach (var component in components)
        {
            if (component.ComponentType.Order == 0) continue;

            var sorted = components.OrderBy(each => each.ComponentType.Order).ToArray();
            components.Clear();
            components.AddRange(sorted);
            return;
        }
    }

    private void MarkActivity(bool active, List<Component> changed)
    {
        IsActiveInHierarchy = active;
        changed.AddRange(_components);
        foreach (var child in Transform.Children)
        {
            if (child.SceneObject.IsActive) child.SceneObject.MarkActivity(active, changed);
        }
    }

    private void SetScene(Scene scene)
    {
        Scene = scene;
        foreach (var child in Transform.Children) child.SceneObject.SetScene(scene);
    }

    private void NotifyParentChanged()
    {
        foreach (var component in _components.ToArray())
        {
            if (component.ComponentType.HasParentChanged && !component.IsDestroyed) component.NotifyParentChanged();
        }

        foreach (var child in Transform.Children.ToArray()) child.SceneObject.NotifyParentChanged();
    }

    private void CollectInChildren<T>(List<T> found, bool includeInactive) where T : class
    {
        foreach (var component in _components)
        {
            if (component is T match) found.Add(match);
        }

        foreach (var child in Transform.Children)
        {
            if (includeInactive || child.SceneObject.IsActive) child.SceneObject.CollectInChildren(found, includeInactive);
        }
    }
}
