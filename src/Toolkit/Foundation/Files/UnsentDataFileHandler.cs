using System.Diagnostics.CodeAnalysis;

namespace Modules.TempSaves.Manager;

/// <summary>Keeps one item that could not be sent yet, and hands it out once.</summary>
public abstract class UnsentDataFileHandler<T>(TempFileManager files, string fileName)
{
    private readonly string _filePath = $"{Common.Constants.FileDefaultPaths.SAVE_FOLDER}/{fileName}";

    public void Forget() => files.RemoveTempFile(_filePath);

    public void Save(T item) => files.SaveDataLocally(item, _filePath);

    /// <summary>The file is gone afterwards, also when it could not be understood. One that cannot be deleted would be sent each time.</summary>
    public bool TryLoad([NotNullWhen(true)] out T? item)
    {
        item = files.GetData<T>(_filePath);
        Forget();
        return item is not null && !files.FileExists(_filePath);
    }
}
