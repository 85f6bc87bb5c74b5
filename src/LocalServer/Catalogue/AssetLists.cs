using Extensions;
using LocalServer.Economy;
using LocalServer.StartUp;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace LocalServer.Catalogue;

/// <summary>Pages of what the sample world offers for making videos, and of what the caller has bought or won of it.</summary>
public class AssetLists(WorldTables tables, Localization localization, Purchases purchases, Caller caller)
{
    /// <param name="partsOf">What an asset holds, whose names find it too.</param>
    public List<T> Find<T>(string table, AssetPage page, Func<T, bool> matches, Func<T, IEnumerable<INamed>?>? partsOf = null)
        where T : class, IEntity, INamed
    {
        var wanted = (page.Name ?? "").ToWordStart();
        return Take(table, page,
            tables.All<T>(table).Where(asset => matches(asset) && (IsWanted(asset) || partsOf?.Invoke(asset)?.Any(IsWanted) == true))
                .OrderByCloseness(page.Name, ShownName));

        // The app asks for some by their own names, whatever language the user reads.
        bool IsWanted(INamed named) => wanted(ShownName(named)) || named.Name == page.Name;

        string ShownName(INamed named) => localization.TranslateCatalogueName(named.Name ?? "", caller.Language);
    }

    /// <summary>In the order in which they were got, so that a new one comes last.</summary>
    public List<T> Own<T>(AssetStoreAssetType type, AssetPage page) where T : class, IEntity
    {
        var table = WorldTable.OF_ASSETS[type];
        return Take(table, page, purchases.IdsOf(caller.Id, type).Select(id => tables.Find<T>(table, id)).OfType<T>());
    }

    public List<T> Take<T>(string table, AssetPage page, IEnumerable<T> assets) where T : class, IEntity
    {
        // Some screens hold an id and want its record, whatever the list is narrowed to.
        if (page is { Target: { } id, TakeNext: 0, TakePrevious: 0 }) return tables.Find<T>(table, id) is { } one ? [one] : [];

        var list = assets.Select(asset => new ListedId(asset.Id, IsShown: true)).ToArray();
        return [.. new Page(page.Target, page.TakeNext, page.TakePrevious).Of(list)
            .Select(assetId => tables.Get<T>(table, assetId))];
    }
}

/// <summary>What the catalogue's lists have in common.</summary>
public record AssetPage(long? Target, int TakeNext, int TakePrevious, string? Name = null);
