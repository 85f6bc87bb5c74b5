namespace Engine.Files;

/// <summary>
/// A small secret text that must not be lost. It lies in two files, so that one of them may be damaged, missing or held by another
/// program. Only the owner may read them.
/// </summary>
public sealed class BackedUpFile(string path)
{
    private readonly string[] _files = [path, path + ".copy"];

    public bool Exists => Array.Exists(_files, File.Exists);

    /// <summary>What the first file says that <paramref name="parse"/> understands; null when there is none.</summary>
    /// <param name="parse">Throws when the text is damaged.</param>
    /// <exception cref="IOException">None can be read now, but one may hold the text.</exception>
    /// <exception cref="UnauthorizedAccessException">As above.</exception>
    public T? Read<T>(Func<string, T> parse) where T : class
    {
        Exception? obstacle = null;
        foreach (var file in _files.Where(File.Exists))
        {
            try
            {
                var text = SafeFile.ReadAllText(file);
                var content = parse(text);
                Repair(text);
                return content;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                obstacle ??= exception;
            }
            catch (Exception exception)
            {
                // The message could quote the text.
                Log.Warning($"'{file}' is damaged: {exception.GetType().Name}");
            }
        }

        return obstacle is null ? null : throw obstacle;
    }

    public void Write(string text)
    {
        foreach (var file in _files) SafeFile.WritePrivateText(file, text);
    }

    /// <summary>For damaged files: from now on they count as missing.</summary>
    public void SetAside()
    {
        foreach (var file in _files.Where(File.Exists)) Guarded.Run(file, SafeFile.SetAside);
    }

    /// <summary>Each of the two alone would bring the text back, so the first one goes last: when one cannot be deleted, it is there.</summary>
    /// <exception cref="IOException">One cannot be deleted now.</exception>
    /// <exception cref="UnauthorizedAccessException">One may not be deleted.</exception>
    public void Delete()
    {
        foreach (var file in _files.Reverse()) SafeFile.Delete(file);
    }

    private void Repair(string text)
    {
        foreach (var file in _files)
        {
            try
            {
                if (!File.Exists(file) || File.ReadAllText(file) != text) SafeFile.WritePrivateText(file, text);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // The other one is whole; the next start tries again.
            }
        }
    }
}
