#nullable disable
namespace Ravura.Services._7Digital.Models;

/// <summary>A request to the provider of licensed music, signed by the backend.</summary>
public class UrlResult
{
    public string Url { get; set; } // with its query
    public string AuthorizationHeader { get; set; }
}
