using System.Diagnostics.CodeAnalysis;
using Ravura.ClientServer.Localization;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Ravura;

/// <summary>What the app reads when it starts.</summary>
public interface IStartPackRavura
{
    Task<StartPackResult<MetadataStartPack>> GetMetadataStartPackAsync(CancellationToken token = default);
    Task<StartPackResult<DefaultUserAssets>> GetUserStartupAssetsDataAsync(
        IDictionary<string, string>? headers = null, CancellationToken token = default);
}

/// <summary>The texts of the app; they can be read before anybody has logged in.</summary>
public interface ILocalizationRavura
{
    bool HasCached(string isoCode, [NotNullWhen(true)] out string? path);
    Task<LocalizationDataResult> GetLocalizationData(string isoCode, CancellationToken token = default);
}
