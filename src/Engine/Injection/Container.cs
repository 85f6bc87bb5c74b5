using System.Reflection;

namespace Engine.Injection;

/// <summary>Makes services, gives them their collaborators, and runs their start, tick and end hooks.</summary>
public sealed class Container : IDisposable
{
    private readonly List<Binding> _bindings = [];
    private readonly Dictionary<Type, List<Binding>> _byService = [];
    private readonly Dictionary<Type, int> _orders = [];
    private readonly Container? _parent;
    private ServiceRunner? _runner;

    public Container(Container? parent = null)
    {
        _parent = parent;
        Signals = new SignalBus(parent?.Signals);
        BindInstance(Signals);
    }

    public SignalBus Signals { get; }

    /// <summary>Binds a class under itself and all its interfaces, as one shared instance made when first asked for.</summary>
    public Binding Bind<T>() where T : class => Add(new Binding(this, typeof(T), [typeof(T), .. typeof(T).GetInterfaces()]));

    /// <summary>Binds a class that answers one interface.</summary>
    public Binding Bind<TService, TClass>() where TClass : class, TService => Add(new Binding(this, typeof(TClass), [typeof(TService)]));

    /// <summary>Binds a class by its run-time type, as <see cref="Bind{T}"/> does.</summary>
    public Binding Bind(Type type) => Add(new Binding(this, type, [type, .. type.GetInterfaces()]));

    /// <summary>Binds an existing object under its class and all its interfaces. The container does not dispose it.</summary>
    public Binding BindInstance<T>(T instance) where T : class => Bind(instance.GetType()).AlsoAs(typeof(T)).From(instance);

    /// <summary>Binds a factory class, whose products get their collaborators from this container.</summary>
    public Binding BindFactory<TFactory>() where TFactory : FactoryBase => Bind<TFactory>().AsSelf();

    /// <summary>Services with a lower number start, tick and end earlier; the default is 0.</summary>
    public void SetOrder<T>(int order) => _orders[typeof(T)] = order;

    public T Resolve<T>(object? key = null) where T : class => (T)Resolve(typeof(T), key);

    public object Resolve(Type service, object? key = null) =>
        TryResolve(service, key)
            ?? throw new ContainerException($"Nothing is bound for {service.Name}{(key is null ? "" : $" with the key '{key}'")}.");

    public T? TryResolve<T>(object? key = null) where T : class => (T?)TryResolve(typeof(T), key);

    /// <summary>All services of one interface, those of the outer containers first, in the order of binding.</summary>
    public T[] ResolveAll<T>() where T : class => (T[])ResolveAll(typeof(T));

    /// <summary>Those services of one interface in this container that have been made already; it makes none.</summary>
    public T[] Existing<T>() where T : class => [.. _bindings.Select(binding => binding.Instance).OfType<T>().Distinct()];

    /// <summary>Makes an object that is not bound, with collaborators from here and the given arguments.</summary>
    public T Create<T>(params object[] arguments) => (T)Create(typeof(T), arguments);

    public object Create(Type type, params object[] arguments)
    {
        var plan = InjectionPlan.Of(type);
        var instance = plan.Construct(this, [.. arguments]);
        Inject(instance);
        return instance;
    }

    /// <summary>Fills the marked fields of an existing object and calls its marked methods, those of base classes first.</summary>
    public void Inject(object target) => InjectionPlan.Of(target.GetType()).Inject(this, target);

    /// <summary>Injects all components of an object and of those below it; contexts on the way bring their own container.</summary>
    public void InjectTree(SceneObject root)
    {
        var container = this;
        if (root.GetComponent<ObjectContext>() is { } context) container = context.Open(this);
        foreach (var component in root.Components.ToArray())
        {
            if (component is not Transform) container.Inject(component);
        }

        foreach (var child in root.Transform.Children.ToArray()) container.InjectTree(child.SceneObject);
    }

    public void Dispose()
    {
        _runner?.Dispose();
        foreach (var binding in _bindings.AsEnumerable().Reverse()) binding.DisposeInstance();
    }

