using Engine;
using Engine.Files;
using Ravura.Encryption;

namespace Ravura.Authorization;

/// <summary>Keeps a login from one run to the next.</summary>
public interface IUserDataStorage
{
    bool HasSavedData { get; }
    UserData? UserData { get; }

    /// <summary>The login to an account that is still being made. The stored login stays beside it until that is done.</summary>
    UserData? SignUp { get; }

    /// <summary>An unfinished sign-up is forgotten: it is done, or somebody has logged in instead.</summary>
    void Save(UserData userData);
    void SaveSignUp(UserData userData);

    /// <exception cref="IOException">Another program holds the file. It stays, and can be read later.</exception>
    /// <exception cref="UnauthorizedAccessException">The user may not read the file.</exception>
    void Load();

    /// <exception cref="IOException">The login cannot be deleted now, and stays.</exception>
    /// <exception cref="UnauthorizedAccessException">The login may not be deleted, and stays.</exception>
    void Clear();
}

public class UserDataStorage(string folder, DataEncryptionHelper encryption) : IUserDataStorage
{
    private const string LOGIN = "user_data";
    private const string FORMER_LOGIN = "auth_data";
    private const string SIGN_UP = "sign_up_data";

    private readonly EncryptedUserDataHandler _encrypted = new(Path.Combine(folder, LOGIN), encryption);
    private readonly JsonUserDataHandler _legacy = new(Path.Combine(folder, FORMER_LOGIN));
    private readonly EncryptedUserDataHandler _signUp = new(Path.Combine(folder, SIGN_UP), encryption);

    public bool HasSavedData =>
        UserData is not null && (_encrypted.HasSavedFile || _legacy.HasSavedFile) || SignUp is not null && _signUp.HasSavedFile;

    public UserData? UserData { get; private set; }

    public UserData? SignUp { get; private set; }

    /// <summary>The former login stays on disk until the new one is complete.</summary>
    public void Save(UserData userData)
    {
        (UserData, SignUp) = (userData, null);
        Store(() =>
        {
            _encrypted.SaveFile(userData);
            _legacy.DeleteFile();
            _signUp.DeleteFile();
        });
    }

    public void SaveSignUp(UserData userData)
    {
        SignUp = userData;
        Store(() => _signUp.SaveFile(userData));
    }

    public void Load()
    {
        UserData = Read(_encrypted) ?? Read(_legacy) ?? UserData;
        SignUp = Read(_signUp) ?? SignUp;
    }

    public void Clear()
    {
        // The one that counts goes last: when it cannot be deleted, the user is still signed in.
        _signUp.DeleteFile();
        _legacy.DeleteFile();
        _encrypted.DeleteFile();
        (UserData, SignUp) = (null, null);
        if (!Directory.Exists(folder)) return;

        // What a killed save or a damaged file has left.
        foreach (var rest in new[] { LOGIN, FORMER_LOGIN, SIGN_UP }.SelectMany(name => Directory.GetFiles(folder, name + ".*")))
            SafeFile.CleanUp(rest);
    }

    private static void Store(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The login cannot be stored: " + e.Message);
        }
    }

    /// <summary>Null when there is none, or only a damaged one.</summary>
    private static UserData? Read(IUserDataHandler handler)
    {
        if (!handler.HasSavedFile) return null;

        try
        {
            return handler.ReadFile();
        }
        catch (InvalidDataException)
        {
            Log.Error("The stored login cannot be read: it is damaged");
            handler.SetAside();
            return null;
        }
    }
}
