namespace Ravura.Http;

/// <summary>Makes every request of a backend session, so that all carry the same session, token, format and version headers.</summary>
public interface IRequestHelper
{
    AuthToken? Token { get; }

    /// <summary>Requests and clients made from now on carry this token; null takes it away.</summary>
    /// <param name="token">What the server knows the user by.</param>
    /// <param name="renewal">For requests that come too late for the token.</param>
    void SetToken(AuthToken? token, TokenRenewal? renewal = null);

    HttpRequest CreateRequest(Uri uri, HttpMethod method, bool addToken, bool protobuf);

    HttpRequest CreateRequest(string url, HttpMethod method, bool addToken, bool protobuf);

    /// <summary>For servers of others, who are to learn nothing of the session: it carries only what the caller adds.</summary>
    HttpRequest CreateOutsideRequest(string url);

    /// <summary>A client for file transfers and for servers outside the backend; its maker disposes it.</summary>
    HttpClient CreateClient(bool addToken, bool addRetryPolicy);
}
