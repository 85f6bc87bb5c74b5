using System.Reflection;

namespace Engine.Documents;

/// <summary>
/// Reads and writes one member without generating code for it: a program opens hundreds of classes at its start, and
/// compiling accessors for each of their members would take longer than all of the reading and writing.
/// </summary>
internal abstract class MemberAccess
{
    public static MemberAccess To(MemberInfo member, Type type)
    {
        var owner = member.DeclaringType!;
        if (member is not PropertyInfo property || owner.IsValueType) return new SlowAccess(member);

        // A constructor with a parameter would have a method compiled for each call of it.
        var access = (PropertyAccess)Activator.CreateInstance(typeof(PropertyAccess<,>).MakeGenericType(owner, type))!;
        access.Bind(property);
        return access;
    }

    public abstract object? Get(object owner);

    public abstract void Set(object owner, object? value);

    /// <summary>Copies a value that holds no reference into the copied tree.</summary>
    public abstract void CopyPlain(object from, object to);

    private abstract class PropertyAccess : MemberAccess
    {
        public abstract void Bind(PropertyInfo property);
    }

    private sealed class PropertyAccess<TOwner, TValue> : PropertyAccess where TOwner : class
    {
        private Func<TOwner, TValue> _get = null!;
        private Action<TOwner, TValue>? _set;

        public override void Bind(PropertyInfo property)
        {
            _get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
            _set = property.SetMethod?.CreateDelegate<Action<TOwner, TValue>>();
        }

        public override object? Get(object owner) => _get((TOwner)owner);

        public override void Set(object owner, object? value) => _set!((TOwner)owner, (TValue)value!);

        public override void CopyPlain(object from, object to) => _set!((TOwner)to, _get((TOwner)from));
    }

    private sealed class SlowAccess(MemberInfo member) : MemberAccess
    {
        public override object? Get(object owner) =>
            member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);

        public override void Set(object owner, object? value)
        {
            if (member is FieldInfo field) field.SetValue(owner, value);
            else ((PropertyInfo)member).SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        }

        public override void CopyPlain(object from, object to) => Set(to, Get(from));
    }
}
