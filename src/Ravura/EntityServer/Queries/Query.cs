/*
 * Collects the parts of a query through its setters, and BuildQuery joins those that were set into
 * the text that GetAsync puts after the address. Field names are checked against the public
 * properties of T in several setters. Selection and simple filters log a bad name and keep what
 * was set before, whereas ExpandField throws. Simple and complex filters exclude each other, which
 * is checked only when the query is built.
 */
using Engine;

namespace Ravura.AssetManagerServer;

/// <summary>Which entities of a type are asked for, in which order, and what of them.</summary>
public class Query<T>
{
    private const string ALL_FIELDS_SIGN = "*";

    private readonly List<ExpandQuerySetup<T>> _expands = [];

    /// <summary>
    /// SetOrderBy and SetDeepOrderBy both write this, so the last call wins.
    /// </summary>
    private OrderByQuerySetup<T>? _orderBy;
    private FilterSetup? _filter;
    private ComplexFilterSetup? _complexFilter;

    public string[]? SelectedFieldsName { get; private set; }

    public int? MaxTop { get; private set; }

    public int? Skip { get; private set; }

    public void SetSelectedFieldsNames(params string[] fieldNames)
    {
        if (fieldNames is null or [])
        {
            Log.Warning("Trying to set NULL or EMPTY selected fields list");
            return;
        }

        // The star is accepted only alone: beside other names it is looked up as a property, and
        // the call is refused.
        if (fieldNames is not [ALL_FIELDS_SIGN] && Array.Find(fieldNames, name => !HasField(name)) is { } unknown)
        {
            LogUnknownField(unknown);
            return;
        }

        SelectedFieldsName = fieldNames;
    }

    public void SetOrderBy(string fieldName, OrderByType type) => _orderBy = new OrderByQuerySetup<T>(fieldName, type);

    public void SetDeepOrderBy(string[] fieldHierarchyPath, OrderByType type) =>
        _orderBy = new OrderByQuerySetup<T>(fieldHierarchyPath, type);

    /// <summary>All of them must hold. The others are joined to the first.</summary>
    public void SetFilters(params FilterSetup[] filters)
    {
        if (filters is null or [])
        {
            Log.Warning("Trying to set NULL or Empty filter list");
            return;
        }

        if (Array.Find(filters, filter => !HasField(filter.FieldName)) is { } unknown)
        {
            LogUnknownField(unknown);
            return;
        }

        // Runs after the check, so a refused call joins nothing. It changes the first filter
        // itself, and passing that filter in again would join the others once more.
        foreach (var filter in filters[1..]) filters[0].AppendAnd(filter);
        _filter = filters[0];
    }

    /// <summary>
    /// Null takes the complex filter away again; a simple one can be replaced but not cleared.
    /// </summary>
    public void SetFilters(ComplexFilterSetup? complexFilter) => _complexFilter = complexFilter;

    public ExpandQuerySetup<T> ExpandField(string fieldName)
    {
        if (!HasField(fieldName)) throw new ArgumentException($"Type {typeof(T).Name} has no property {fieldName}");
        // Repeated calls for one field return the same setup, so its settings add up. Deep
        // expansions are passed over here, whereas SetExpandFieldsNames adds nothing if the field
        // has an expansion of either kind.
        if (_expands.Find(expand => expand.RootProperty == fieldName && !expand.IsDeepLevel) is { } known) return known;

        var setup = new ExpandQuerySetup<T>(fieldName);
        _expands.Add(setup);
        return setup;
    }

    public void ExpandField(ExpandQuerySetup<T> setup) => _expands.Add(setup);

    public void ExpandFields(params ExpandQuerySetup<T>[] setups) => _expands.AddRange(setups);

    public void SetExpandFieldsNames(params string[] fieldNames)
    {
        if (fieldNames is null or []) throw new ArgumentException("Trying set NULL or Empty fields names list for expanding filter");

        foreach (var name in fieldNames)
        {
            if (!_expands.Exists(expand => expand.RootProperty == name)) _expands.Add(new ExpandQuerySetup<T>(name));
        }
    }

    public void SetMaxTop(int val) => MaxTop = val;

    /// <summary>
    /// A negative value becomes 0, which still writes $skip=0.
    /// </summary>
    public void SetSkip(int val) => Skip = Math.Max(val, 0);

    /// <summary>
    /// Parts that were not set are null and drop out: a top of 10 and a skip of 20 give
    /// ?$top=10&amp;$skip=20, and an empty query gives only the question mark.
    /// </summary>
    protected internal virtual string BuildQuery()
    {
        string?[] parts =
        [
            SelectedFieldsName is { } fields ? $"$select={string.Join(',', fields)}" : null,
            _orderBy is { } order
                ? $"$OrderBy={string.Join('/', order.DeepPropertyPath.Prepend(order.RootProperty))}%20{order.OrderByType.GetName()}"
                : null,
            BuildFilter() is { } filter ? $"$Filter={filter}" : null,
            _expands.Count > 0 ? $"$Expand={string.Join(',', _expands)}" : null,
            MaxTop is { } top ? $"$top={top}" : null,
            Skip is { } skip ? $"$skip={skip}" : null,
        ];
        return "?" + string.Join('&', parts.Where(part => part is not null));
    }

    private string? BuildFilter()
    {
        if (_filter is not null && _complexFilter is not null)
            throw new InvalidOperationException("Please user deprecated filters OR new filter builder, but not together");

        return _filter?.ToString() ?? _complexFilter?.BuildQuery();
    }

    /// <summary>
    /// Finds public properties by their exact C# name, so case counts and a camel case name fails.
    /// </summary>
    private static bool HasField(string name) => typeof(T).GetProperty(name) is not null;

    private static void LogUnknownField(object field) =>
        Log.Error($"Can't create query for type {typeof(T).FullName} . Field {field} does not exist");
}
