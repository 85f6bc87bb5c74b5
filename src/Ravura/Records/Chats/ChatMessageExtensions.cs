/*
 * Puts a main file, either a picture in memory or a file on the disk, into the Files of a chat
 * message, marked as modified locally.
 */
using Engine;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Chat;

public static class ChatMessageExtensions
{
    /// <summary>
    /// The FileInfo constructor encodes the picture during this call: as PNG for Png, as JPEG for
    /// any other extension.
    /// </summary>
    public static void AttachFile(this IChatMessageModel chatMessage, Texture image, FileExtension extension) =>
        chatMessage.Attach(new FileInfo(image, extension, resolution: null, FileType.MainFile));

    public static void AttachFile(this IChatMessageModel chatMessage, string filePath) =>
        chatMessage.Attach(new FileInfo(filePath, FileType.MainFile, FileExtension.Null));

    private static void Attach(this IChatMessageModel chatMessage, FileInfo file)
    {
        // A message that has had no files yet can hold null here, on which Add would fail.
        chatMessage.Files ??= [];
        chatMessage.Files.Add(file);
    }
}
