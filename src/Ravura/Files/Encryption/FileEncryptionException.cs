namespace Ravura.Encryption;

/// <summary>A file could not be encrypted or decrypted. The log and the exception catcher know these errors by their prefix.</summary>
public sealed class FileEncryptionException(string message, Exception innerException) : Exception(message, innerException)
{
    public static readonly string ERROR_PREFIX = "[ENCRYPTION_ERROR]";

    public static string BuildErrorMessage(string message) => $"{ERROR_PREFIX} {message}";
}
