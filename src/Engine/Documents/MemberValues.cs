using System.Collections;

namespace Engine.Documents;

/// <summary>What members of documents can hold besides plain values: objects of the scene, and lists of anything.</summary>
internal static class MemberValues
{
    public static bool IsSceneReference(Type type) =>
        type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || type.IsInterface;

    /// <summary>The object itself, or its component of that type.</summary>
    public static object? PickFor(SceneObject made, Type type) => type == typeof(SceneObject) ? made : made.GetComponent(type);

    /// <summary>Null for a type that is no list.</summary>
    public static Type? ItemTypeOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (!type.IsGenericType) return null;

        var form = type.GetGenericTypeDefinition();
        return form == typeof(List<>) || form == typeof(IReadOnlyList<>) ? type.GetGenericArguments()[0] : null;
    }

    /// <summary>An array or a list, as the member wants it.</summary>
    public static object ToList(Type type, Type itemType, IReadOnlyCollection<object?> items)
    {
        var list = type.IsArray
            ? Array.CreateInstance(itemType, items.Count)
            : (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(itemType))!;
        var next = 0;
        foreach (var item in items)
        {
            if (type.IsArray) list[next++] = item;
            else list.Add(item);
        }

        return list;
    }
}
