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
    /// <exception cref="IOException">Another program holds the file. New keys would make unreadable what the old ones have encrypted.</exception>
    /// <exception cref="UnauthorizedAccessException">The user may not read the file.</exception>
    public static EncryptionKeys OfDevice(string path)
    {
        var file = new BackedUpFile(path);
        if (file.Read(Parse) is { } known) return known;

        var text = $"{RandomNumberGenerator.GetString(CHARACTERS, KEY_LENGTH)}\n{RandomNumberGenerator.GetString(CHARACTERS, IV_LENGTH)}";
        try
        {
            file.Write(text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The encryption keys cannot be kept: " + e.Message);
        }
        return Parse(text);
    }

    /// <exception cref="InvalidDataException">The text is damaged.</exception>
    private static EncryptionKeys Parse(string text) => text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        is [{ Length: KEY_LENGTH } key, { Length: IV_LENGTH } iv]
        ? new EncryptionKeys(key, iv)
        : throw new InvalidDataException("The text holds no keys");
}
