using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Documents;

/// <summary>The classes that documents may name. A document never holds code, and can make nothing else.</summary>
public static class DocumentClasses
{
    private static readonly HashSet<Assembly> ASSEMBLIES = [];
    private static readonly ConcurrentDictionary<string, Type> BY_NAME = new();
    private static readonly ConcurrentDictionary<string, Type> BY_TAG = new();
    private static readonly ConcurrentDictionary<string, Type> BY_MEMBER = new();

    static DocumentClasses() => Register(typeof(DocumentClasses).Assembly);

    /// <summary>
    /// Makes the components and data assets of an assembly known. Worlds that start side by side wait for each other here.
    /// </summary>
    public static void Register(Assembly assembly)
    {
        lock (ASSEMBLIES)
        {
            if (ASSEMBLIES.Add(assembly)) AddClasses(assembly);
        }
    }

    public static Type? FindByTag(string tag) => BY_TAG.GetValueOrDefault(tag);

    /// <summary>The component that an attribute of this name puts on an object which has no such member yet.</summary>
    public static Type? FindByMember(string member) => BY_MEMBER.GetValueOrDefault(DocumentMember.KeyOf(member));

    /// <summary>A class by its short name, or by its full one where the short one stands for several.</summary>
    public static Type? Find(string name)
    {
        var type = BY_NAME.GetValueOrDefault(name);
        return type != typeof(AmbiguousName) ? type : throw new FormatException($"several classes are named {name}; write the full name");
    }

    private static void AddClasses(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsAbstract || type.IsGenericTypeDefinition || !typeof(EngineObject).IsAssignableFrom(type)) continue;
            if (!typeof(Component).IsAssignableFrom(type) && !typeof(DataAsset).IsAssignableFrom(type)) continue;

            BY_NAME[type.FullName!] = type;
            if (!BY_NAME.TryAdd(type.Name, type) && BY_NAME[type.Name] != type) BY_NAME[type.Name] = typeof(AmbiguousName);
            if (type.GetCustomAttribute<ElementAttribute>() is { } element) BY_TAG[element.Tag] = type;
            if (!type.IsDefined(typeof(ImpliedAttribute), false)) continue;

            foreach (var member in MemberTable.MarkedMembersOf(type)) BY_MEMBER[DocumentMember.KeyOf(member.Name)] = type;
        }
    }

    private static class AmbiguousName;
}
