using Engine.Files;
using Newtonsoft.Json;

namespace Kavomi.DeveloperTools;

/// <param name="IsOn">Off, as shipped, there is no console at all.</param>
/// <param name="SudoWord">With today's day and month it opens the console in production. Empty, nothing does.</param>
public sealed record ConsoleSettings(bool IsOn, string SudoWord)
{
    public static ConsoleSettings Load() =>
        JsonConvert.DeserializeObject<ConsoleSettings>(File.ReadAllText(ContentFolder.PathOf("app/settings/console.json")))!;
}

internal sealed class ConsoleServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<ConsoleSettings>().From(_ => ConsoleSettings.Load());
        container.Bind<ConsoleSessionManager>();
        container.Bind<ConsoleCommands>();
        container.Bind<InvitationRavuraHelper>();
    }
}
