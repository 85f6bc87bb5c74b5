/*
 * Looks up wardrobe categories by gender in the data that IDataFetcher holds, and keeps no copy.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.AssetsStoraging.Core;

public interface IWardrobeCategoriesProvider
{
    IEnumerable<WardrobeCategory> GetWardrobeCategories(long gender);

    IEnumerable<WardrobeSubCategory> GetWardrobeSubCategories(long gender);
}

/// <summary>The kinds of clothes that a gender can wear.</summary>
public sealed class WardrobeCategoriesProvider(IDataFetcher dataFetcher) : IWardrobeCategoriesProvider
{
    /// <summary>
    /// First throws InvalidOperationException when the gender has no entry, which is so for every
    /// gender until the critical data has loaded.
    /// </summary>
    public IEnumerable<WardrobeCategory> GetWardrobeCategories(long gender) =>
        dataFetcher.WardrobeCategoriesForGenders.First(entry => entry.GenderId == gender).WardrobeCategories;

    public IEnumerable<WardrobeSubCategory> GetWardrobeSubCategories(long gender) =>
        GetWardrobeCategories(gender).SelectMany(category => category.SubCategories);
}
