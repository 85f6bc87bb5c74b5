using Ravura.Models.ClientServer.Assets;

namespace Filtering;

/// <summary>How a list of assets is sorted, and which prices it shows.</summary>
public record struct FilteringSetting(AssetSorting Sorting, AssetPriceFilter AssetPriceFilter)
{
    public readonly bool IsNoFiltersSetted => this == default;
}
