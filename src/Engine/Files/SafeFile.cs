namespace Engine.Files;

/// <summary>
/// Writes files so that a crash leaves either the old one or the new one, whole, and gets along with other programs, such as virus
/// scanners and backups, that hold a file for a moment.
/// </summary>
public static class SafeFile
{
    private const string TEMPORARY_ENDING = ".tmp";
    private const int ATTEMPTS = 6;

    private static readonly TimeSpan PAUSE = TimeSpan.FromMilliseconds(60);

    /// <exception cref="IOException">Another program holds the file for longer than a moment.</exception>
    /// <exception cref="UnauthorizedAccessException">The user may not read it.</exception>
    public static string ReadAllText(string path)
    {
        var text = "";
        TryForAMoment(() => text = File.ReadAllText(path));
        return text;
    }

    /// <summary>Does nothing when the file is not there.</summary>
    /// <inheritdoc cref="ReadAllText"/>
    public static void Delete(string path) => TryForAMoment(() =>
    {
        if (Path.Exists(path)) File.Delete(path);
    });

    /// <summary>For what is only in the way: a file or folder, of which stays what cannot be deleted now.</summary>
    public static void CleanUp(string path)
    {
        try
        {
            if (Directory.Exists(path)) CleanUpFolder(new DirectoryInfo(path));
            else if (File.Exists(path)) File.Delete(path);
        }
        catch (DirectoryNotFoundException)
        {
            // Somebody else was quicker.
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"'{path}' cannot be deleted now and stays: {exception.Message}");
        }
    }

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

    private static void CleanUpFolder(DirectoryInfo folder)
    {
        var isLink = folder.LinkTarget is not null;
        if (!isLink)
            foreach (var entry in folder.GetFileSystemInfos()) CleanUp(entry.FullName);
        if (isLink || !folder.EnumerateFileSystemInfos().Any()) folder.Delete();
    }

    private static void TryForAMoment(Action action)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                action();
                return;
            }
            catch (Exception exception) when (attempt < ATTEMPTS && exception is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(PAUSE);
            }
        }
    }

    private static void Write<T>(string path, T content, Action<string, T> write) where T : allows ref struct
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var temporary = $"{path}.{Guid.NewGuid():N}{TEMPORARY_ENDING}";
        try
        {
            write(temporary, content);
            TryForAMoment(() => File.Move(temporary, path, overwrite: true));
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }
}
