using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Extensions;

/// <summary>Walks through all models that can be reached from one.</summary>
internal static class ModelGraph
{
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> NAVIGATIONS = new();

    /// <summary>
    /// Visits a model before those below it, single ones before collections. A model that is reached on two ways is visited
    /// twice; a way back to a model above is not followed.
    /// </summary>
    /// <param name="visit">Takes the parent, none for the root, and the model.</param>
    public static void Walk(object root, Action<object?, object> visit) =>
        Walk(null, root, visit, new HashSet<object>(ReferenceEqualityComparer.Instance));

    private static void Walk(object? parent, object model, Action<object?, object> visit, HashSet<object> path)
    {
        if (!path.Add(model)) return;

        visit(parent, model);
        foreach (var child in ChildrenOf(model)) Walk(model, child, visit, path);
        path.Remove(model);
    }

    private static IEnumerable<object> ChildrenOf(object model)
    {
        var navigations = NAVIGATIONS.GetOrAdd(model.GetType(), FindNavigations);
        foreach (var navigation in navigations.Where(n => !IsSequence(n.PropertyType)))
        {
            if (Read(navigation, model) is { } child) yield return child;
        }

        foreach (var navigation in navigations.Where(n => IsSequence(n.PropertyType)))
        {
            if (Read(navigation, model) is not IEnumerable elements) continue;

            foreach (var element in elements.OfType<object>().Where(e => e is not (string or ValueType)).ToArray()) yield return element;
        }
    }

    private static PropertyInfo[] FindNavigations(Type type) =>
    [
        .. type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(p => p.CanRead && !p.PropertyType.IsValueType && p.PropertyType != typeof(string)),
    ];

    private static bool IsSequence(Type type) => type.IsAssignableTo(typeof(IEnumerable));

    /// <summary>A property can be derived from others that are not set yet; it holds nothing then.</summary>
    private static object? Read(PropertyInfo property, object model)
    {
        try
        {
            return property.GetValue(model);
        }
        catch (TargetInvocationException)
        {
            return null;
        }
    }
}
