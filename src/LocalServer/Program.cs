using LocalServer;
using LocalServer.Web;

var server = await Server.StartAsync(Server.ReadSettings(args));
Console.WriteLine($"Listening on {server.Services.GetRequiredService<Addresses>().Root}");

// A program that starts the server asks for a free port and holds its standard input open: when the program is gone, so is the server.
var settings = server.Services.GetRequiredService<ServerSettings>();
if (settings.Port == 0 && Console.IsInputRedirected)
{
    while (await Console.In.ReadLineAsync() is not null) { }
    await server.StopAsync();
}
await server.WaitForShutdownAsync();
