using Engine.Files;
using Newtonsoft.Json;
using Ravura.Encryption;

namespace Ravura.Authorization;

/// <summary>One file that can hold the stored login.</summary>
public interface IUserDataHandler
{
    bool HasSavedFile { get; }
    UserData ReadFile();
    void SaveFile(UserData data);
    void DeleteFile();

    /// <summary>For a file that cannot be read: from now on it counts as missing.</summary>
    void SetAside();
}

public abstract class UserDataHandlerBase(string folder, string fileName) : IUserDataHandler
{
    public bool HasSavedFile => File.Exists(FilePath);

    protected string FilePath { get; } = Path.Combine(folder, fileName);

    public UserData ReadFile() =>
        JsonConvert.DeserializeObject<UserData>(ToJson(File.ReadAllText(FilePath))) is { Token: not null } data
            && Enum.IsDefined(data.QmEnvironment)
            ? data
            : throw new InvalidDataException("The file holds no login");

    public abstract void SaveFile(UserData data);

    public void DeleteFile()
    {
        if (!Directory.Exists(folder)) return;

        File.Delete(FilePath);
        // What a killed save or a damaged file has left.
        foreach (var rest in Directory.GetFiles(folder, fileName + ".*")) File.Delete(rest);
    }

    public void SetAside() => SafeFile.SetAside(FilePath);

    protected abstract string ToJson(string fileText);
}

public sealed class EncryptedUserDataHandler(string folder, DataEncryptionHelper encryption) : UserDataHandlerBase(folder, FileName)
{
    private const string FileName = "user_data";

    public override void SaveFile(UserData data) =>
        SafeFile.WritePrivateText(FilePath, encryption.Encrypt(JsonConvert.SerializeObject(data)));

    protected override string ToJson(string fileText) => encryption.Decrypt(fileText);
}

/// <summary>The file of older versions of the app: read, never written.</summary>
public sealed class JsonUserDataHandler(string folder) : UserDataHandlerBase(folder, FileName)
{
    private const string FileName = "auth_data";

    public override void SaveFile(UserData data) =>
        throw new InvalidOperationException("Writing save file to json is obsolete. Please use encrypted.");

    protected override string ToJson(string fileText) => fileText;
}
