namespace Ravura.AssetManagerServer;

public enum OrderByType
{
    Ascend = 0,
    Descend = 1,
}

/// <summary>A part of a query that begins at a property of the entity.</summary>
public abstract class QuerySetupBase<T>
{
    protected QuerySetupBase(string rootProperty)
    {
        if (typeof(T).GetProperty(rootProperty) is null)
            throw new ArgumentException($"Type {typeof(T).Name} does not have property \"{rootProperty}\"");

        RootProperty = rootProperty;
    }

    public string RootProperty { get; }
}

/// <summary>Sorts by a property, or by one of an entity that the property leads to.</summary>
public class OrderByQuerySetup<T> : QuerySetupBase<T>
{
    public OrderByQuerySetup(string rootProperty, OrderByType orderByType) : base(rootProperty) => OrderByType = orderByType;

    public OrderByQuerySetup(string[] propertyPath, OrderByType orderByType)
        : this((propertyPath ?? throw new ArgumentException("Property path for ordering must not be null")).First(), orderByType) =>
        DeepPropertyPath = propertyPath[1..];

    public IReadOnlyList<string> DeepPropertyPath { get; } = [];

    public OrderByType OrderByType { get; }
}

/// <summary>An entity that comes with the one asked for, and those that come with it, each a property of the one before.</summary>
public class ExpandQuerySetup<T> : QuerySetupBase<T>
{
    private readonly List<string> _thenInclude = [];

    public ExpandQuerySetup(string rootProperty) : base(rootProperty)
    {
    }

    public ExpandQuerySetup(string[] propFullHierarchy)
        : this(propFullHierarchy is [var root, ..] ? root : throw new ArgumentException("Hierarchy must not be null or empty")) =>
        _thenInclude.AddRange(propFullHierarchy[1..]);

    public IReadOnlyList<string> ThenInclude => _thenInclude;

    public bool IsDeepLevel => _thenInclude.Count > 0;

    public ExpandQuerySetup<T> ThenExpand(string next)
    {
        _thenInclude.Add(next);
        return this;
    }

    public override string ToString() =>
        RootProperty + string.Concat(_thenInclude.Select(next => $"($Expand={next}")) + new string(')', _thenInclude.Count);
}
