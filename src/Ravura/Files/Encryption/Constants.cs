namespace Ravura.Encryption;

/// <summary>The measures of encrypted files.</summary>
internal static class Constants
{
    public const string ENCRYPTED_FILE_EXTENSION = ".bin";
    public const int DEFAULT_BUFFER_SIZE = 81920;

    /// <summary>No more than this many bytes at the head of a partially encrypted file are encrypted.</summary>
    public const int ENCRYPTED_BLOCK_LENGTH = 65536;

    /// <summary>How many bytes at the head of a partially encrypted file of this length are encrypted.</summary>
    public static int GetEncryptionBlockLength(long length) => length switch
    {
        <= 1024 => 128,
        <= 4096 => 512,
        <= 32768 => 1024,
        <= 65536 => 2048,
        _ => ENCRYPTED_BLOCK_LENGTH,
    };
}
