using System.Security.Cryptography;
using System.Text;
using Engine;
using Engine.Files;

namespace Ravura.Encryption;

/// <summary>The key material of everything that the app encrypts on this device.</summary>
public sealed class EncryptionKeys
{
    private const int KEY_LENGTH = 32;
    private const int IV_LENGTH = 16;
    private const string CHARACTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    public EncryptionKeys(string key, string iv)
    {
        if (key.Length != KEY_LENGTH || iv.Length != IV_LENGTH)
            throw new ArgumentException($"An encryption key has {KEY_LENGTH} characters and its vector {IV_LENGTH}");

        (Key, IV) = (Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(iv));
    }

    public byte[] Key { get; }

    public byte[] IV { get; }

    /// <summary>The keys that were made on the first run and are kept in this file.</summary>
    public static EncryptionKeys OfDevice(string path)
    {
        try
        {
            if (File.Exists(path) && File.ReadAllLines(path) is [{ Length: KEY_LENGTH } key, { Length: IV_LENGTH } iv])
                return new EncryptionKeys(key, iv);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The encryption keys cannot be read: " + e.Message);
        }

        var newKey = RandomNumberGenerator.GetString(CHARACTERS, KEY_LENGTH);
        var newIV = RandomNumberGenerator.GetString(CHARACTERS, IV_LENGTH);
        try
        {
            SafeFile.WritePrivateText(path, $"{newKey}\n{newIV}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The encryption keys cannot be kept: " + e.Message);
        }
        return new EncryptionKeys(newKey, newIV);
    }
}
