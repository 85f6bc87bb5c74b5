using System.Diagnostics.CodeAnalysis;
using Ravura.ClientServer.Localization;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Ravura;

/// <summary>What the app reads when it starts.</summary>
public interface IStartPackRavura
{
    Task<StartPackResult<MetadataStartPack>> GetMetadataStartPackAsync(CancellationToken token = default);
    Task<StartPackResult<DefaultUserAssets>> GetUserStartupAssetsDataAsync(
        IDictionary<string, string>? headers = null, CancellationToken token = default);

    /// <summary>Brings the files into the cache that are worth having before anybody asks for them; reports progress from 0 to 1.</summary>
    Task<Result> FetchStartPackAssets(int maxConcurrentRequests, Action<float>? progressCallback = null, CancellationToken token = default);
}

/// <summary>The texts of the app; they can be read before anybody has logged in.</summary>
public interface ILocalizationRavura
{
    bool HasCached(string isoCode, [NotNullWhen(true)] out string? path);
    Task<LocalizationDataResult> GetLocalizationData(string isoCode, CancellationToken token = default);
}
