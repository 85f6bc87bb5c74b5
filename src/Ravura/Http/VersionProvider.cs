using Engine.Files;
using Newtonsoft.Json;

namespace Ravura.Http;

/// <summary>The resource "Version", with the version of the backend client that ships with the app.</summary>
public class RavuraVersion
{
    public static string OfThisApp => JsonConvert.DeserializeObject<RavuraVersion>(Resources.Load<TextAsset>("Version").Text)!.Version;

    public string Version { get; set; } = "";
}

/// <summary>Tells the version of the backend client and the version of the interface that it speaks.</summary>
public sealed class VersionProvider(string ravuraVersion)
{
    public string RavuraVersion { get; } = ravuraVersion;

    /// <summary>Major and minor number: the first part of the path of identity and text requests.</summary>
    public string ApiVersion { get; } = Version.Parse(ravuraVersion).ToString(2);
}
