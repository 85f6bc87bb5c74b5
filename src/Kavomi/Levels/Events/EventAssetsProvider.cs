using Extensions;
using Models;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Finds the loaded assets of one kind that an event uses.</summary>
public interface IEventAssetsProvider
{
    DbModelType TargetType { get; }

    IAsset[] GetLoadedAssets(Event ev);
}

public interface IProviderAssetProviders
{
    IEventAssetsProvider GetAssetsProvider(DbModelType targetType);
}

/// <summary>Finds the loaded assets that an event uses.</summary>
public sealed class EventAssetsProvider(IProviderAssetProviders providers)
{
    /// <summary>Grouped by kind, in the order of the kinds.</summary>
    public IAsset[] GetLoadedAssets(Event ev, params DbModelType[] targetTypes) =>
        [.. targetTypes.SelectMany(type => providers.GetAssetsProvider(type).GetLoadedAssets(ev))];

    public ICharacterAsset[] GetCharacters(Event ev) => [.. GetLoadedAssets(ev, DbModelType.Character).Cast<ICharacterAsset>()];

    public ISetLocationAsset? GetSetLocation(Event ev) =>
        GetLoadedAssets(ev, DbModelType.SetLocation).Cast<ISetLocationAsset>().FirstOrDefault();
}
