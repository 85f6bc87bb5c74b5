using System.Text.Json;
using Newtonsoft.Json;

namespace Ravura.Authorization;

/// <summary>Where the servers are, and what this app shares with them: the settings file "backend.json".</summary>
public class BackendSettings
{
    private static readonly JsonDocumentOptions LENIENT = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>Base address of each environment. Without any, the program runs a server on this machine.</summary>
    public Dictionary<QMEnvironment, string> Hosts { get; set; } = [];

    /// <summary>The site that shows shared videos and profiles, without "https://".</summary>
    public string WebHost { get; set; } = "";

    // What follows is on the named server, unless it says otherwise.

    /// <summary>The catalogue of licensed music, and where the clips of its tracks are; both with "/" at their end.</summary>
    public string MusicProvider { get; set; } = "";
    public string MusicClips { get; set; } = "";

    /// <summary>Measures the faces of photos for new characters.</summary>
    public string SelfieService { get; set; } = "";

    /// <summary>Knows whose an invitation link is. With "/" at its end.</summary>
    public string AttributionService { get; set; } = "";

    /// <summary>Public files; one of them can close the registration. With "/" at its end.</summary>
    public string RegistrationBucket { get; set; } = "";

    /// <summary>Lets testers choose the environment on the entry page; without one nobody can.</summary>
    public string EnvironmentSelectionPassword { get; set; } = "";

    /// <summary>"Server", ":" and the secret of 72 printable characters by which the identity servers know this app.</summary>
    public string ClientIdAndSecret { get; set; } = "";

    /// <summary>32 capital letters and digits that encrypt files and the stored login. Without them, each device makes its own.</summary>
    public string EncryptionKey { get; set; } = "";

    /// <summary>16 more, for the start of each encrypted text.</summary>
    public string EncryptionVector { get; set; } = "";

    /// <summary>The first server that has an address; null when there is none.</summary>
    [JsonIgnore]
    public string? NamedServer => Hosts
        .OrderBy(host => host.Key != QMEnvironment.Production)
        .Select(host => host.Value)
        .FirstOrDefault(address => !string.IsNullOrEmpty(address));

    public static BackendSettings Read(string path) =>
        JsonConvert.DeserializeObject<BackendSettings>(File.ReadAllText(path)) ?? throw new InvalidDataException($"'{path}' is empty");

    /// <summary>Reads nothing else, for the first moments of a start: the server on this machine waits for the answer.</summary>
    public static bool NamesServer(string path)
    {
        using var settings = JsonDocument.Parse(File.ReadAllBytes(path), LENIENT);
        return settings.RootElement.TryGetProperty("hosts", out var hosts) && hosts.EnumerateObject().Any(host => host.Value.GetString() is { Length: > 0 });
    }

    /// <summary>Derives what the settings leave open from the address of one server.</summary>
    public void FillIn(string address)
    {
        address = WithSlash(address);
        if (MusicProvider == "") MusicProvider = address + "music/";
        if (MusicClips == "") MusicClips = address + "music/";
        if (SelfieService == "") SelfieService = address + "selfie/";
        if (AttributionService == "") AttributionService = address + "attribution/";
        if (RegistrationBucket == "") RegistrationBucket = address;
        foreach (var environment in Enum.GetValues<QMEnvironment>())
            Hosts[environment] = Hosts.GetValueOrDefault(environment) is { Length: > 0 } host ? WithSlash(host) : address;
    }

    private static string WithSlash(string address) => address.TrimEnd('/') + "/";
}
