namespace Engine;

/// <summary>A member that a scene document must fill. Copies of an object carry it along.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ExpectedAttribute : Attribute;

/// <summary>A member that a scene document may fill. Copies of an object carry it along.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class OptionalAttribute : Attribute;

/// <summary>Components with a lower number get their callbacks earlier; the default is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>A component that is added along with this one when the object lacks it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(Type component) : Attribute
{
    public Type Component { get; } = component;
}

/// <summary>The tag by which scene documents make an object that carries this component.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ElementAttribute(string tag) : Attribute
{
    public string Tag { get; } = tag;

    /// <summary>True for elements of the 3D world, which have a plain transform.</summary>
    public bool Is3D { get; init; }
}

/// <summary>A component that a document puts on an object by setting one of its members there, without naming the class.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ImpliedAttribute : Attribute;

/// <summary>A component that downloaded bundles may use. All others are refused there.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class DownloadableAttribute : Attribute;
