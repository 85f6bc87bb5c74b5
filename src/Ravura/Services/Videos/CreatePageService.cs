/*
 * Loads the content of the create page for a test group, and pages of items for a single row. Each
 * row method fixes a pair: the content type that goes into the address, and the class into which
 * the answer is read. GetRowAsync builds the address from them and hands it to the list helper of
 * ServiceBase. Nothing is remembered between calls, so the caller passes the row and the target
 * for every page.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.CreatePage;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.CreatePage;

/// <summary>Rows of ideas for a new video, and the items of each row.</summary>
public interface ICreatePageService
{
    Task<Result<CreatePageContentResponse>> GetCreatePageContent(string testGroup, CancellationToken token = default);
    Task<ArrayResult<Video>> GetCreatePageRowVideo(long rowId, long? targetVideoId, int takeNext, CancellationToken token = default);
    Task<ArrayResult<HashtagInfo>> GetCreatePageRowHashtags(
        long rowId, long? targetHashtagId, int takeNext, CancellationToken token = default);
    Task<ArrayResult<TemplateInfo>> GetCreatePageRowTemplates(
        long rowId, long? targetTemplateId, int takeNext, CancellationToken token = default);
    Task<ArrayResult<ExternalSongInfo>> GetCreatePageRowExternalSongs(
        long rowId, long? targetSongId, int takeNext, CancellationToken token = default);
}

public sealed class CreatePageService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), ICreatePageService
{
    /// <summary>
    /// Shared by both kinds of address, create-page/content and create-page/row/..., so a change
    /// here moves them together.
    /// </summary>
    private const string RootEndPoint = "create-page";

    public Task<Result<CreatePageContentResponse>> GetCreatePageContent(string testGroup, CancellationToken token = default) =>
        SendRequestForSingleModel<CreatePageContentResponse>(ConcatUrl(Host, $"{RootEndPoint}/content?testGroup={testGroup}"), token);

    /// <summary>
    /// Content type and class have to fit each other: the first goes to the server in the address,
    /// the second decides how the items that come back are read. A new kind of row needs both.
    /// </summary>
    public Task<ArrayResult<Video>> GetCreatePageRowVideo(
        long rowId, long? targetVideoId, int takeNext, CancellationToken token = default) =>
        GetRowAsync<Video>(rowId, CreatePageContentTypes.Video, targetVideoId, takeNext, token);

    public Task<ArrayResult<HashtagInfo>> GetCreatePageRowHashtags(
        long rowId, long? targetHashtagId, int takeNext, CancellationToken token = default) =>
        GetRowAsync<HashtagInfo>(rowId, CreatePageContentTypes.Hashtag, targetHashtagId, takeNext, token);

    public Task<ArrayResult<TemplateInfo>> GetCreatePageRowTemplates(
        long rowId, long? targetTemplateId, int takeNext, CancellationToken token = default) =>
        GetRowAsync<TemplateInfo>(rowId, CreatePageContentTypes.Template, targetTemplateId, takeNext, token);

    public Task<ArrayResult<ExternalSongInfo>> GetCreatePageRowExternalSongs(
        long rowId, long? targetSongId, int takeNext, CancellationToken token = default) =>
        GetRowAsync<ExternalSongInfo>(rowId, CreatePageContentTypes.Song, targetSongId, takeNext, token);

    /// <summary>
    /// The content type is a part of the path, not a parameter. A null target is written as nothing
    /// while its name stays: ten items without a target give ?target=&amp;takeNext=10, and with
    /// target 7 they give ?target=7&amp;takeNext=10.
    /// </summary>
    private Task<ArrayResult<T>> GetRowAsync<T>(long rowId, string contentType, long? target, int takeNext, CancellationToken token) =>
        SendRequestForListModels<T>(
            ConcatUrl(Host, $"{RootEndPoint}/row/{rowId}/{contentType}?target={target}&takeNext={takeNext}"), token);
}
