using System.Globalization;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;

namespace LocalServer.Storage;

/// <summary>
/// One transaction, as long as a request or a piece of background work. Statements are interpolated strings whose
/// values are always bound, never written into the text.
/// </summary>
public sealed class Session(Database database) : IDisposable
{
    private Connection? _connection;
    private readonly List<Action> _afterCommit = [];
    private bool _writes;

    public async Task BeginAsync(bool writes)
    {
        if (writes) await database.WaitToWriteAsync();
        try
        {
            _connection = database.Take();
        }
        catch when (writes)
        {
            // Else all who write after this would wait for ever.
            database.EndWriting();
            throw;
        }
        _writes = writes;
        _connection.Execute(writes ? "begin immediate" : "begin");
    }

    public void Commit()
    {
        End("commit");
        foreach (var action in _afterCommit) action();
        _afterCommit.Clear();
    }

    /// <summary>
    /// Does something slow that needs no data, while others write. It comes before the first change, and what was read before it
    /// may be old afterwards.
    /// </summary>
    public async Task<T> StepAsideAsync<T>(Func<Task<T>> work)
    {
        var writes = _writes;
        Commit();
        var result = await work();
        await BeginAsync(writes);
        return result;
    }

    /// <summary>Makes a change in a transaction of its own, unless the disk is full. It comes before any other change.</summary>
    public async Task TryToWriteAsync(Action change)
    {
        var writes = _writes;
        Commit();
        try
        {
            await BeginAsync(writes: true);
            change();
            Commit();
        }
        catch (Exception exception) when (DiskFull.IsReasonOf(exception))
        {
            Dispose();
        }
        await BeginAsync(writes);
    }

    /// <summary>For what others may only learn of once it is certain.</summary>
    public void AfterCommit(Action action) => _afterCommit.Add(action);

    public void Dispose()
    {
        try
        {
            if (_connection is not null) End("rollback");
        }
        catch (SqliteException)
        {
            // On a full disk everything has been taken back already.
        }
    }

    /// <summary>Answers how many rows changed.</summary>
    public int Run(FormattableString sql)
    {
        var command = Bind(sql);
        var changed = command.ExecuteNonQuery();
        _connection!.Return(command);
        return changed;
    }

    public T? Value<T>(FormattableString sql) => Rows(sql, Read<T>).FirstOrDefault();

    public List<T> Values<T>(FormattableString sql) => Rows(sql, row => Read<T>(row)!);

    public List<T> Rows<T>(FormattableString sql, Func<SqliteDataReader, T> read)
    {
        var rows = new List<T>();
        var command = Bind(sql);
        using (var reader = command.ExecuteReader())
            while (reader.Read()) rows.Add(read(reader));
        _connection!.Return(command);
        return rows;
    }

    /// <summary>The first row's "data" as a record.</summary>
    public T? Record<T>(FormattableString sql) where T : class => Records<T>(sql).FirstOrDefault();

    public List<T> Records<T>(FormattableString sql) where T : class =>
        Rows(sql, row => JsonConvert.DeserializeObject<T>(row.GetString(0))!);

    /// <summary>An id that no other record of any kind has.</summary>
    public long NewId() => Value<long>($"update ids set next = next + 1 returning next - 1");

    private void End(string how)
    {
        try
        {
            _connection!.Execute(how);
            database.Return(_connection);
        }
        catch
        {
            // It would keep others from writing.
            _connection!.Dispose();
            throw;
        }
        finally
        {
            _connection = null;
            if (_writes) database.EndWriting();
        }
    }

    private SqliteCommand Bind(FormattableString sql)
    {
        if (_connection is null) throw new InvalidOperationException("No transaction was begun.");

        var values = new List<object>();
        var command = _connection.Take(Write(sql, values));
        for (var i = 0; i < values.Count; i++) command.Parameters.AddWithValue($"$p{i}", values[i]);
        return command;
    }

    /// <summary>Statements may be put together from others; only their own text becomes text.</summary>
    private static string Write(FormattableString sql, List<object> values)
    {
        var pieces = sql.GetArguments().Select(object (argument) =>
        {
            if (argument is FormattableString part) return Write(part, values);
            values.Add(ToColumn(argument));
            return $"$p{values.Count - 1}";
        }).ToArray();
        return string.Format(CultureInfo.InvariantCulture, sql.Format, pieces);
    }

    private static object ToColumn(object? value) => value switch
    {
        null => DBNull.Value,
        DateTime time => new DateTimeOffset(DateTime.SpecifyKind(time, DateTimeKind.Utc)).ToUnixTimeMilliseconds(),
        DateTimeOffset time => time.ToUnixTimeMilliseconds(),
        Enum number => Convert.ToInt64(number),
        string or byte[] or long or int or bool or double => value,
        // Lists are for "in (select value from json_each(…))", records for "data" columns.
        _ => JsonConvert.SerializeObject(value),
    };

    private static T? Read<T>(SqliteDataReader row)
    {
        if (row.IsDBNull(0)) return default;

        var type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        if (type == typeof(DateTime)) return (T)(object)row.GetTime(0);
        return (T)Convert.ChangeType(row.GetValue(0), type, CultureInfo.InvariantCulture);
    }
}
