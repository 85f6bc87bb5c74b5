namespace Engine.Files;

/// <summary>Writes files so that a crash leaves either the old one or the new one, whole.</summary>
public static class SafeFile
{
    public static void WriteAllText(string path, string text) => Write(path, temporary => File.WriteAllText(temporary, text));

    public static void WriteAllBytes(string path, ReadOnlySpan<byte> bytes)
    {
        var temporary = TemporaryNameFor(path);
        File.WriteAllBytes(temporary, bytes);
        File.Move(temporary, path, overwrite: true);
    }

    /// <summary>For secrets: only the owner of the file may read it.</summary>
    public static void WritePrivateText(string path, string text) => Write(path, temporary =>
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var writer = new StreamWriter(temporary, options);
        writer.Write(text);
    });

    /// <summary>Moves a file that cannot be read out of the way, without losing it.</summary>
    public static void SetAside(string path) => File.Move(path, path + ".damaged", overwrite: true);

    private static void Write(string path, Action<string> write)
    {
        var temporary = TemporaryNameFor(path);
        write(temporary);
        File.Move(temporary, path, overwrite: true);
    }

    private static string TemporaryNameFor(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return $"{path}.{Guid.NewGuid():N}.tmp";
    }
}
