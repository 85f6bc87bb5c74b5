/*
 * Builds a ServerRavura from the backend.json in the content folder, as the app does, and checks
 * the options that come out of it. No request is made; the address passed to FillIn only completes
 * the settings.
 */
using Engine;
using Engine.Files;
using Ravura.Authorization;

namespace Ravura.Tests.Facade;

public sealed class ShippedSettingsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void The_app_as_shipped_can_open_its_backend()
    {
        using var world = new World(new WorldSettings(WorldSettings.FindContent(), _folder, new FixedTimeSource(1 / 60f)));
        var backend = BackendSettings.Read(ContentFolder.PathOf("app/settings/backend.json"));
        backend.FillIn("http://127.0.0.1:5000/");

        var options = RavuraOptions.ForApp(backend);
        var ravura = new ServerRavura(options);

        Assert.True(options.Settings.UseProtobuf);
        // Server: must be followed by exactly 72 printable ASCII characters without a blank, 79 in
        // all.
        Assert.Matches("^Server:[!-~]{72}$", backend.ClientIdAndSecret);
        Assert.Equal(options.Version, ravura.Version);
        Assert.Equal(QMEnvironment.Production, ravura.Environment);
        Assert.False(ravura.RememberLastUser);
    }
}
