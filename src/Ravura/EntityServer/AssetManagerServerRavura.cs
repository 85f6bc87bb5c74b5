/*
 * Reads and deletes entities over HTTP, and holds the request, body and answer helpers that the
 * saving methods use too. The type name of the entity makes the address, SendAsync sends the
 * request, and ReadResult picks the deserializer by the content type of the answer. An
 * unsuccessful response becomes a result with the response text as its message, while an answer of
 * an unknown type throws.
 */
using Newtonsoft.Json;
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.AssetManagerServer;

/// <summary>
/// The client of the entity server. All its work, with the copies and comparisons of models, is done off the caller's thread.
/// </summary>
internal sealed partial class AssetManagerServerRavura(
    string host, IRequestHelper requestHelper, AssetsCache assetsCache, ISerializer serializer, ModelsFileUploader modelsFileUploader)
    : IAssetManagerServerRavura
{
    private const string JSON_CONTENT_TYPE = "application/json";
    private const string PROTO_CONTENT_TYPE = "application/vnd.google.protobuf";

    public Task<SingleEntityResult<T>> GetAsync<T>(long id, CancellationToken cancellationToken = default) => Task.Run(async () =>
    {
        var response = await SendAsync(HttpMethod.Get, $"{GetBaseUrl<T>()}{id}", body: null, cancellationToken);
        return response.IsSuccess ? new SingleEntityResult<T>(ReadResult<T>(response)) : new SingleEntityResult<T>(response.DataAsText);
    }, cancellationToken);

    public Task<EntitiesResult<T>> GetAsync<T>(Query<T> query, CancellationToken cancellationToken = default) => Task.Run(async () =>
    {
        // The base address ends with a slash, which suits an id (Wardrobe/5) but has to go before
        // a query (Wardrobe?$top=10).
        var response = await SendAsync(HttpMethod.Get, GetBaseUrl<T>().TrimEnd('/') + query.BuildQuery(), body: null, cancellationToken);
        return response.IsSuccess ? new EntitiesResult<T>(ReadResult<T[]>(response)) : new EntitiesResult<T>(response.DataAsText);
    }, cancellationToken);

    public async Task<DeleteResult<T>> DeleteAsync<T>(long id, CancellationToken cancellationToken = default)
    {
        try
        {
            var response = await SendAsync(HttpMethod.Delete, $"{GetBaseUrl<T>()}{id}", body: null, cancellationToken);
            return response.IsSuccess ? new DeleteResult<T>(id) : new DeleteResult<T>(response.DataAsText);
        }
        catch (OperationCanceledException) when (cancellationToken.IsCancellationRequested)
        {
            return new CanceledDeleteResult<T>(id);
        }
    }

    private string GetBaseUrl<T>() => Extensions.CombineUrls(host.FixUrlSlashes(), typeof(T).Name + "/");

    private Task<HttpResponse> SendAsync(HttpMethod method, string url, string? body, CancellationToken token)
    {
        var request = requestHelper.CreateRequest(url, method, addToken: true, protobuf: false);
        if (body is not null) request.AddJsonContent(body);
        return request.SendAsync(token);
    }

    /// <summary>Files are left out where none were uploaded; where a file lies on this device is nobody's business.</summary>
    private string CreateStringContent<T>(object sendModel, bool ignoreFiles)
    {
        // These are the C# names of the properties, since the resolver compares them with
        // UnderlyingName and not with the camel case that is written.
        string[] ignored = ignoreFiles
            ? [nameof(FileInfo.FilePath), nameof(IFilesAttached.Files), nameof(FileInfo.State)]
            : [nameof(FileInfo.FilePath)];
        return serializer.SerializeToJson(sendModel, EntityJson.GetSettings<T>(ignored));
    }

    /// <summary>
    /// JSON is matched by its beginning, as a charset may follow the type; protobuf must match
    /// exactly. A missing header ends in the exception as well.
    /// </summary>
    private TAnswer ReadResult<TAnswer>(HttpResponse response) => response.GetHeader("Content-Type") switch
    {
        { } type when type.StartsWith(JSON_CONTENT_TYPE, StringComparison.Ordinal) =>
            serializer.DeserializeJson<TAnswer>(response.DataAsText)!,
        PROTO_CONTENT_TYPE => serializer.DeserializeProtobuf<TAnswer>(response.Data),
        var type => throw new JsonException($"The answer cannot be read, its type is \"{type}\""),
    };
}
