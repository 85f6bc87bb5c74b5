/*
 * Reads by reflection what a component class declares about itself and which callbacks it
 * overrides, and keeps the answer in a dictionary shared by all threads. Of is the way in, as the
 * constructor is private; Create then makes instances of the class.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>What the engine needs to know of a component class, found out once.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> KNOWN = new();

    private ComponentType(Type type)
    {
        // Overrides reads this property, so it must be set before the flags below.
        Type = type;
        // The lookup includes base classes: a subclass without a number of its own takes the
        // inherited one.
        Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
        Companions = [.. type.GetCustomAttributes<NeedsAttribute>(true).Select(needed => needed.Component)];
        HasStarted = Overrides(nameof(Component.OnStarted));
        HasUpdate = Overrides(nameof(Component.OnUpdate));
        HasLateUpdate = Overrides(nameof(Component.OnLateUpdate));
        // Protected methods are out of reach for nameof here. The text must match the name in
        // Component, or GetMethod returns null and the constructor fails.
        HasParentChanged = Overrides("OnParentChanged");
        HasRectSizeChanged = Overrides("OnRectSizeChanged");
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

    /// <summary>Without compiling anything for it: a start creates hundreds of classes once or twice.</summary>
    public Component Create()
    {
        if (Type.IsAbstract) throw new InvalidOperationException($"{Type.Name} is abstract and cannot be put on an object.");

        try
        {
            return (Component)Activator.CreateInstance(Type, nonPublic: true)!;
        }
        catch (TargetInvocationException exception) when (exception.InnerException is { } cause)
        {
            // Callers get the constructor's own exception with its stack trace, not the reflection
            // wrapper. The throw below is never reached, but the compiler wants it.
            ExceptionDispatchInfo.Throw(cause);
            throw;
        }
    }

    /// <summary>
    /// GetMethod finds the most derived version, so an override in a class between Component and
    /// this one counts too.
    /// </summary>
    private bool Overrides(string method) =>
        Type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!
            .DeclaringType != typeof(Component);
}
