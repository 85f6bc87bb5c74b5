/*
 * Builds, with expression trees, a delegate that copies the marked members of one object onto
 * another of the same class. IsPlain divides the members: plain values are assigned directly,
 * while the rest go through ObjectCopier.Carry and are cast back to their type. Compile does not
 * store its result, so a caller that needs it again has to keep it.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine.Documents;

/// <summary>Compiles, for one class, the method that copies all its marked members.</summary>
internal static class CopyPlan
{
    private static readonly MethodInfo CARRY = typeof(ObjectCopier).GetMethod(nameof(ObjectCopier.Carry))!;

    private static readonly ConcurrentDictionary<Type, bool> PLAIN = new();

    public static Action<object, object, ObjectCopier> Compile(Type type)
    {
        var (from, to) = (Expression.Parameter(typeof(object)), Expression.Parameter(typeof(object)));
        var copier = Expression.Parameter(typeof(ObjectCopier));
        var steps = new List<Expression>();
        foreach (var member in MemberTable.MarkedMembersOf(type))
        {
            // A readonly field cannot be the target of an assignment expression, so it keeps what
            // the target object already holds.
            if (member is FieldInfo { IsInitOnly: true }) continue;

            var valueType = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
            var source = Expression.MakeMemberAccess(Expression.Convert(from, member.DeclaringType!), member);
            var target = Expression.MakeMemberAccess(Expression.Convert(to, member.DeclaringType!), member);
            var value = IsPlain(valueType)
                ? (Expression)source
                : Expression.Convert(Expression.Call(copier, CARRY, Expression.Convert(source, typeof(object))), valueType);
            steps.Add(Expression.Assign(target, value));
        }

        steps.Add(Expression.Empty());
        return Expression.Lambda<Action<object, object, ObjectCopier>>(Expression.Block(steps), from, to, copier).Compile();
    }

    /// <summary>Values that hold no reference into the copied tree.</summary>
    public static bool IsPlain(Type type) =>
        type == typeof(string) || type.IsPrimitive || type.IsEnum || (type.IsValueType && PLAIN.GetOrAdd(type, HasPlainFields));

    /// <summary>
    /// A struct is plain only when its fields are, at every depth: two floats pass, a float beside
    /// an object reference does not.
    /// </summary>
    private static bool HasPlainFields(Type type) =>
        type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(field => IsPlain(field.FieldType));
}
