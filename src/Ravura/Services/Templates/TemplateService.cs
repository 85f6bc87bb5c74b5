/*
 * Lists templates for discovery, trends, the user, on-boarding or a filtered search, reads one
 * template or its level, and renames one. The methods get their address from the two BuildUrl
 * overloads and mostly leave sending and reading to the helpers of ServiceBase; RenameTemplate
 * handles the response itself. Optional filters begin with &, so they can only follow an address
 * that already has its top and skip.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Template;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Template;

public sealed class TemplateService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), ITemplateService
{
    public Task<ArrayResult<TemplateInfo>> GetDiscoveryEventTemplates(
        int top, int skip, int? characterCount = null, CancellationToken token = default) =>
        SendRequestForListModels<TemplateInfo>(BuildUrl("discovery", top, skip) + CharacterCountFilter(characterCount), token);

    public Task<ArrayResult<TemplateInfo>> GetTrendingEventTemplates(
        int top, int skip, int? characterCount = null, CancellationToken token = default) =>
        SendRequestForListModels<TemplateInfo>(BuildUrl("trending", top, skip) + CharacterCountFilter(characterCount), token);

    public Task<ArrayResult<TemplateInfo>> GetPersonalEventTemplates(
        int top, int skip, IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        SendRequestForListModels<TemplateInfo>(BuildUrl("personal", top, skip), token, headers: headers);

    public Task<ArrayResult<TemplateInfo>> GetEventTemplates(
        int top, int skip, long? categoryId = null, long? subCategoryId = null, int? characterCount = null, string? filter = null,
        CancellationToken token = default)
    {
        // The empty end point stands for the whole collection: Template/ with the paging query, to
        // which the filters below are added.
        var url = BuildUrl("", top, skip);
        // Only null drops a filter, so an id of 0 is still sent. Category 3 with two characters
        // adds &categoryId=3&characterCount=2.
        if (categoryId is not null) url += $"&categoryId={categoryId}";
        if (subCategoryId is not null) url += $"&subCategoryId={subCategoryId}";
        url += CharacterCountFilter(characterCount);
        // Free text has to be escaped, since an & in it would begin a new parameter; the ids and
        // counts above are numbers and need no escaping.
        if (!string.IsNullOrEmpty(filter)) url += $"&filter={Uri.EscapeDataString(filter)}";
        return SendRequestForListModels<TemplateInfo>(url, token);
    }

    public Task<Result<TemplateInfo>> GetEventTemplate(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<TemplateInfo>(BuildUrl($"{id}"), token);

    public Task<Result<LevelFullData>> GetEventForEventTemplate(long templateId, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelFullData>(BuildUrl($"{templateId}/level"), token);

    public Task<ArrayResult<TemplateInfo>> GetOnBoardingEventTemplates(int top, int skip, CancellationToken token = default) =>
        SendRequestForListModels<TemplateInfo>(BuildUrl("on-boarding", top, skip), token);

    /// <summary>
    /// Neither top nor skip is sent, so the server decides how many templates come back.
    /// </summary>
    public Task<ArrayResult<TemplateInfo>> GetOnBoardingEventTemplatesRandomized(CancellationToken token = default) =>
        SendRequestForListModels<TemplateInfo>(BuildUrl("on-boarding/randomized"), token);

    public async Task<Result<TemplateInfo>> RenameTemplate(long templateId, string newName)
    {
        // The answer is read with DeserializeProtobuf below, so the protobuf flag and that reader
        // have to change together. Without success the body is read as text and passed on with the
        // status code.
        var response = await SendAsync(HttpMethod.Put, BuildUrl($"{templateId}"), new { name = newName }, protobuf: true);
        return response.IsSuccess
            ? Result<TemplateInfo>.Success(Serializer.DeserializeProtobuf<TemplateInfo>(response.Data))
            : Result<TemplateInfo>.Error(response.DataAsText, response.StatusCode);
    }

    private string BuildUrl(string endPoint) => ConcatUrl(Host, "Template/" + endPoint);

    /// <summary>
    /// A top of 20 and a skip of 40 give ?top=20&amp;skip=40, the third page of twenty.
    /// </summary>
    private string BuildUrl(string endPoint, int top, int skip) => ConcatUrl(BuildUrl(endPoint), $"?top={top}&skip={skip}");

    /// <summary>
    /// Null gives an empty string, so callers can append the result without a test of their own.
    /// </summary>
    private static string CharacterCountFilter(int? characterCount) => characterCount is null ? "" : $"&characterCount={characterCount}";
}
