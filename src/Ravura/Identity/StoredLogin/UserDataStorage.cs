using Engine;
using Ravura.Encryption;

namespace Ravura.Authorization;

/// <summary>Keeps a login from one run to the next.</summary>
public interface IUserDataStorage
{
    bool HasSavedData { get; }
    UserData? UserData { get; }
    void Save(UserData userData);
    void Load();
    void Clear();
}

public class UserDataStorage(string folder, DataEncryptionHelper encryption) : IUserDataStorage
{
    private readonly EncryptedUserDataHandler _encrypted = new(folder, encryption);
    private readonly JsonUserDataHandler _legacy = new(folder);

    public bool HasSavedData => _encrypted.HasSavedFile || _legacy.HasSavedFile;

    public UserData? UserData { get; private set; }

    /// <summary>The former login stays on disk until the new one is complete.</summary>
    public void Save(UserData userData)
    {
        UserData = userData;
        try
        {
            _encrypted.SaveFile(userData);
            _legacy.DeleteFile();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The login cannot be stored: " + e.Message);
        }
    }

    public void Load()
    {
        foreach (var handler in new IUserDataHandler[] { _encrypted, _legacy })
        {
            if (!handler.HasSavedFile) continue;

            try
            {
                UserData = handler.ReadFile();
                return;
            }
            catch (Exception e)
            {
                Log.Error($"The stored login cannot be read: {e.GetType().Name}");
                // A file that another program holds for a moment is whole: the next start reads it.
                if (e is not (IOException or UnauthorizedAccessException)) handler.SetAside();
            }
        }
    }

    public void Clear()
    {
        UserData = null;
        _encrypted.DeleteFile();
        _legacy.DeleteFile();
    }
}
