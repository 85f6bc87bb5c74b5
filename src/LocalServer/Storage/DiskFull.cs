using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace LocalServer.Storage;

public static class DiskFull
{
    /// <summary>What Linux and macOS call it, and Windows for files and for volumes.</summary>
    private static readonly int[] CODES = [28, unchecked((int)0x80070070), unchecked((int)0x80070027)];

    /// <summary>For what a program says that can't throw.</summary>
    public static IOException Failure() => new("The disk is full.", CODES[0]);

    public static bool IsReasonOf(Exception exception) => exception is SqliteException { SqliteErrorCode: raw.SQLITE_FULL }
        || exception is IOException && CODES.Contains(exception.HResult);
}
