using Newtonsoft.Json;
using Ravura.Http;
using Ravura.Results;

namespace Ravura.Authorization;

/// <summary>Which versions of this client an environment still works with.</summary>
public class SupportedVersions
{
    public string? RavuraMinVersion { get; set; }
    public string? RavuraMaxVersion { get; set; }
    public int KavomiMinBuild { get; set; }
    public int KavomiMaxBuild { get; set; }
    public string? KavomiMinVersion { get; set; }
    public string? KavomiMaxVersion { get; set; }
}

public sealed class EnvironmentCompatibilityResult : Result
{
    public EnvironmentCompatibilityResult(QMEnvironment environment, bool isCompatibleWithRavura, SupportedVersions? supportedVersions)
        : base(false) =>
            (Environment, IsCompatibleWithRavura, SupportedVersions) = (environment, isCompatibleWithRavura, supportedVersions);

    public EnvironmentCompatibilityResult(QMEnvironment environment, string errorMessage) : base(errorMessage) => Environment = environment;

    public QMEnvironment Environment { get; }

    public bool IsCompatibleWithRavura { get; }

    public SupportedVersions? SupportedVersions { get; }
}

public interface ICompatibilityService
{
    Task<ArrayResult<EnvironmentCompatibilityResult>> GetEnvironmentsCompatibilityData();
    Task<EnvironmentCompatibilityResult> GetEnvironmentCompatibilityData(QMEnvironment environment);
}

/// <summary>Asks environments, before anybody logs in, whether they accept this version of the client.</summary>
public sealed class CompatibilityService(
    HttpTransport transport, string ravuraVersion, string apiVersion, IReadOnlyDictionary<QMEnvironment, string> environmentsUrls)
    : ICompatibilityService
{
    private const string END_POINT = "api/Client/SupportedVersions";

    /// <summary>The start of the app waits for this answer.</summary>
    private static readonly TimeSpan LIMIT = TimeSpan.FromSeconds(30);

    public async Task<ArrayResult<EnvironmentCompatibilityResult>> GetEnvironmentsCompatibilityData() =>
        new(await Task.WhenAll(Enum.GetValues<QMEnvironment>().Select(GetEnvironmentCompatibilityData)));

    public async Task<EnvironmentCompatibilityResult> GetEnvironmentCompatibilityData(QMEnvironment environment)
    {
        var url = Extensions.CombineUrls(environmentsUrls[environment].AddApiVersion(apiVersion), END_POINT);
        try
        {
            var response = await new HttpRequest(transport, new Uri(url), HttpMethod.Get) { Timeout = LIMIT, UseResponseCache = false }.SendAsync();
            if (response.StatusCode >= 400) return new EnvironmentCompatibilityResult(environment, response.DataAsText);

            var versions = JsonConvert.DeserializeObject<SupportedVersions>(response.DataAsText)
                ?? throw new InvalidDataException("The server named no versions");
            return new EnvironmentCompatibilityResult(
                environment, IsCompatible(ravuraVersion, versions.RavuraMinVersion, versions.RavuraMaxVersion), versions);
        }
        catch (JsonReaderException)
        {
            // A server that no longer speaks this language: the app is outdated.
            return new EnvironmentCompatibilityResult(environment, isCompatibleWithRavura: false, supportedVersions: null);
        }
        catch (Exception e)
        {
            return new EnvironmentCompatibilityResult(environment, e.Message);
        }
    }

    private static bool IsCompatible(string targetVersion, string? minVersion, string? maxVersion)
    {
        var target = Version.Parse(targetVersion);
        return target >= Version.Parse(minVersion!) && (string.IsNullOrEmpty(maxVersion) || target <= Version.Parse(maxVersion));
    }
}
