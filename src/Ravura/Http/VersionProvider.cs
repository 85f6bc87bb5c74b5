namespace Ravura.Http;

/// <summary>The version of the backend client that ships with the app.</summary>
public class RavuraVersion
{
    public string Version { get; set; } = "";
}

/// <summary>Tells the version of the backend client and the version of the interface that it speaks.</summary>
public sealed class VersionProvider(Func<RavuraVersion> loadData)
{
    private string? _ravuraVersion;
    private string? _apiVersion;

    public string RavuraVersion => _ravuraVersion ??= loadData().Version;

    /// <summary>Major and minor number: the first part of the path of identity and text requests.</summary>
    public string ApiVersion => _apiVersion ??= System.Version.Parse(RavuraVersion).ToString(2);
}
