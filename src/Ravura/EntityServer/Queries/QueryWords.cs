/*
 * Translates the enum values of a query into the words the server knows; a value without an arm
 * throws KeyNotFoundException, so a new enum member needs its arm here before a query can use it.
 */
namespace Ravura.AssetManagerServer;

/// <summary>What the server calls the parts of a query.</summary>
internal static class QueryWords
{
    public static string GetName(this FilterType filterType) => filterType switch
    {
        FilterType.GreatThan => "gt",
        FilterType.LessThan => "lt",
        FilterType.Equals => "eq",
        FilterType.GreatThanOrEquals => "ge",
        FilterType.LessThanOrEquals => "le",
        FilterType.StartWith => "startswith",
        FilterType.EndWith => "endswith",
        FilterType.Contains => "contains",
        _ => throw new KeyNotFoundException($"There is no filter {filterType}"),
    };

    public static string GetName(this LogicalOperator logicalOperator) => logicalOperator switch
    {
        LogicalOperator.And => "and",
        LogicalOperator.Or => "or",
        _ => throw new KeyNotFoundException($"There is no operator {logicalOperator}"),
    };

    /// <summary>
    /// With just two members, the last arm is reached by a cast such as (OrderByType)2, which
    /// throws instead of falling back to a direction.
    /// </summary>
    public static string GetName(this OrderByType order) => order switch
    {
        OrderByType.Ascend => "asc",
        OrderByType.Descend => "desc",
        _ => throw new KeyNotFoundException($"There is no order {order}"),
    };
}
