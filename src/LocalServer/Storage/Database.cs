/*
 * Keeps connections to server.db for reuse and lets writing sessions through one at a time.
 * Whoever needs data takes a Connection from Database and hands it back; a Session that writes
 * first waits for the semaphore and releases it when its transaction ends. A Connection treats its
 * commands likewise, kept by their SQL text, so that a statement asked for again needn't be
 * prepared anew.
 */
using System.Collections.Concurrent;
using Extensions;
using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>The SQLite file in the data folder, its connections, and the one place in the queue of those who write.</summary>
public sealed class Database : IDisposable
{
    private readonly string _connectionString;
    private readonly ConcurrentBag<Connection> _idle = [];
    private readonly SemaphoreSlim _writing = new(1);

    public Database(ServerSettings settings)
    {
        CreateOwnFolder(settings.DataFolder);
        // With the provider's own pooling off, reuse goes through _idle alone, and disposing a
        // connection really closes it.
        _connectionString = new SqliteConnectionStringBuilder
        {
            DataSource = Path.Combine(settings.DataFolder, "server.db"),
            Pooling = false,
        }.ToString();

        var connection = Take();
        // This mode is stored in the database file, so one connection sets it for all; what a
        // connection forgets on closing is set in Connection's constructor.
        connection.Execute("pragma journal_mode = wal");
        Schema.Upgrade(connection, settings.DataFolder);
        Return(connection);
    }

    public void Dispose()
    {
        while (_idle.TryTake(out var connection)) connection.Dispose();
        _writing.Dispose();
    }

    internal Task WaitToWriteAsync() => _writing.WaitAsync();

    internal void EndWriting() => _writing.Release();

    /// <summary>
    /// Nothing waits here: with no idle connection left, a new one is opened, so their number
    /// follows how many are in use at once.
    /// </summary>
    internal Connection Take() => _idle.TryTake(out var connection) ? connection : new Connection(_connectionString);

    /// <summary>
    /// Its transaction must have ended, since the next taker runs its own "begin", which SQLite
    /// refuses inside another.
    /// </summary>
    internal void Return(Connection connection) => _idle.Add(connection);

    /// <summary>Nobody else on this machine may read it, so this comes before anything is written there.</summary>
    internal static void CreateOwnFolder(string path)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}

/// <summary>An open connection that remembers its prepared statements.</summary>
internal sealed class Connection : IDisposable
{
    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, Stack<SqliteCommand>> _prepared = [];

    public Connection(string connectionString)
    {
        _connection = new SqliteConnection(connectionString);
        _connection.Open();
        // SQLite knows such a function only on the connection that registered it, and NameSearch's
        // SQL needs it; null stays null.
        _connection.CreateFunction("fold", (string? text) => text?.Fold(), isDeterministic: true);
        Execute("pragma foreign_keys = on; pragma synchronous = normal; pragma busy_timeout = 10000");
    }

    public int ReadVersion()
    {
        using var command = _connection.CreateCommand();
        command.CommandText = "pragma user_version";
        return Convert.ToInt32(command.ExecuteScalar());
    }

    public void Execute(string sql)
    {
        using var command = _connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>A statement belongs to whoever took it, until they return it: rows are read while others are asked for.</summary>
    public SqliteCommand Take(string sql)
    {
        if (_prepared.GetValueOrDefault(sql)?.TryPop(out var known) == true) return known;

        var command = _connection.CreateCommand();
        command.CommandText = sql;
        return command;
    }

    public void Return(SqliteCommand command)
    {
        // The next user binds $p0 and so on under the same names, so the old values must go.
        command.Parameters.Clear();
        if (!_prepared.TryGetValue(command.CommandText, out var idle)) _prepared[command.CommandText] = idle = [];
        idle.Push(command);
    }

    public void Dispose()
    {
        foreach (var command in _prepared.Values.SelectMany(idle => idle)) command.Dispose();
        _connection.Dispose();
    }
}
