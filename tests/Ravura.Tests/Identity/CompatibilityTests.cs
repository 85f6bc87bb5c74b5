/*
 * Checks how the client judges whether it fits a server's range of supported versions. A loopback
 * server gives the range as JSON, or something unusable, and the result must keep a failed
 * question (IsError) apart from a clear no (IsCompatibleWithRavura false). The client reports the
 * version that IdentityServer.Client sets, 1.27.3, so the rows are built around that number.
 */
using Ravura.Tests.Http;
using static Ravura.Tests.Identity.IdentityServer;

namespace Ravura.Tests.Identity;

public sealed class CompatibilityTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Both ends belong to the range: 1.27.3 fits as maximum and as minimum. A maximum of 1.27 is
    /// below 1.27.3 and excludes it, while an empty maximum sets no upper limit. HTML with status
    /// 200 counts as incompatible but not as an error; an empty object, an empty body and a 503
    /// count as errors.
    /// </summary>
    [Theory]
    [InlineData(200, """{"RavuraMinVersion":"1.4","RavuraMaxVersion":"1.27.3"}""", false, true)]
    [InlineData(200, """{"RavuraMinVersion":"1.4","RavuraMaxVersion":"1.27"}""", false, false)]
    [InlineData(200, """{"RavuraMinVersion":"1.27.3","RavuraMaxVersion":""}""", false, true)]
    [InlineData(200, """{"RavuraMinVersion":"1.28"}""", false, false)]
    [InlineData(200, "<html>", false, false)]
    [InlineData(200, "{}", true, false)]
    [InlineData(200, "", true, false)]
    [InlineData(503, "later", true, false)]
    public async Task A_server_tells_which_versions_it_works_with(int status, string body, bool isError, bool isCompatible)
    {
        using var server = new LoopbackServer(_ => new Reply(status, body));

        var result = await Client(server, _folder).GetEnvironmentCompatibilityData(QMEnvironment.Test);

        Assert.Equal((QMEnvironment.Test, isError, isCompatible), (result.Environment, result.IsError, result.IsCompatibleWithRavura));
        Assert.Equal("/auth/api/Client/SupportedVersions", server.Requests.Single().Path);
    }

    [Fact]
    public async Task Every_environment_is_listed_even_without_a_network()
    {
        // No test server is started, so every request is meant to fail. The list itself still
        // succeeds, with one failed entry for each environment in the order of the enum.
        var results = await Client("http://127.0.0.1:1/", _folder).GetEnvironmentsCompatibilityData();

        Assert.True(results.IsSuccess);
        Assert.Equal(Enum.GetValues<QMEnvironment>(), results.Models.Select(result => result.Environment));
        Assert.All(results.Models, result => Assert.True(result.IsError));
    }
}
