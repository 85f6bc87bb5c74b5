using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine.Documents;

/// <summary>A field or property that documents fill and copies carry along.</summary>
public sealed class DocumentMember
{
    private readonly Action<object, object?> _set;
    private readonly Func<object, object?> _get;

    internal DocumentMember(MemberInfo member)
    {
        Name = member.Name;
        Key = KeyOf(member.Name);
        IsExpected = member.IsDefined(typeof(ExpectedAttribute));
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        (_get, _set) = (Getter(member), Setter(member, Type));
    }

    public string Name { get; }

    /// <summary>The name without case, underscores and hyphens, as documents may write it.</summary>
    public string Key { get; }

    public Type Type { get; }

    public bool IsExpected { get; }

    public static string KeyOf(string name) =>
        string.Create(name.Count(letter => letter is not ('_' or '-')), name, static (key, from) =>
        {
            var at = 0;
            foreach (var letter in from)
            {
                if (letter is not ('_' or '-')) key[at++] = char.ToLowerInvariant(letter);
            }
        });

    public object? Get(object owner) => _get(owner);

    public void Set(object owner, object? value) => _set(owner, value);

    private static Func<object, object?> Getter(MemberInfo member)
    {
        var owner = Expression.Parameter(typeof(object));
        var access = Expression.MakeMemberAccess(Expression.Convert(owner, member.DeclaringType!), member);
        return Expression.Lambda<Func<object, object?>>(Expression.Convert(access, typeof(object)), owner).Compile();
    }

    private static Action<object, object?> Setter(MemberInfo member, Type type)
    {
        if (member is FieldInfo { IsInitOnly: true } fixedField) return fixedField.SetValue;

        var (owner, value) = (Expression.Parameter(typeof(object)), Expression.Parameter(typeof(object)));
        var access = Expression.MakeMemberAccess(Expression.Convert(owner, member.DeclaringType!), member);
        return Expression.Lambda<Action<object, object?>>(Expression.Assign(access, Expression.Convert(value, type)), owner, value).Compile();
    }
}

/// <summary>All members of a class that documents fill, its own and inherited ones.</summary>
public sealed class MemberTable
{
    private const BindingFlags DECLARED = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, MemberTable> KNOWN = new();

    private MemberTable(Type type)
    {
        var members = new List<DocumentMember>();
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            members.InsertRange(0, level.GetMembers(DECLARED).Where(IsMarked).Select(member => new DocumentMember(member)));
        }

        Members = [.. members];
        Copy = CopyPlan.Compile(type);
    }

    public DocumentMember[] Members { get; }

    /// <summary>Copies every member from the first object to the second, through one compiled method.</summary>
    internal Action<object, object, ObjectCopier> Copy { get; }

    public static MemberTable Of(Type type) => KNOWN.GetOrAdd(type, static key => new MemberTable(key));

    public DocumentMember? Find(string name)
    {
        var key = DocumentMember.KeyOf(name);
        return Array.FindLast(Members, member => member.Key == key);
    }

    internal static IEnumerable<MemberInfo> MarkedMembersOf(Type type)
    {
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            foreach (var member in level.GetMembers(DECLARED).Where(IsMarked)) yield return member;
        }
    }

    private static bool IsMarked(MemberInfo member) =>
        member.IsDefined(typeof(ExpectedAttribute), false) || member.IsDefined(typeof(OptionalAttribute), false);
}
