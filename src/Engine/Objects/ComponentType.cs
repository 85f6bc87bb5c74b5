using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What the engine needs to know of a component class, found out once.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> KNOWN = new();

    private readonly Func<object> _create;

    private ComponentType(Type type)
    {
        Type = type;
        Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
        Companions = [.. type.GetCustomAttributes<NeedsAttribute>(true).Select(needed => needed.Component)];
        HasStarted = Overrides(nameof(Component.OnStarted));
        HasUpdate = Overrides(nameof(Component.OnUpdate));
        HasLateUpdate = Overrides(nameof(Component.OnLateUpdate));
        HasParentChanged = Overrides("OnParentChanged");
        HasRectSizeChanged = Overrides("OnRectSizeChanged");
        _create = type.IsAbstract
            ? () => throw new InvalidOperationException($"{type.Name} is abstract and cannot be put on an object.")
            : System.Linq.Expressions.Expression.Lambda<Func<object>>(System.Linq.Expressions.Expression.New(type)).Compile();
    }

    public Type Type { get; }

    public int Order { get; }

    public Type[] Companions { get; }

    public bool HasStarted { get; }

    public bool HasUpdate { get; }

    public bool HasLateUpdate { get; }

    public bool HasParentChanged { get; }

    public bool HasRectSizeChanged { get; }

    public static ComponentType Of(Type type) => KNOWN.GetOrAdd(type, static key => new ComponentType(key));

    public Component Create() => (Component)_create();

    private bool Overrides(string method) =>
        Type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!
            .DeclaringType != typeof(Component);
}
