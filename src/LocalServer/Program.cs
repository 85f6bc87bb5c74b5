using LocalServer;
using LocalServer.Web;
using LocalServer.Work;
using Microsoft.Data.Sqlite;

WebApplication server;
try
{
    server = await Server.StartAsync(Server.ReadSettings(args));
}
catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException or SqliteException)
{
    // In place of the address, so that whoever started the server can show it.
    Console.WriteLine(exception.Message);
    return 1;
}

Console.WriteLine($"Listening on {server.Services.GetRequiredService<Addresses>().Root}");

// Else the first request would wait until all routes are ready.
_ = Task.Run(() => server.Services.GetRequiredService<EndpointDataSource>().Endpoints);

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
return 0;
