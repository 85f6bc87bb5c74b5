using System.Text;

namespace Ravura.Http;

/// <summary>A server's answer, read to its end.</summary>
public sealed class HttpResponse(int statusCode, string message, IReadOnlyDictionary<string, string> headers, byte[] data)
{
    public int StatusCode { get; } = statusCode;

    /// <summary>The status in words.</summary>
    public string Message { get; } = message;

    public byte[] Data { get; } = data;

    public string DataAsText => Encoding.UTF8.GetString(Data);

    public bool IsSuccess => StatusCode is (>= 200 and <= 299) or 304;

    internal IReadOnlyDictionary<string, string> Headers { get; } = headers;

    /// <summary>The header's text, whatever the letter case of its name; several of one name are joined by ", ".</summary>
    public string? GetHeader(string name) => Headers.GetValueOrDefault(name);
}
