using LocalServer;
using LocalServer.Web;
using LocalServer.Work;

var server = await Server.StartAsync(Server.ReadSettings(args));
Console.WriteLine($"Listening on {server.Services.GetRequiredService<Addresses>().Root}");

// A program that starts the server asks for a free port and holds its standard input open: when the program is gone, so is the server.
if (server.Services.GetRequiredService<ServerSettings>().Port == 0 && Console.IsInputRedirected)
{
    _ = Task.Run(() =>
    {
        while (Console.In.ReadLine() is not null) { }
        server.Lifetime.StopApplication();
    });
}
_ = server.Services.GetRequiredService<Worker>().RunAsync(server.Lifetime.ApplicationStopping);
await server.WaitForShutdownAsync();
