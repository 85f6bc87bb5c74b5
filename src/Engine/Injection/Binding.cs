namespace Engine.Injection;

/// <summary>How a container answers the request for a service. The methods refine it while it is being written down.</summary>
public sealed class Binding
{
    private readonly Container _owner;
    private readonly Type _class;
    private Func<Container, object>? _source;
    private object[] _arguments = [];
    private object? _instance;
    private SceneObject? _holder;
    private bool _isTransient;
    private bool _isForeign;
    private bool _isBeingMade;

    internal Binding(Container owner, Type concrete, Type[] services)
    {
        (_owner, _class, Services) = (owner, concrete, services);
    }

    internal Type[] Services { get; private set; }

    internal object? Instance => _instance;

    internal object? Key { get; private set; }

    internal bool IsEager { get; private set; }

    /// <summary>Only under the class itself.</summary>
    public Binding AsSelf() => Under([_class]);

    /// <summary>Only under the interfaces of the class.</summary>
    public Binding AsInterfaces() => Under(_class.GetInterfaces());

    public Binding AlsoAs(Type service) => Services.Contains(service) ? this : Under([.. Services, service]);

    /// <summary>A new instance for every object that asks.</summary>
    public Binding Transient()
    {
        _isTransient = true;
        return this;
    }

    /// <summary>Made at the end of the installation instead of on first use.</summary>
    public Binding Eager()
    {
        IsEager = true;
        return this;
    }

    public Binding WithKey(object key)
    {
        Key = key;
        return this;
    }

    /// <summary>Constructor arguments that do not come from the container, in their order.</summary>
    public Binding WithArguments(params object[] arguments)
    {
        _arguments = arguments;
        return this;
    }

    public Binding From(object instance)
    {
        _isForeign = true;
        _instance = instance;
        return this;
    }

    public Binding From(Func<Container, object> source)
    {
        _source = source;
        return this;
    }

    /// <summary>The one component of this class in the loaded scenes, looked up now.</summary>
    public Binding FromScene()
    {
        var found = typeof(SceneManager).GetMethod(nameof(SceneManager.FindComponent))!.MakeGenericMethod(_class)
            .Invoke(World.Current.Scenes, null);
        return From(found ?? throw new ContainerException($"No loaded scene holds a {_class.Name}."));
    }

    /// <summary>A component on a new object of the given name, which lasts as long as the container.</summary>
    public Binding FromNewObject(string name = "") => From(container =>
    {
        var holder = _holder = new SceneObject(name);
        holder.SetActive(false);
        holder.SurviveSceneLoads();
        var component = holder.AddComponent(_class);
        container.Inject(component);
        holder.SetActive(true);
        return component;
    });

    internal object Get(Container asker)
    {
        if (_instance is not null) return _instance;
        if (_isTransient) return Make(asker);
        if (_isBeingMade) throw new ContainerException($"{_class.Name} needs itself, through its collaborators.");

        _isBeingMade = true;
        try
        {
            return _instance = Make(_owner);
        }
        finally
        {
            _isBeingMade = false;
        }
    }

    internal void DisposeInstance()
    {
        if (!_isForeign && _instance is IDisposable disposable) Guarded.Run(disposable.Dispose);
        if (_holder != null) _holder.Destroy();
    }

    private object Make(Container container) => _source is null ? container.Create(_class, _arguments) : _source(container);

    private Binding Under(Type[] services)
    {
        var former = Services;
        Services = services;
        _owner.Reindex(this, former);
        return this;
    }
}
