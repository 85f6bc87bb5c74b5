/*
 * Builds the text of a filter for the query string, with its spaces already written as %20. A
 * FilterSetup writes its own condition and those joined to it in one flat row; a
 * ComplexFilterSetup joins several such rows and puts brackets around them. Text is only made when
 * the query is built, so changes to a filter up to then still count.
 */
using System.Globalization;

namespace Ravura.AssetManagerServer;

public enum FilterType
{
    GreatThan = 0,
    LessThan = 1,
    Equals = 2,
    GreatThanOrEquals = 3,
    LessThanOrEquals = 4,
    StartWith = 5,
    EndWith = 6,
    Contains = 7,
}

public enum LogicalOperator
{
    And = 0,
    Or = 1,
}

/// <summary>A condition on one field, with others joined to it.</summary>
public class FilterSetup
{
    private readonly List<(LogicalOperator Operator, FilterSetup Filter)> _filterChains = [];

    /// <summary>
    /// Leaves the field name empty, and Query.SetFilters refuses such a filter until a name is set.
    /// </summary>
    public FilterSetup()
    {
    }

    public FilterSetup(string fieldName, FilterType filterType, object? filterValue, bool caseSensitive = false)
    {
        FieldName = fieldName;
        FilterType = filterType;
        FilterValue = filterValue;
        CaseSensitive = caseSensitive;
    }

    public string FieldName { get; set; } = "";
    public FilterType FilterType { get; set; }
    public object? FilterValue { get; set; }

    /// <summary>Only the searches within a text ask for it.</summary>
    public bool CaseSensitive { get; set; }

    /// <summary>
    /// ComplexFilterSetup reads this to decide whether a group needs brackets.
    /// </summary>
    public int ConditionsCount => 1 + _filterChains.Count;

    /// <summary>Of the added filter only its own condition counts, not those joined to it.</summary>
    public FilterSetup AppendAnd(FilterSetup filterSetup) => Append(LogicalOperator.And, filterSetup);

    /// <inheritdoc cref="AppendAnd(FilterSetup)"/>
    public FilterSetup AppendOr(FilterSetup filterSetup) => Append(LogicalOperator.Or, filterSetup);

    public FilterSetup AppendAnd(string fieldName, FilterType filterType, object? filterValue, bool caseSensitive) =>
        AppendAnd(new FilterSetup(fieldName, filterType, filterValue, caseSensitive));

    public FilterSetup AppendOr(string fieldName, FilterType filterType, object? filterValue, bool caseSensitive) =>
        AppendOr(new FilterSetup(fieldName, filterType, filterValue, caseSensitive));

    /// <summary>
    /// No brackets are written here, so where And and Or are mixed, the server's precedence
    /// decides. Groups that must hold together belong in a ComplexFilterSetup.
    /// </summary>
    public override string ToString() =>
        BuildCondition() + string.Concat(_filterChains.Select(next => $"%20{next.Operator.GetName()}%20{next.Filter.BuildCondition()}"));

    /// <summary>
    /// Changes this filter and returns it, so in a.AppendAnd(b).AppendOr(c) both b and c are joined
    /// to a.
    /// </summary>
    private FilterSetup Append(LogicalOperator logicalOperator, FilterSetup filter)
    {
        _filterChains.Add((logicalOperator, filter));
        return this;
    }

    private string BuildCondition()
    {
        var word = FilterType.GetName();
        if (FilterType is not (FilterType.StartWith or FilterType.EndWith or FilterType.Contains))
            return $"{FieldName}%20{word}%20{BuildValue()}";

        // Both sides are put in lower case, the field by the server and the text here, so that
        // case does not matter.
        if (!CaseSensitive) return $"{word}(tolower({FieldName}),'{Escape((FilterValue as string)?.ToLowerInvariant())}')";

        // The type of the value is checked only now, so a wrong one throws when the query is built
        // and not when it is set.
        return FilterValue is string text
            ? $"{word}({FieldName},'{Escape(text)}')"
            : throw new InvalidOperationException("Case sensitive can be applied only for string");
    }

    /// <summary>
    /// The invariant culture keeps 1.5 from becoming 1,5 on some devices, and booleans are spelled
    /// out because C# would write True. Texts are quoted after escaping: O'Neil becomes
    /// 'O%27%27Neil'.
    /// </summary>
    private string? BuildValue() => FilterValue switch
    {
        string text => $"'{Escape(text)}'",
        DateTime time => time.ToString("yyyy-MM-ddTHH:mm:ss", CultureInfo.InvariantCulture) + "Z",
        bool flag => flag ? "true" : "false",
        _ => Convert.ToString(FilterValue, CultureInfo.InvariantCulture),
    };

    /// <summary>So that a text can neither end its quotes nor begin another part of the query.</summary>
    private static string Escape(string? text) => Uri.EscapeDataString((text ?? "").Replace("'", "''"));
}

/// <summary>Groups of conditions, each within brackets of its own.</summary>
public class ComplexFilterSetup(FilterSetup filter)
{
    private readonly List<(LogicalOperator Operator, FilterSetup Filter)> _appendConditions = [];

    public ComplexFilterSetup AppendAnd(FilterSetup filter) => Append(LogicalOperator.And, filter);

    public ComplexFilterSetup AppendOr(FilterSetup filter) => Append(LogicalOperator.Or, filter);

    internal string BuildQuery() =>
        BuildGroup(filter) + string.Concat(_appendConditions.Select(next => $"%20{next.Operator.GetName()}%20{BuildGroup(next.Filter)}"));

    private ComplexFilterSetup Append(LogicalOperator logicalOperator, FilterSetup filter)
    {
        _appendConditions.Add((logicalOperator, filter));
        return this;
    }

    /// <summary>
    /// A single condition stands without brackets; two or more get one pair around the row.
    /// </summary>
    private static string BuildGroup(FilterSetup group) => group.ConditionsCount > 1 ? $"({group})" : group.ToString();
}
