namespace Engine.Files;

/// <summary>A file that one program at a time has for itself.</summary>
public static class FileLock
{
    /// <summary>What Linux, macOS and Windows say of a file that another program has locked.</summary>
    private static readonly int[] LOCKED = [11, 35, unchecked((int)0x80070020)];

    /// <param name="path">Its folder is made if need be.</param>
    /// <param name="file">The system lets go of it when the program ends, however that happens. Null where no file can be written.</param>
    /// <returns>False while another program has it.</returns>
    public static bool TryTake(string path, out FileStream? file)
    {
        file = null;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException exception) when (LOCKED.Contains(exception.HResult))
        {
            return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return true; // Whoever writes there next tells the user what is wrong with his folder.
        }
    }
}
