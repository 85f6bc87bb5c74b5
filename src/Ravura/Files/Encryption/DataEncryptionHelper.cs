using System.Security.Cryptography;
using System.Text;

namespace Ravura.Encryption;

/// <summary>Turns a text into one that can be stored without being readable, and back.</summary>
public class DataEncryptionHelper(EncryptionKeys keys)
{
    public string Encrypt(string input)
    {
        using var aes = GetCryptoServiceProvider();
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(input), keys.IV));
    }

    /// <exception cref="FormatException">The text is not base64.</exception>
    /// <exception cref="CryptographicException">The text is damaged, or was encrypted with another key.</exception>
    public string Decrypt(string inputData)
    {
        using var aes = GetCryptoServiceProvider();
        return Encoding.ASCII.GetString(aes.DecryptCbc(Convert.FromBase64String(inputData), keys.IV));
    }

    private Aes GetCryptoServiceProvider()
    {
        var aes = Aes.Create();
        aes.Key = keys.Key;
        return aes;
    }
}
