using System.Diagnostics;
using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine.Files;

namespace AppStart;

/// <summary>The program is open already, but doesn't answer.</summary>
public sealed class AlreadyOpenException(string message) : Exception(message);

/// <summary>
/// Lets one program at a time use a data folder, since two would delete what lies in each other's editors. A later start hands its link to
/// the open program, and ends.
/// </summary>
public sealed class SingleInstance : IDisposable
{
    private const string LOCK_FILE = "program.lock";
    private const string ANSWER = "opened";

    /// <summary>A program that closes waits for its server.</summary>
    private static readonly TimeSpan TIME_TO_CLOSE = TimeSpan.FromSeconds(10);

    private static readonly TimeSpan TIME_TO_CONNECT = TimeSpan.FromSeconds(1);

    private readonly string _dataFolder;

    private readonly FileStream? _lock;

    private readonly CancellationTokenSource _closing = new();

    private SingleInstance(string dataFolder, FileStream? lockFile) => (_dataFolder, _lock) = (dataFolder, lockFile);

    /// <returns>Null when another program has the folder, and has taken the link.</returns>
    /// <exception cref="AlreadyOpenException">It has the folder, but doesn't answer.</exception>
    public static SingleInstance? Begin(string dataFolder, string? link)
    {
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < TIME_TO_CLOSE;)
        {
            if (FileLock.TryTake(Path.Combine(dataFolder, LOCK_FILE), out var lockFile)) return new SingleInstance(dataFolder, lockFile);
            if (TryHandOverAsync(dataFolder, link).GetAwaiter().GetResult()) return null;
        }

        throw new AlreadyOpenException($"it is open already with the data in {dataFolder}, but doesn't answer.");
    }

    /// <summary>Tells of each later start with the link that it was given. Not on the main thread.</summary>
    public void Listen(Action<string?> onStart) => Task.Run(() => ListenAsync(onStart, _closing.Token));

    /// <summary>From now on a later start waits until this program has ended, and takes its place.</summary>
    public void StopListening() => _closing.Cancel();

    public void Dispose()
    {
        StopListening();
        _lock?.Dispose();
    }

    private static async Task<bool> TryHandOverAsync(string dataFolder, string? link)
    {
        using var patience = new CancellationTokenSource(TIME_TO_CONNECT);
        try
        {
            await using var pipe = new NamedPipeClientStream(
                ".", PipeOf(dataFolder), PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.ConnectAsync(patience.Token);
            // On a busy machine the answer comes late, and would else be asked for with the link once more. The first patience can't be
            // prolonged: its end may be on its way already.
            using var answerPatience = new CancellationTokenSource(TIME_TO_CLOSE);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes($"{link}\n"), answerPatience.Token);
            using var reader = new StreamReader(pipe, leaveOpen: true);
            return await reader.ReadLineAsync(answerPatience.Token) == ANSWER;
        }
        catch (Exception exception) when (exception is IOException or OperationCanceledException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Its name has to be short, and paths can be long.</summary>
    private static string PipeOf(string dataFolder) =>
        $"Kavomi-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(dataFolder))))[..16]}";

    private async Task ListenAsync(Action<string?> onStart, CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            await using var pipe = new NamedPipeServerStream(PipeOf(_dataFolder), PipeDirection.InOut, maxNumberOfServerInstances: 1,
                PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.WaitForConnectionAsync(token);
            try
            {
                using var reader = new StreamReader(pipe, leaveOpen: true);
                if (await reader.ReadLineAsync(token) is not { } link) continue;

                onStart(link.Length > 0 ? link : null);
                await pipe.WriteAsync(Encoding.UTF8.GetBytes($"{ANSWER}\n"), token);
            }
            catch (IOException)
            {
                // The other program has gone before its answer.
            }
        }
    }
}
