/*
 * Fetches the three packs that the app starts with, each by one GET request to its own end point
 * under /start-pack/. The public methods only choose an end point and a model type;
 * GetStartPackAsync builds the request, sends it and turns the protobuf bytes into the model. The
 * outcome comes back as a StartPackResult, so a refused request is a value to check. No state is
 * kept between calls.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.StartPack;

/// <summary>The outcome of reading one of the packs with which the app starts.</summary>
public sealed class StartPackResult<T> : Result
{
    /// <summary>
    /// Only Success fills this. After Canceled or Failed it holds the default of T, which is null
    /// for a class, so check the outcome before reading it.
    /// </summary>
    public readonly T Pack = default!;

    private StartPackResult(T pack) : base(false) => Pack = pack;

    private StartPackResult(bool isCanceled) : base(isCanceled) { }

    private StartPackResult(string? errorMessage) : base(errorMessage) { }

    public static StartPackResult<T> Success(T pack) => new(pack);

    public static StartPackResult<T> Canceled() => new(isCanceled: true);

    public static StartPackResult<T> Failed(string? reason) => new(errorMessage: reason);
}

public interface IStartPackService
{
    /// <summary>The categories, types, limits and feature flags that the pages are built from.</summary>
    Task<StartPackResult<MetadataStartPack>> GetMetadataStartPackAsync(CancellationToken token = default);

    Task<StartPackResult<DefaultUserAssets>> GetUserStartupAssetsDataAsync(
        IDictionary<string, string>? headers = null, CancellationToken token = default);

    /// <summary>The files that are worth downloading before anybody asks for them.</summary>
    Task<StartPackResult<PreFetchPack>> GetPreFetchStartPackAsync(CancellationToken token = default);
}

public sealed class StartPackService(IRequestHelper requestHelper, ISerializer serializer, string host)
    : ServiceBase(host, requestHelper, serializer), IStartPackService
{
    public Task<StartPackResult<MetadataStartPack>> GetMetadataStartPackAsync(CancellationToken token = default) =>
        GetStartPackAsync<MetadataStartPack>("metadata", null, token);

    public Task<StartPackResult<DefaultUserAssets>> GetUserStartupAssetsDataAsync(
        IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        GetStartPackAsync<DefaultUserAssets>("default-user-assets", headers, token);

    public Task<StartPackResult<PreFetchPack>> GetPreFetchStartPackAsync(CancellationToken token = default) =>
        GetStartPackAsync<PreFetchPack>("pre-fetch", null, token);

    /// <summary>
    /// The end point is the last part of the path: "metadata" asks for /start-pack/metadata. It has
    /// to fit T, since T alone says how the bytes are read.
    /// </summary>
    private async Task<StartPackResult<T>> GetStartPackAsync<T>(
        string endPoint, IDictionary<string, string>? headers, CancellationToken token)
    {
        var request = RequestHelper.CreateRequest(
            ConcatUrl(Host, "/start-pack/" + endPoint), HttpMethod.Get, addToken: true, protobuf: true);
        // Null for the metadata and pre-fetch packs, and for the user assets when the caller
        // passes none.
        request.AddHeaders(headers);
        var response = await request.SendAsync(token);
        // Without success the body is taken as text, not as protobuf, and becomes the error
        // message.
        if (!response.IsSuccess) return StartPackResult<T>.Failed(response.DataAsText);

        // Large enough to hold up the frames of the start.
        return StartPackResult<T>.Success(await Task.Run(() => Serializer.DeserializeProtobuf<T>(response.Data)));
    }
}
