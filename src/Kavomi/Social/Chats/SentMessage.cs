using Newtonsoft.Json;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using UIManaging.Common.InputFields;

namespace Modules.Chat;

/// <summary>A message as its writer has composed it.</summary>
/// <param name="ChatId">Where it goes.</param>
/// <param name="Newest">The last message that the chat had before: 0 in an empty chat, null when nobody knew.</param>
/// <param name="Typed">The text with its mentions.</param>
/// <param name="VideoId">Of the video that goes with it.</param>
public sealed record SentMessage(long ChatId, long? Newest, string Typed, long? VideoId = null)
{
    // These don't outlive the program.
    [JsonIgnore] public ChatMessage? Reply { get; init; }
    [JsonIgnore] public Texture? Photo { get; init; }
    [JsonIgnore] public Video? Video { get; init; }
    [JsonIgnore] public Task<Texture?>? VideoThumbnail { get; init; }

    [JsonIgnore] public bool IsEmpty => Text.Length == 0 && Photo is null && VideoId is null;

    /// <summary>What is no part of the text.</summary>
    [JsonIgnore] public bool HasAttachment => Reply is not null || Photo is not null || Video is not null;

    private string Text { get; } = TypedText.CleanUp(RichInputFieldUtils.ToPublishedText(Typed));

    /// <summary>Only what came after it was sent can be it, however many read alike.</summary>
    public bool IsAmong(IEnumerable<ChatMessage> messages, long author) => messages.Any(message =>
        message.Id > Newest && message.Group?.Id == author && (message.Text ?? "") == Text && message.VideoId == VideoId);

    public AddMessageModel ToModel()
    {
        var model = new AddMessageModel { Text = Text, ReplyToMessageId = Reply?.Id, VideoId = VideoId };
        if (Photo is not null) model.AttachFile(Photo, FileExtension.Jpg);
        return model;
    }
}
