using System.Text.RegularExpressions;

namespace Modules.DeepLinking;

/// <summary>
/// Reads the links of the program's web host. Each method answers null for a link of another form. What other apps append behind the
/// path, to count their visitors, changes nothing.
/// </summary>
public sealed class WebLinks(string webHost)
{
    public string? ReadNickname(string link) => Read(link, "/@([a-zA-Z0-9._@+-]+)/?(?:[a-zA-Z0-9]+)?");

    public string? ReadShareKey(string link) => Read(link, "/video/[a-z]_([a-zA-Z0-9]+)");

    public long? ReadSeasonId(string link) => long.TryParse(Read(link, "/season/([0-9]+)"), out var id) ? id : null;

    private string? Read(string link, string path) =>
        Regex.Match(link, $"^https://{Regex.Escape(webHost)}{path}(?:[?#].*)?$") is { Success: true } match ? match.Groups[1].Value : null;
}

/// <summary>The link that the program was started with, or started once more, until somebody takes it.</summary>
public sealed class LaunchLink
{
    public static LaunchLink Current => World.Current.Get<LaunchLink>();

    /// <summary>Another link has come while the program was running.</summary>
    public event Action? Changed;

    public string? Link { get; set; }

    public void Bring(string link)
    {
        Link = link;
        Changed?.Invoke();
    }
}
