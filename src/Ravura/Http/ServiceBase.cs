using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Http;

/// <summary>An answer that can report a refusal although the request itself went well.</summary>
public interface IOkResponse
{
    bool Ok { get; }
    string? ErrorMessage { get; }
}

/// <summary>
/// Base of the services that talk to one server: one operation for each shape of request, whose answer becomes a result.
/// When no answer comes, or none that can be read, the operation ends with the exception. Answers are read on a worker thread,
/// since a page of videos would cost the caller a frame.
/// </summary>
public abstract class ServiceBase
{
    private readonly string _host = "";
    private readonly ChangeQueue _changes = new();

    protected ServiceBase(IRequestHelper requestHelper, ISerializer serializer) =>
        (RequestHelper, Serializer) = (requestHelper, serializer);

    protected ServiceBase(string host, IRequestHelper requestHelper, ISerializer serializer) : this(requestHelper, serializer) =>
        _host = host;

    protected virtual string Host => _host;

    protected IRequestHelper RequestHelper { get; }

    protected ISerializer Serializer { get; }

    protected virtual string SerializeToJson(object obj) => Serializer.SerializeToJson(obj);

    protected virtual T? DeserializeJson<T>(string json) => Serializer.DeserializeJson<T>(json);

    protected static string ConcatUrl(string url1, string url2) => Extensions.CombineUrls(url1, url2);

    protected async Task<ArrayResult<T>> SendRequestForListModels<T>(
        string url, CancellationToken token, object? body = null, IDictionary<string, string>? headers = null)
    {
        var request = CreateRequest(url, body is null ? HttpMethod.Get : HttpMethod.Post, body, protobuf: true);
        request.AddHeaders(headers);
        var response = await request.SendAsync(token).ConfigureAwait(false);
        return response.IsSuccess
            ? new ArrayResult<T>(Serializer.DeserializeProtobuf<T[]>(response.Data))
            : new ArrayResult<T>(response.DataAsText, response.StatusCode);
    }

    protected async Task<Result<T>> SendRequestForSingleModel<T>(
        string url, CancellationToken token, bool notFoundAsEmptySuccess = false, object? body = null, bool useProtobuf = true)
    {
        var response = await SendAsync(body is null ? HttpMethod.Get : HttpMethod.Post, url, body, useProtobuf, token)
            .ConfigureAwait(false);
        if (notFoundAsEmptySuccess && response.StatusCode == 404) return Result<T>.Success(default!);
        if (!response.IsSuccess) return Result<T>.Error(response.DataAsText, response.StatusCode);

        return Result<T>.Success(useProtobuf
            ? Serializer.DeserializeProtobuf<T>(response.Data)
            : DeserializeJson<T>(response.DataAsText)!);
    }

    protected async Task<CountResult> SendRequestForCountModel(string url, CancellationToken token)
    {
        var response = await SendAsync(HttpMethod.Get, url, token: token).ConfigureAwait(false);
        return response.IsSuccess
            ? CountResult.Success(DeserializeJson<int>(response.DataAsText))
            : CountResult.Error(response.DataAsText, response.StatusCode);
    }

    protected Task<Result<TResponse>> SendPostRequest<TResponse>(string url, object? body = null) =>
        ReadModel<TResponse>(SendAsync(HttpMethod.Post, url, body));

    protected Task<Result<TResponse>> SendPutRequest<TResponse>(string url, object? body = null) =>
        ReadModel<TResponse>(SendAsync(HttpMethod.Put, url, body));

    protected Task<Result> SendPostRequest(string url, object? body = null) => ReadOutcome(SendAsync(HttpMethod.Post, url, body));

    protected Task<Result> SendPutRequest(string url, object? body = null) => ReadOutcome(SendAsync(HttpMethod.Put, url, body));

    protected Task<Result> SendPatchRequest(string url, object? body = null) => ReadOutcome(SendAsync(HttpMethod.Patch, url, body));

    /// <summary>What is gone counts as deleted: who asks again may only have lost the first answer.</summary>
    protected async Task<Result> SendDeleteRequest(string url, IDictionary<string, string>? headers = null)
    {
        var answer = await ReadOutcome(SendAsync(HttpMethod.Delete, url, headers: headers)).ConfigureAwait(false);
        return answer.IsGone ? new SuccessResult() : answer;
    }

    /// <summary>For changes that pay or add something. When no answer comes and the user tries again, it is still the same one.</summary>
    protected Task<Result<TResponse>> SendOnce<TResponse>(string url, object? body = null) =>
        ReadModel<TResponse>(SendOnceAsync(url, body, DescribeChange(body)));

    protected Task<Result> SendOnce(string url, object? body = null, HttpMethod? method = null) =>
        ReadOutcome(SendOnceAsync(url, body, DescribeChange(body), method: method));

    /// <param name="change">What is added or paid, in the same words at each try.</param>
    protected Task<HttpResponse> SendOnceAsync(string url, object? body, string change, bool protobuf = false, HttpMethod? method = null)
    {
        var request = CreateRequest(url, method ?? HttpMethod.Post, body, protobuf);
        request.OnlyOnce = change;
        return request.SendAsync();
    }

    /// <inheritdoc cref="HttpRequest.Settle" />
    protected void Settle(string url) => CreateRequest(url, HttpMethod.Post).Settle();

    protected string DescribeChange(object? body) => body is null ? "" : SerializeToJson(body);

    /// <summary>For changes that the next tap may take back.</summary>
    protected Task<T> SendInTurn<T>(string target, Func<Task<T>> send) => _changes.Send(target, send);

    /// <summary>For answers of another shape.</summary>
    protected Task<HttpResponse> SendAsync(
        HttpMethod method, string url, object? body = null, bool protobuf = false, CancellationToken token = default,
        IDictionary<string, string>? headers = null)
    {
        var request = CreateRequest(url, method, body, protobuf);
        request.AddHeaders(headers);
        return request.SendAsync(token);
    }

    private async Task<Result<TResponse>> ReadModel<TResponse>(Task<HttpResponse> exchange)
    {
        var response = await exchange.ConfigureAwait(false);
        if (!response.IsSuccess) return Result<TResponse>.Error(response.DataAsText, response.StatusCode);

        var model = DeserializeJson<TResponse>(response.DataAsText);
        return model is IOkResponse { Ok: false } refusal
            ? Result<TResponse>.Error(refusal.ErrorMessage, response.StatusCode)
            : Result<TResponse>.Success(model!);
    }

    private static async Task<Result> ReadOutcome(Task<HttpResponse> exchange)
    {
        var response = await exchange.ConfigureAwait(false);
        return response.IsSuccess ? new SuccessResult() : new ErrorResult(response.DataAsText, response.StatusCode);
    }

    private HttpRequest CreateRequest(string url, HttpMethod method, object? body = null, bool protobuf = false)
    {
        var request = RequestHelper.CreateRequest(url, method, addToken: true, protobuf);
        if (body is not null) request.AddJsonContent(SerializeToJson(body));
        return request;
    }
}

/// <summary>Base of the services that read the catalogue of assets.</summary>
public abstract class AssetServiceBase(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer)
{
    private const string RootEndPoint = "assets";

    protected string BuildUrl(string assetTypeEndPoint) => ConcatUrl(Host, $"{RootEndPoint}/{assetTypeEndPoint}");
}
