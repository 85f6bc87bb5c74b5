using System.Security.Cryptography;
using Engine.Device;
using Engine.Files;
using Newtonsoft.Json;
using Ravura.Encryption;

namespace Kavomi.Phone;

/// <summary>
/// The accounts at Google that this device knows, by their addresses. Each has a secret token, made when it is first used.
/// </summary>
internal sealed class GoogleAccountsFile
{
    private const int TOKEN_BYTES = 32;

    /// <summary>What is encrypted takes only plain letters.</summary>
    private static readonly JsonSerializerSettings PLAIN_LETTERS = new() { StringEscapeHandling = StringEscapeHandling.EscapeNonAscii };

    private readonly string _path = Path.Combine(World.Current.Settings.DataFolder, "google_accounts");
    private readonly DataEncryptionHelper _encryption =
        new(EncryptionKeys.OfDevice(Path.Combine(World.Current.Settings.DataFolder, "device_keys")));

    private Content _content = new();

    public string LastUsed => _content.LastUsed;

    /// <exception cref="IOException">The file is damaged. It is set aside, so that the next try begins anew.</exception>
    public static GoogleAccountsFile Open()
    {
        var file = new GoogleAccountsFile();
        if (!File.Exists(file._path)) return file;

        try
        {
            file._content = JsonConvert.DeserializeObject<Content>(file._encryption.Decrypt(File.ReadAllText(file._path))) ?? new Content();
            return file;
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or JsonException)
        {
            SafeFile.SetAside(file._path);
            throw new IOException("The accounts of this device cannot be read.", exception);
        }
    }

    public GoogleAccount Use(string email)
    {
        if (!_content.Tokens.TryGetValue(email, out var token))
            _content.Tokens[email] = token = Convert.ToHexString(RandomNumberGenerator.GetBytes(TOKEN_BYTES));

        _content.LastUsed = email;
        Save();
        return new GoogleAccount(email, token);
    }

    /// <summary>Its token stays: the account is reached by no other.</summary>
    public void ForgetLastUsed()
    {
        if (LastUsed.Length == 0) return;

        _content.LastUsed = "";
        Save();
    }

    private void Save() => SafeFile.WritePrivateText(_path, _encryption.Encrypt(JsonConvert.SerializeObject(_content, PLAIN_LETTERS)));

    private sealed class Content
    {
        public string LastUsed { get; set; } = "";

        public Dictionary<string, string> Tokens { get; set; } = [];
    }
}