    /// <summary>The container that serves objects below this parent; null while their scene is not live.</summary>
    internal static Container? Around(Transform? parent)
    {
        for (var node = parent; node is not null; node = node.Parent)
        {
            if (node.SceneObject.GetComponent<ObjectContext>()?.Container is { } container) return container;
        }

        return (parent?.SceneObject.Scene ?? World.Current.Scenes.Active).Container;
    }

    /// <summary>Runs a scene's installers, then injects its objects.</summary>
    internal void Install(Scene scene)
    {
        var installers = scene.Roots.SelectMany(root => root.GetComponentsInChildren<Installer>(true))
            .Where(installer => installer.GetComponentInParent<ObjectContext>(true) is null);
        Install(installers);
        foreach (var root in scene.Roots.ToArray()) InjectTree(root);
    }

    internal void Install(IEnumerable<Installer> installers)
    {
        foreach (var installer in installers.ToArray())
        {
            Inject(installer);
            installer.Container = this;
            installer.InstallBindings();
        }

        foreach (var binding in _bindings.Where(binding => binding.IsEager).ToArray()) binding.Get(this);
        _runner = new ServiceRunner(this);
    }

    internal int OrderOf(object service) => _orders.TryGetValue(service.GetType(), out var order) ? order : _parent?.OrderOf(service) ?? 0;

    internal IEnumerable<object> OwnServices(Type service) =>
        _byService.TryGetValue(service, out var found) ? found.ToArray().Select(binding => binding.Get(this)) : [];

    internal object? TryResolve(Type service, object? key)
    {
        if (service == typeof(Container)) return this;
        if (FindBinding(service, key) is { } binding) return binding.Get(this);
        if (service.IsArray) return ResolveAll(service.GetElementType()!);
        if (!service.IsGenericType) return null;

        var form = service.GetGenericTypeDefinition();
        var item = service.GetGenericArguments()[0];
        if (form == typeof(IEnumerable<>) || form == typeof(IReadOnlyList<>) || form == typeof(IReadOnlyCollection<>))
            return ResolveAll(item);
        if (form == typeof(List<>)) return Activator.CreateInstance(service, ResolveAll(item));
        if (form == typeof(Func<>) && CanResolve(item)) return LateResolver.Make(this, item);
        return null;
    }

    internal void Reindex(Binding binding, IEnumerable<Type> formerServices)
    {
        foreach (var service in formerServices) _byService[service].Remove(binding);
        Index(binding);
    }

    private bool CanResolve(Type service) => _byService.ContainsKey(service) || _parent is not null && _parent.CanResolve(service);

    private Binding Add(Binding binding)
    {
        _bindings.Add(binding);
        Index(binding);
        return binding;
    }

    private void Index(Binding binding)
    {
        foreach (var service in binding.Services)
        {
            if (!_byService.TryGetValue(service, out var known)) _byService.Add(service, known = []);
            known.Add(binding);
        }
    }

    private Binding? FindBinding(Type service, object? key)
    {
        if (_byService.TryGetValue(service, out var known))
        {
            var fitting = known.FindAll(binding => Equals(binding.Key, key));
            if (fitting.Count > 1)
                throw new ContainerException($"{service.Name} is bound {fitting.Count} times; ask for all of them, or by key.");
            if (fitting.Count == 1) return fitting[0];
        }

        return _parent?.FindBinding(service, key);
    }

    private Array ResolveAll(Type service)
    {
        var found = new List<object>();
        CollectAll(service, found);
        var array = Array.CreateInstance(service, found.Count);
        for (var i = 0; i < found.Count; i++) array.SetValue(found[i], i);
        return array;
    }

    private void CollectAll(Type service, List<object> found)
    {
        _parent?.CollectAll(service, found);
        found.AddRange(OwnServices(service));
    }

    private static class LateResolver
    {
        private static readonly MethodInfo MAKE = typeof(LateResolver)
            .GetMethod(nameof(MakeTyped), BindingFlags.NonPublic | BindingFlags.Static)!;

        public static object Make(Container container, Type service) => MAKE.MakeGenericMethod(service).Invoke(null, [container])!;

        private static Func<T> MakeTyped<T>(Container container) where T : class => () => container.Resolve<T>();
    }
}

public sealed class ContainerException(string message) : Exception(message);
