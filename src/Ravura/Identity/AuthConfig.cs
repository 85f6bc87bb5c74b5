/*
 * Pairs each of five environments with its identity server, whose address is the environment's
 * host joined with "auth".
 */
namespace Ravura.Authorization;

/// <summary>The identity server of one environment.</summary>
public sealed class AuthConfig(string host, QMEnvironment environment)
{
    public readonly string Host = host;
    public readonly string IdentityServerURL = Extensions.CombineUrls(host, "auth");
    public readonly QMEnvironment Environment = environment;
}

/// <summary>The identity servers of all environments.</summary>
public sealed class AuthServerConfigurations(BackendSettings settings)
{
    /// <summary>
    /// The hosts are read once, at construction, so later changes to the settings do not show here.
    /// </summary>
    private readonly AuthConfig[] _configs =
    [
        .. new[] { QMEnvironment.Develop, QMEnvironment.Production, QMEnvironment.Test, QMEnvironment.Stage, QMEnvironment.ProductionUSA }
            .Select(environment => new AuthConfig(settings.Hosts[environment], environment)),
    ];

    /// <summary>
    /// First throws an InvalidOperationException for an environment that is not in the list above.
    /// </summary>
    public AuthConfig GetConfig(QMEnvironment environment) => _configs.First(config => config.Environment == environment);
}
