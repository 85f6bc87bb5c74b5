namespace Engine.Files;

/// <summary>Writes files so that a crash leaves either the old one or the new one, whole.</summary>
public static class SafeFile
{
    private const string TEMPORARY_ENDING = ".tmp";

    public static void WriteAllText(string path, string text) =>
        Write(path, text, static (temporary, all) => File.WriteAllText(temporary, all));

    public static void WriteAllBytes(string path, ReadOnlySpan<byte> bytes) =>
        Write(path, bytes, static (temporary, all) => File.WriteAllBytes(temporary, all));

    /// <summary>For secrets: only the owner of the file may read it.</summary>
    public static void WritePrivateText(string path, string text) => Write(path, text, static (temporary, all) =>
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var writer = new StreamWriter(temporary, options);
        writer.Write(all);
    });

    /// <summary>Moves a file that cannot be read out of the way, without losing it.</summary>
    public static void SetAside(string path) => File.Move(path, path + ".damaged", overwrite: true);

    /// <summary>Whether a file is the beginning of one that a crash kept from being finished.</summary>
    public static bool IsLeftover(string path) => path.EndsWith(TEMPORARY_ENDING, StringComparison.Ordinal);

    /// <summary>The full path of a file in a folder, for names that came from elsewhere.</summary>
    /// <exception cref="InvalidDataException">The name leads out of the folder.</exception>
    public static string PathInside(string folder, string name)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return path.Length > root.Length && path.StartsWith(root, StringComparison.Ordinal)
            ? path
            : throw new InvalidDataException($"'{name}' is no name for a file.");
    }

    private static void Write<T>(string path, T content, Action<string, T> write) where T : allows ref struct
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var temporary = $"{path}.{Guid.NewGuid():N}{TEMPORARY_ENDING}";
        try
        {
            write(temporary, content);
            File.Move(temporary, path, overwrite: true);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }
}
