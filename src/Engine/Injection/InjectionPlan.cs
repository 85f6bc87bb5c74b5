/*
 * Finds out by reflection how a class is built and injected, and does both with a given container.
 * Of returns the cached plan of a type; Construct then calls the chosen constructor, while Inject
 * fills the marked fields and properties of an existing object and calls its marked methods. Both
 * get parameter values from Fill. A plan keeps neither container nor target, so one plan serves
 * them all.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Injection;

/// <summary>Marks what the container fills or calls on an object that it injects.</summary>
/// <param name="key">The key of the binding, for services bound several times.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method | AttributeTargets.Parameter)]
public sealed class InjectAttribute(object? key = null) : Attribute
{
    public object? Key { get; } = key;

    /// <summary>Leaves the member as it is when nothing is bound for it.</summary>
    public bool IsOptional { get; init; }
}

/// <summary>The constructor and the marked members of a class, found out once.</summary>
internal sealed class InjectionPlan
{
    private const BindingFlags DECLARED = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, InjectionPlan> KNOWN = new();

    private readonly Type _type;
    private readonly ConstructorInfo? _constructor;
    private readonly ParameterInfo[] _parameters;
    private readonly MemberInfo[] _members;

    private InjectionPlan(Type type)
    {
        _type = type;
        // The constructor with the most parameters wins, the first found among equals. Without a
        // public one MaxBy yields null, and only Construct fails; Inject still works.
        _constructor = type.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length);
        _parameters = _constructor?.GetParameters() ?? [];
        var members = new List<MemberInfo>();
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            var marked = level.GetMembers(DECLARED).Where(member => member.IsDefined(typeof(InjectAttribute), false));
            // Each base level goes in front, so a base class is injected before its subclass.
            // Within a level false sorts before true, so a marked method is called after the
            // fields and properties of its class have been handled.
            members.InsertRange(0, marked.OrderBy(member => member is MethodInfo));
        }

        _members = [.. members];
    }

    /// <summary>
    /// Two threads asking at once may both build a plan, but only one is stored and returned to
    /// both.
    /// </summary>
    public static InjectionPlan Of(Type type) => KNOWN.GetOrAdd(type, static key => new InjectionPlan(key));

    public object Construct(Container container, List<object> arguments)
    {
        if (_constructor is null) throw new ContainerException($"{_type.Name} has no public constructor.");

        var values = Fill(_parameters, container, arguments);
        return _constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, values, null);
    }

    public void Inject(Container container, object target)
    {
        foreach (var member in _members)
        {
            var mark = member.GetCustomAttribute<InjectAttribute>()!;
            switch (member)
            {
                // When an optional service is missing, Find returns null, no case matches and the
                // member keeps its value.
                case FieldInfo field when Find(field.FieldType, mark) is { } value:
                    field.SetValue(target, value);
                    break;
                case PropertyInfo property when Find(property.PropertyType, mark) is { } value:
                    property.SetValue(target, value);
                    break;
                case MethodInfo method:
                    method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, Fill(method.GetParameters(), container, []), null);
                    break;
            }
        }

        object? Find(Type service, InjectAttribute mark) =>
            container.TryResolve(service, mark.Key)
            ?? (mark.IsOptional ? null : throw new ContainerException($"{_type.Name} needs a {service.Name}, which nothing provides."));
    }

    /// <summary>
    /// Arguments go by type, not by position: each parameter takes the first one left that fits and
    /// removes it from the list. Parameters (int, string, int) with the arguments 2, "a", 5 get 2,
    /// "a" and 5. A parameter without a fitting argument asks the container, then takes its default
    /// value, or else throws.
    /// </summary>
    private object?[] Fill(ParameterInfo[] parameters, Container container, List<object> arguments)
    {
        var values = new object?[parameters.Length];
        for (var i = 0; i < parameters.Length; i++)
        {
            var parameter = parameters[i];
            var given = arguments.FindIndex(parameter.ParameterType.IsInstanceOfType);
            if (given >= 0)
            {
                values[i] = arguments[given];
                arguments.RemoveAt(given);
                continue;
            }

            values[i] = container.TryResolve(parameter.ParameterType, parameter.GetCustomAttribute<InjectAttribute>()?.Key)
                ?? (parameter.HasDefaultValue
                    ? parameter.DefaultValue
                    : throw new ContainerException(
                        $"{_type.Name} needs a {parameter.ParameterType.Name} ('{parameter.Name}'), which nothing provides."));
        }

        return values;
    }
}
