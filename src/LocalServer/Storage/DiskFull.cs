using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace LocalServer.Storage;

public static class DiskFull
{
    /// <summary>What Linux and macOS call it, and Windows for files and for volumes.</summary>
    private static readonly int[] CODES = [28, unchecked((int)0x80070070), unchecked((int)0x80070027)];

    /// <summary>For what a program says that can't throw.</summary>
    public static IOException Failure() => new("The disk is full.", CODES[0]);

    public static bool IsReasonOf(Exception exception) => exception switch
    {
        // The latter where no room is left for the small file through which the connections to a database share their state.
        SqliteException error => error.SqliteErrorCode == raw.SQLITE_FULL || error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHMSIZE,
        IOException => CODES.Contains(exception.HResult),
        _ => false,
    };
}
