using System.Diagnostics;
using Engine;
using Engine.Files;
using LocalServer;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Microsoft.Data.Sqlite;
using Ravura.Modules.Serialization;
using SQLitePCL;

const int LOGIN_MILLISECONDS = 600;
const int MILLISECONDS_BETWEEN_TRIES = 50;

// Of a server that goes with its program.
var timeToEnd = TimeSpan.FromSeconds(10);

WebApplication server;
FileStream? folderLock;
var folder = "";
try
{
    var settings = Server.ReadSettings(args);
    folder = settings.DataFolder;
    Database.CreateOwnFolder(folder);
    folderLock = await LockAsync(folder);
    StartRehearsal.Begin(folder);
    server = await Server.StartAsync(settings);
}
catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException or SqliteException
    or InvalidOperationException or ArgumentException)
{
    // In place of the address, so that whoever started the server can show it.
    Console.WriteLine(exception is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB }
        ? $"The database in \"{folder}\" is damaged. Remove this folder to begin with a fresh world."
        : DiskFull.IsReasonOf(exception) ? $"The disk of \"{folder}\" is full. Make some room and start again."
        : exception.Message);
    return 1;
}

Console.WriteLine($"Listening on {server.Services.GetRequiredService<Addresses>().Root}");

// Else the first request would wait until all routes are ready.
_ = Task.Run(() => server.Services.GetRequiredService<EndpointDataSource>().Endpoints);

// For the feed, which is asked for after the login. At once, it would hold the login up.
_ = Task.Delay(LOGIN_MILLISECONDS).ContinueWith(_ => ProtobufConvert.CompileFirstRecordsAsync(), TaskScheduler.Default);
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
folderLock?.Dispose();
return 0;

// Two servers over one world would not know of each other's changes.
async Task<FileStream?> LockAsync(string folder)
{
    for (var waited = Stopwatch.StartNew(); waited.Elapsed < timeToEnd; await Task.Delay(MILLISECONDS_BETWEEN_TRIES))
    {
        if (FileLock.TryTake(Path.Combine(folder, "server.lock"), out var file)) return file;
    }

    throw new IOException($"Another server is open already with the data in \"{folder}\".");
}
