/*
 * Serves the first reads of an app run: start pack data, pre-fetched files, countries and
 * localized texts. Start pack calls go through Ask, while country and text calls go through
 * AskForAnybody. BuildStartUpServices sets the start pack and country services from the hosts.
 * GetCountryInfoAsync can also make the country service on demand, and SetupLocalizationService
 * makes the text service on first use and again whenever the wanted environment changes.
 */
using System.Diagnostics.CodeAnalysis;
using Ravura.Authorization;
using Ravura.ClientServer;
using Ravura.ClientServer.Localization;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Ravura;

/// <summary>What is read when the app starts, some of it before anybody has logged in.</summary>
public sealed partial class ServerRavura
{
    private IStartPackService? _startPackService;
    private ILocalizationService? _localizationService;
    private ICountryService? _countryService;

    public Task<StartPackResult<MetadataStartPack>> GetMetadataStartPackAsync(CancellationToken token = default) =>
        Ask(_startPackService, service => service.GetMetadataStartPackAsync(token), token);

    public Task<StartPackResult<DefaultUserAssets>> GetUserStartupAssetsDataAsync(
        IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        Ask(_startPackService, service => service.GetUserStartupAssetsDataAsync(headers, token), token);

    /// <summary>
    /// Runs in two steps: the pre-fetch list comes first, and only if that succeeds is its Pack
    /// handed to the asset service. Otherwise the list's own result is returned unchanged.
    /// progressCallback is passed to the second step only, so it reports nothing while the list is
    /// loading.
    /// </summary>
    public async Task<Result> FetchStartPackAssets(
        int maxConcurrentRequests, Action<float>? progressCallback = null, CancellationToken token = default)
    {
        var preFetch = await Ask(_startPackService, service => service.GetPreFetchStartPackAsync(token), token);
        return preFetch.IsSuccess
            ? await Ask(_assetService, files => files.FetchAssets(preFetch.Pack, maxConcurrentRequests, progressCallback, token), token)
            : preFetch;
    }

    public bool HasCached(string isoCode, [NotNullWhen(true)] out string? path) => SetupLocalizationService().HasCached(isoCode, out path);

    public Task<LocalizationDataResult> GetLocalizationData(string isoCode, CancellationToken token = default) =>
        AskForAnybody(SetupLocalizationService(), service => service.GetLocalizationData(isoCode, token), token);

    public Task<ArrayResult<CountryInfo>> GetCountriesListAsync(CancellationToken token = default) =>
        AskForAnybody(_countryService, service => service.GetCountriesListAsync(token), token);

    /// <summary>Works during sign-up too: then the identity server tells where to ask.</summary>
    public async Task<Result<CountryInfo>> GetCountryInfoAsync(string isoCode, CancellationToken token = default)
    {
        if (_countryService is null)
        {
            var urls = await AskIdentity(auth => auth.GetServicesUrls(token), token);
            if (urls.IsError) return Result<CountryInfo>.Error(urls.ErrorMessage);
            if (urls.IsRequestCanceled || token.IsCancellationRequested) return Result<CountryInfo>.Cancelled();

            // BuildStartUpServices or a parallel call may have filled the field during the await,
            // so ??= keeps that instance. The new service stays in the field, and
            // GetCountriesListAsync then uses it too.
            _countryService ??= new CountryService(Extensions.CombineUrls(urls.Model.Client, "api"), _requestHelper, _serializer);
        }
        return await AskForAnybody(_countryService, service => service.GetCountryInfoAsync(isoCode, token), token);
    }

    private void BuildStartUpServices(IHostProvider hosts)
    {
        _startPackService = new StartPackService(_requestHelper, _serializer, hosts.ClientServerHost);
        _countryService = new CountryService(hosts.ClientServerHost, _requestHelper, _serializer);
    }

    /// <summary>The texts lie on the environment's own host, so that the login page can be read.</summary>
    private ILocalizationService SetupLocalizationService()
    {
        // When nobody is logged in, the last environment logged into comes first, and Environment
        // is used only if that is null.
        var environment = IsLoggedIn ? Environment : LastLoggedEnvironment ?? Environment;
        if (_localizationService?.Environment == environment) return _localizationService;

        // Host and ApiVersion are joined without a separator, so Host has to end with its own
        // slash.
        var host = $"{_authServerConfigurations.GetConfig(environment).Host}{_versionProvider.ApiVersion}/client/api/";
        return _localizationService = new LocalizationService(host, _requestHelper, _serializer, CacheFolder, environment);
    }
}
