/*
 * Hands event template queries, and the renaming of a template, to one template service through
 * Ask. BuildTemplateServices creates that service from the client server host and has to run
 * before the field holds anything to ask. The methods keep no state and change no arguments, so
 * paging and filtering are left to the service.
 */
using Ravura.Authorization;
using Ravura.ClientServer.Template;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Template;
using Ravura.Results;

namespace Ravura;

/// <summary>Event templates.</summary>
public sealed partial class ServerRavura
{
    private ITemplateService? _templateService;

    public Task<ArrayResult<TemplateInfo>> GetDiscoveryEventTemplates(
        int top, int skip, int? characterCount = null, CancellationToken token = default) =>
        Ask(_templateService, service => service.GetDiscoveryEventTemplates(top, skip, characterCount, token), token);

    public Task<ArrayResult<TemplateInfo>> GetTrendingEventTemplates(
        int top, int skip, int? characterCount = null, CancellationToken token = default) =>
        Ask(_templateService, service => service.GetTrendingEventTemplates(top, skip, characterCount, token), token);

    public Task<ArrayResult<TemplateInfo>> GetPersonalEventTemplates(
        int top, int skip, IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        Ask(_templateService, service => service.GetPersonalEventTemplates(top, skip, headers, token), token);

    /// <summary>
    /// The optional filters are passed on as they are, nulls included. Both top and skip are ints,
    /// as are both ids nullable longs, so swapped arguments would still compile; keep the order in
    /// step with the service when adding a filter.
    /// </summary>
    public Task<ArrayResult<TemplateInfo>> GetEventTemplates(
        int top, int skip, long? categoryId = null, long? subCategoryId = null, int? characterCount = null, string? filter = null,
        CancellationToken token = default) =>
        Ask(_templateService, service => service.GetEventTemplates(
            top, skip, categoryId, subCategoryId, characterCount, filter, token), token);

    public Task<Result<TemplateInfo>> GetEventTemplate(long id, CancellationToken token = default) =>
        Ask(_templateService, service => service.GetEventTemplate(id, token), token);

    public Task<Result<LevelFullData>> GetEventForEventTemplate(long templateId, CancellationToken token = default) =>
        Ask(_templateService, service => service.GetEventForEventTemplate(templateId, token), token);

    public Task<ArrayResult<TemplateInfo>> GetOnBoardingEventTemplates(int top, int skip, CancellationToken token = default) =>
        Ask(_templateService, service => service.GetOnBoardingEventTemplates(top, skip, token), token);

    public Task<ArrayResult<TemplateInfo>> GetOnBoardingEventTemplatesRandomized(CancellationToken token = default) =>
        Ask(_templateService, service => service.GetOnBoardingEventTemplatesRandomized(token), token);

    /// <summary>
    /// Takes no token, unlike the queries above, so a caller cannot cancel a rename once it is
    /// sent.
    /// </summary>
    public Task<Result<TemplateInfo>> RenameTemplate(long templateId, string newName) =>
        Ask(_templateService, service => service.RenameTemplate(templateId, newName));

    /// <summary>
    /// Running this again replaces the service, and later calls then go to the new host.
    /// </summary>
    private void BuildTemplateServices(IHostProvider hosts)
    {
        _templateService = new TemplateService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
