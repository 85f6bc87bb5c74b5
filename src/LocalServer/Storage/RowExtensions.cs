using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>Reads what rows can't tell by themselves: times, which are kept in milliseconds, and columns that may be empty.</summary>
public static class RowExtensions
{
    public static DateTime GetTime(this SqliteDataReader row, int column) =>
        DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(column)).UtcDateTime;

    public static DateTime? FindTime(this SqliteDataReader row, int column) => row.IsDBNull(column) ? null : row.GetTime(column);

    public static long? FindNumber(this SqliteDataReader row, int column) => row.IsDBNull(column) ? null : row.GetInt64(column);

    public static string? FindText(this SqliteDataReader row, int column) => row.IsDBNull(column) ? null : row.GetString(column);
}
