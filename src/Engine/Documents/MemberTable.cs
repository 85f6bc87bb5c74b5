using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Documents;

/// <summary>A field or property that documents fill and copies carry along.</summary>
public sealed class DocumentMember
{
    private readonly MemberInfo _member;
    private MemberAccess? _access;

    internal DocumentMember(MemberInfo member)
    {
        _member = member;
        Name = member.Name;
        Key = KeyOf(member.Name);
        IsExpected = member.IsDefined(typeof(ExpectedAttribute));
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        IsCopied = member is not FieldInfo { IsInitOnly: true };
    }

    public string Name { get; }

    /// <summary>The name without case, underscores and hyphens, as documents may write it.</summary>
    public string Key { get; }

    public Type Type { get; }

    public bool IsExpected { get; }

    private bool IsCopied { get; }

    /// <summary>Only made for the members that some document fills.</summary>
    private MemberAccess Access => _access ??= MemberAccess.To(_member, Type);

    public static string KeyOf(string name) =>
        string.Create(name.Count(letter => letter is not ('_' or '-')), name, static (key, from) =>
        {
            var at = 0;
            foreach (var letter in from)
            {
                if (letter is not ('_' or '-')) key[at++] = char.ToLowerInvariant(letter);
            }
        });

    /// <summary>Finds out ahead, on any thread, how to reach the member.</summary>
    internal void Prepare() => _ = Access;

    public object? Get(object owner) => Access.Get(owner);

    public void Set(object owner, object? value) => Access.Set(owner, value);

    internal void Copy(object from, object to, ObjectCopier copier)
    {
        if (!IsCopied) return;

        if (CopyPlan.IsPlain(Type)) Access.CopyPlain(from, to);
        else Access.Set(to, copier.Carry(Access.Get(from)));
    }
}

/// <summary>All members of a class that documents fill, its own and inherited ones.</summary>
public sealed class MemberTable
{
    private const BindingFlags DECLARED = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, MemberTable> KNOWN = new();

    /// <summary>A class that is copied this often gets a compiled method for it.</summary>
    private const int OFTEN = 60;

    private readonly Type _type;
    private Action<object, object, ObjectCopier>? _copyPlan;
    private int _copies;

    private MemberTable(Type type)
    {
        Members = [.. MarkedMembersOf(type).Select(member => new DocumentMember(member))];
        _type = type;
    }

    public DocumentMember[] Members { get; }

    public static MemberTable Of(Type type) => KNOWN.GetOrAdd(type, static key => new MemberTable(key));

    /// <summary>Copies every member from the first object to the second.</summary>
    internal void Copy(object from, object to, ObjectCopier copier)
    {
        if (_copyPlan is { } plan)
        {
            plan(from, to, copier);
            return;
        }

        foreach (var member in Members) member.Copy(from, to, copier);
        if (++_copies == OFTEN) Task.Run(() => _copyPlan = CopyPlan.Compile(_type));
    }

    public DocumentMember? Find(string name)
    {
        var key = DocumentMember.KeyOf(name);
        return Array.FindLast(Members, member => member.Key == key);
    }

    /// <summary>Those of base classes first: setters may rely on them.</summary>
    internal static IEnumerable<MemberInfo> MarkedMembersOf(Type type) =>
        (type.BaseType is { } parent && parent != typeof(object) ? MarkedMembersOf(parent) : [])
            .Concat(type.GetMembers(DECLARED).Where(IsMarked));

    private static bool IsMarked(MemberInfo member) =>
        member.IsDefined(typeof(ExpectedAttribute), false) || member.IsDefined(typeof(OptionalAttribute), false);
}
