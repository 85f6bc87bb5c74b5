using Engine;
using Engine.Files;
using Newtonsoft.Json;
using Ravura.Encryption;

namespace Ravura.Authorization;

/// <summary>Where a stored login lies.</summary>
public interface IUserDataHandler
{
    bool HasSavedFile { get; }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    /// <exception cref="IOException">Another program holds the file.</exception>
    /// <exception cref="UnauthorizedAccessException">The user may not read it.</exception>
    UserData ReadFile();
    void SaveFile(UserData data);
    void DeleteFile();

    /// <summary>For a file that is damaged: from now on it counts as missing.</summary>
    void SetAside();
}

public sealed class EncryptedUserDataHandler(string path, DataEncryptionHelper encryption) : IUserDataHandler
{
    private readonly BackedUpFile _file = new(path);

    public bool HasSavedFile => _file.Exists;

    public UserData ReadFile() =>
        _file.Read(text => UserData.Parse(encryption.Decrypt(text))) ?? throw new InvalidDataException("The file holds no login");

    public void SaveFile(UserData data) => _file.Write(encryption.Encrypt(JsonConvert.SerializeObject(data)));

    public void DeleteFile() => _file.Delete();

    public void SetAside() => _file.SetAside();
}

/// <summary>The file of older versions of the app: read, never written.</summary>
public sealed class JsonUserDataHandler(string path) : IUserDataHandler
{
    public bool HasSavedFile => File.Exists(path);

    public UserData ReadFile()
    {
        var text = SafeFile.ReadAllText(path);
        try
        {
            return UserData.Parse(text);
        }
        catch (JsonException)
        {
            throw new InvalidDataException("The file holds no login"); // the reader's own message can quote the token
        }
    }

    public void SaveFile(UserData data) =>
        throw new InvalidOperationException("Writing save file to json is obsolete. Please use encrypted.");

    public void DeleteFile() => SafeFile.Delete(path);

    public void SetAside() => Guarded.Run(path, SafeFile.SetAside);
}
