/*
 * Prepares addresses, headers and JSON bodies for requests that are about to be sent.
 */
using System.Text;
using Ravura.Http;

namespace Ravura;

/// <summary>Small helpers that the backend services share.</summary>
public static partial class Extensions
{
    public static string FixUrlSlashes(this string url) => url.Replace('\\', '/');

    /// <summary>
    /// With version "v2", ".com/File" becomes ".com/v2/File"; an address that lacks ".com/" comes
    /// back unchanged.
    /// </summary>
    public static string AddApiVersion(this string url, string apiVersion) => url.Replace(".com/", $".com/{apiVersion}/");

    /// <summary>Joins two parts of an address with exactly one slash.</summary>
    public static string CombineUrls(string uri1, string uri2) => $"{uri1.TrimEnd('/')}/{uri2.TrimStart('/')}";

    public static void AddJsonContent(this HttpRequest request, string json)
    {
        // Goes into the request's common header list; ToMessage later puts it on the content,
        // since the platform refuses it among the message headers.
        request.AddHeader("Content-Type", "application/json");
        request.SetBody(Encoding.UTF8.GetBytes(json));
    }

    public static void AddHeaders(this HttpRequest request, IDictionary<string, string>? headers)
    {
        if (headers is null) return;

        foreach (var (name, value) in headers) request.AddHeader(name, value);
    }
}
