using Engine;
using LocalServer;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Microsoft.Data.Sqlite;
using Ravura.Modules.Serialization;
using SQLitePCL;

WebApplication server;
var folder = "";
try
{
    var settings = Server.ReadSettings(args);
    folder = settings.DataFolder;
    Database.CreateOwnFolder(folder);
    StartRehearsal.Begin(folder);
    server = await Server.StartAsync(settings);
}
catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException or SqliteException
    or InvalidOperationException or ArgumentException)
{
    // In place of the address, so that whoever started the server can show it.
    Console.WriteLine(exception is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB }
        ? $"The database in \"{folder}\" is damaged. Remove this folder to begin with a fresh world."
        : exception.Message);
    return 1;
}

Console.WriteLine($"Listening on {server.Services.GetRequiredService<Addresses>().Root}");

// Else the first request would wait until all routes are ready.
_ = Task.Run(() => server.Services.GetRequiredService<EndpointDataSource>().Endpoints);

_ = ProtobufConvert.CompileFirstRecordsAsync();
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
