using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Ravura.Models.Common;

public static class ExtractFileContainablesExtension
{
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> PROPERTIES = new();

    /// <summary>
    /// Every model with a list of files in and below <paramref name="model"/>, each before what it holds. One that is reached
    /// on two ways is named twice.
    /// </summary>
    public static List<IFilesAttachedEntity> ExtractAllModelWithFiles<T>(this T model)
    {
        var found = new List<IFilesAttachedEntity>();
        CollectFileModelsRecursively(model, found, new HashSet<object>(ReferenceEqualityComparer.Instance));
        return found;
    }

    /// <param name="path">The models above this one; a way back to one of them is not followed.</param>
    private static void CollectFileModelsRecursively(object? value, List<IFilesAttachedEntity> found, HashSet<object> path)
    {
        if (value is null || !path.Add(value)) return;

        if (value is IFilesAttachedEntity { Files: not null } entity) found.Add(entity);

        foreach (var child in value as IEnumerable ?? ValuesOf(value)) CollectFileModelsRecursively(child, found, path);
        path.Remove(value);
    }

    private static IEnumerable<object?> ValuesOf(object value) =>
        PROPERTIES.GetOrAdd(value.GetType(), FindProperties).Select(property => Read(property, value));

    private static PropertyInfo[] FindProperties(Type type) =>
    [
        .. type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(property => property.CanRead && property.GetIndexParameters().Length == 0 && !IsLeaf(property.PropertyType)),
    ];

    private static bool IsLeaf(Type type) =>
        type == typeof(string)
        || type == typeof(byte[])
        || type == typeof(List<FileInfo>)
        || (type.IsValueType && type.Namespace!.StartsWith("System", StringComparison.Ordinal));

    /// <summary>A property can be derived from others that are not set yet; it holds nothing then.</summary>
    private static object? Read(PropertyInfo property, object value)
    {
        try
        {
            return property.GetValue(value);
        }
        catch (TargetInvocationException)
        {
            return null;
        }
    }
}
