using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>What the server settled at its first start and holds on to, its secret keys among them.</summary>
public class ServerState(Database database)
{
    public byte[] GetKey(string name) => Convert.FromHexString(GetOrKeep(name, Convert.ToHexString(RandomNumberGenerator.GetBytes(32))));

    /// <summary>The value kept under a name; the given one when there is none yet.</summary>
    public string GetOrKeep(string name, string value)
    {
        // Who only reads waits for nobody that writes.
        return Find(name)
            ?? Ask("insert into facts values ($name, $value) on conflict do update set value = value returning value",
                new SqliteParameter("$name", name), new SqliteParameter("$value", value))!;
    }

    public string? Find(string name) => Ask("select value from facts where name = $name", new SqliteParameter("$name", name));

    private string? Ask(string sql, params SqliteParameter[] parameters)
    {
        var connection = database.Take();
        var command = connection.Take(sql);
        command.Parameters.AddRange(parameters);
        var value = (string?)command.ExecuteScalar();
        connection.Return(command);
        database.Return(connection);
        return value;
    }
}
