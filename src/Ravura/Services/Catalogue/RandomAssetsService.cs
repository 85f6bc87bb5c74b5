/*
 * Asks for one random set location setup that suits a number of characters, with the url built by
 * AssetServiceBase and the answer read as a single model.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

public interface IRandomAssetsService
{
    /// <summary>A set location and places in it for so many characters.</summary>
    Task<Result<RandomSetLocationSetup>> GetRandomSetLocationSetup(int characterCount, CancellationToken token = default);
}

public sealed class RandomAssetsService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IRandomAssetsService
{
    /// <summary>
    /// The query calls the count characterNumber, unlike the argument, so renaming the argument
    /// must leave the url text alone.
    /// </summary>
    public Task<Result<RandomSetLocationSetup>> GetRandomSetLocationSetup(int characterCount, CancellationToken token = default) =>
        SendRequestForSingleModel<RandomSetLocationSetup>(BuildUrl($"random-scene?characterNumber={characterCount}"), token);
}
