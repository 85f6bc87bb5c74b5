using LocalServer;
using LocalServer.Web;
using LocalServer.Work;

var server = await Server.StartAsync(Server.ReadSettings(args));
Console.WriteLine($"Listening on {server.Services.GetRequiredService<Addresses>().Root}");

if (server.Services.GetRequiredService<ServerSettings>().EndsWithInput)
{
    _ = Task.Run(() =>
    {
        while (Console.In.ReadLine() is not null) { }
        server.Lifetime.StopApplication();
    });
}
_ = server.Services.GetRequiredService<Worker>().RunAsync(server.Lifetime.ApplicationStopping);
await server.WaitForShutdownAsync();
