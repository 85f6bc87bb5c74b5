/*
 * Compares types with open generic definitions by trying the type itself, then its interfaces,
 * then recursing into its base type.
 */
using System.Diagnostics.CodeAnalysis;

namespace Extensions;

/// <summary>Tells whether a type is, derives from or implements a generic type.</summary>
public static class TypeExtensions
{
    public static bool IsAssignableToGenericType(
        [NotNullWhen(true)] this Type? givenType, [NotNullWhen(true)] Type? genericType)
    {
        // This also ends the recursion, since object and interfaces have no base type.
        if (givenType is null || genericType is null) return false;

        return givenType == genericType
            || givenType.MapsToGenericTypeDefinition(genericType)
            || givenType.HasInterfaceThatMapsToGenericTypeDefinition(genericType)
            || givenType.BaseType.IsAssignableToGenericType(genericType);
    }

    /// <summary>
    /// List&lt;int&gt; matches the definition List&lt;&gt;, but not List&lt;int&gt;; that pair is
    /// caught by the equality check in IsAssignableToGenericType.
    /// </summary>
    public static bool MapsToGenericTypeDefinition(this Type givenType, Type genericType) =>
        genericType.IsGenericTypeDefinition && givenType.IsGenericType && givenType.GetGenericTypeDefinition() == genericType;

    public static bool HasInterfaceThatMapsToGenericTypeDefinition(this Type givenType, Type genericType) =>
        givenType.GetInterfaces().Any(type => type.IsGenericType && type.GetGenericTypeDefinition() == genericType);
}
