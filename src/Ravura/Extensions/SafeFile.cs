namespace Extensions;

/// <summary>Writes files that must never be found half written: a crash leaves the old content or the new one.</summary>
public static class SafeFile
{
    public static void WriteAllText(string path, string text) => Replace(path, temporary => File.WriteAllText(temporary, text));

    public static void WriteAllBytes(string path, byte[] bytes) => Replace(path, temporary => File.WriteAllBytes(temporary, bytes));

    private static void Replace(string path, Action<string> write)
    {
        // In the same folder, so that moving it into place is one step of the file system.
        var temporary = path + ".tmp";
        write(temporary);
        File.Move(temporary, path, overwrite: true);
    }
}
