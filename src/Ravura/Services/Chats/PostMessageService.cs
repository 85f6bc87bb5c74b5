/*
 * Sends a chat message with its files: PostMessage hands the model to SendModel, and the overrides
 * tell the base class which files belong to it and how to keep them.
 */
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer.Chat;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Chat;

/// <summary>Posts messages with their pictures.</summary>
internal sealed class PostMessageService(
    string host, IRequestHelper requestHelper, ISerializer serializer, ModelsFileUploader filesUploader, AssetsCache assetsCache,
    string endPoint)
    : FilesUploadingServiceBase<ChatMessage, AddMessageModel>(host, requestHelper, serializer, filesUploader, assetsCache)
{
    public async Task<Result> PostMessage(long chatId, AddMessageModel model) => 
        await SendModel(model, $"{endPoint}/{chatId}/message", isNew: true);

    /// <summary>
    /// A null list counts as no files.
    /// </summary>
    protected override ICollection<FileInfo> CollectFiles(AddMessageModel model) => model.Files ?? [];

    protected override async Task MoveUploadedFilesToCache(AddMessageModel sendModel, ChatMessage response)
    {
        // The files come from the sent model but are stored under the answered message.
        foreach (var file in CollectFiles(sendModel)) await SaveFileAsync(response, file);
    }
}
