/*
 * Asks the server for countries, either as an unfiltered list or one by its code, by building a
 * path under "country" and leaving the request and its result to the helpers of ServiceBase.
 */
using Ravura.Http;
using Ravura.Models.ClientServer;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer;

/// <summary>Countries and the rules that hold in them.</summary>
public interface ICountryService
{
    Task<ArrayResult<CountryInfo>> GetCountriesListAsync(CancellationToken token = default);
    Task<Result<CountryInfo>> GetCountryInfoAsync(string isoCode, CancellationToken token = default);
}

public sealed class CountryService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), ICountryService
{
    public Task<ArrayResult<CountryInfo>> GetCountriesListAsync(CancellationToken token = default) =>
        SendRequestForListModels<CountryInfo>(ConcatUrl(Host, "country"), token);

    /// <summary>
    /// The code becomes the last segment of the path just as it is given: "swe" asks for
    /// "country/swe".
    /// </summary>
    public Task<Result<CountryInfo>> GetCountryInfoAsync(string isoCode, CancellationToken token = default) =>
        SendRequestForSingleModel<CountryInfo>(ConcatUrl(Host, "country/" + isoCode), token);
}
