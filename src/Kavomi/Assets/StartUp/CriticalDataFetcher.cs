using Common.Backend;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Modules.AssetsStoraging.Core;

/// <summary>Fetches what nothing works without: the catalogue, the user's own assets and the kinds of clothes.</summary>
public sealed class CriticalDataFetcher(IRavura ravura)
{
    private bool _isForFormerUser;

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

    private ServerMirror<StartPackResult<DefaultUserAssets>> UserAssets => field ??= new ServerMirror<StartPackResult<DefaultUserAssets>>(
        token => ravura.GetUserStartupAssetsDataAsync(new Dictionary<string, string>(), token), TakeUserAssets);

    public async void Fetch()
    {
        if (IsFetched || IsFetching) return;

        IsFetching = true;
        try
        {
            do
            {
                (_isForFormerUser, IsFetchingFailed, ErrorMessage) = (false, false, null);
                await Task.WhenAll(LoadMetadata(), LoadUserAssets(), LoadWardrobeCategories());
                // They may have been reset meanwhile.
                while (DefaultUserAssets is null && !IsFetchingFailed) await LoadUserAssets();
            }
            while (IsFetchingFailed && _isForFormerUser && ravura.IsLoggedIn);
        }
        finally
        {
            IsFetching = false;
            IsFetched = !IsFetchingFailed;
        }
    }

    /// <summary>Forgets the user's assets, as when another user comes; the next fetch loads them anew.</summary>
    public void ResetDefaultUserAssets()
    {
        (DefaultUserAssets, IsFetched, _isForFormerUser) = (null, false, IsFetching);
        UserAssets.Outdate();
    }

    /// <summary>
    /// After a change: loads the user's assets anew, however often it takes. Those that are known stay until the new ones are there.
    /// </summary>
    public void RefreshUserAssets()
    {
        UserAssets.Outdate();
        _ = UserAssets.Refresh();
    }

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
        var result = await UserAssets.Read();
        if (!result.IsSuccess) Fail(result.ErrorMessage);
    }

    private void TakeUserAssets(StartPackResult<DefaultUserAssets> result)
    {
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
