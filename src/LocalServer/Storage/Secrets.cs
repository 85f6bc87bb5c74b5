/*
 * Hands out 32 random bytes per name from the table secrets, the same ones at later calls.
 */
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>Keys that the server makes for itself at its first start and keeps.</summary>
public class Secrets(Database database)
{
    public byte[] GetOrMake(string name)
    {
        var connection = database.Take();
        // On a conflict the update changes nothing, but it makes "returning" answer the kept
        // value, and the fresh bytes are dropped.
        var command = connection.Prepare(
            "insert into secrets values ($name, $value) on conflict do update set value = value returning value");
        command.Parameters.Clear();
        command.Parameters.AddRange([new SqliteParameter("$name", name), new SqliteParameter("$value", RandomNumberGenerator.GetBytes(32))]);
        var value = (byte[])command.ExecuteScalar()!;
        database.Return(connection);
        return value;
    }
}
