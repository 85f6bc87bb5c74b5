using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.AssetsStoraging.Core;

/// <summary>Fetches what nothing works without: the catalogue, the user's own assets and the kinds of clothes.</summary>
public sealed class CriticalDataFetcher(IRavura ravura)
{
    /// <summary>Raised after each try, also one that failed.</summary>
    public event Action? MetadataStartPackFetched;

    public event Action? DefaultUserAssetsFetched;

    public bool IsFetched { get; private set; }

    public bool IsFetching { get; private set; }

    public bool IsFetchingFailed { get; private set; }

    /// <summary>What the server answered to the load that failed last.</summary>
    public string? ErrorMessage { get; private set; }

    public MetadataStartPack? MetadataStartPack { get; private set; }

    public DefaultUserAssets? DefaultUserAssets { get; private set; }

    public WardrobeCategoriesForGender[]? WardrobeCategoriesForGenders { get; private set; }

    public async void Fetch()
    {
        if (IsFetched || IsFetching) return;

        (IsFetching, IsFetchingFailed, ErrorMessage) = (true, false, null);
        try
        {
            await Task.WhenAll(LoadMetadata(), LoadUserAssets(), LoadWardrobeCategories());
        }
        finally
        {
            IsFetching = false;
            IsFetched = !IsFetchingFailed;
        }
    }

    /// <summary>Has the next fetch load the user's assets anew.</summary>
    public void ResetDefaultUserAssets() => (DefaultUserAssets, IsFetched) = (null, false);

    private async Task LoadMetadata()
    {
        if (MetadataStartPack is not null) return;

        var result = await ravura.GetMetadataStartPackAsync();
        if (!result.IsSuccess) Fail(result.ErrorMessage);
        MetadataStartPack = result.Pack;
        MetadataStartPackFetched?.Invoke();
    }

    private async Task LoadUserAssets()
    {
        var result = await ravura.GetUserStartupAssetsDataAsync(new Dictionary<string, string>());
        if (!result.IsSuccess)
        {
            Fail(result.ErrorMessage);
            return;
        }

        DefaultUserAssets = result.Pack;
        DefaultUserAssetsFetched?.Invoke();
    }

    private async Task LoadWardrobeCategories()
    {
        var result = await ravura.GetWardrobeCategoriesPerGender();
        if (result.IsSuccess) WardrobeCategoriesForGenders = result.Models;
        else Fail(result.ErrorMessage);
    }

    private void Fail(string? message) => (IsFetchingFailed, ErrorMessage) = (true, message);
}
