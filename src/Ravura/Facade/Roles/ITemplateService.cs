/*
 * Declares the requests for template lists, for one template with its level data, and for
 * renaming. IEntitiesRavura inherits it, so whoever implements that role answers these too.
 */
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Template;
using Ravura.Results;

namespace Ravura;

/// <summary>The templates that new videos start from.</summary>
public interface ITemplateService
{
    Task<ArrayResult<TemplateInfo>> GetDiscoveryEventTemplates(
        int top, int skip, int? characterCount = null, CancellationToken token = default);
    Task<ArrayResult<TemplateInfo>> GetTrendingEventTemplates(
        int top, int skip, int? characterCount = null, CancellationToken token = default);

    /// <summary>
    /// The only list here that takes headers, which come before the token.
    /// </summary>
    Task<ArrayResult<TemplateInfo>> GetPersonalEventTemplates(
        int top, int skip, IDictionary<string, string>? headers = null, CancellationToken token = default);

    /// <summary>
    /// Filters left out are null; categoryId and subCategoryId share a type, so a swap compiles.
    /// </summary>
    Task<ArrayResult<TemplateInfo>> GetEventTemplates(
        int top, int skip, long? categoryId = null, long? subCategoryId = null, int? characterCount = null, string? filter = null,
        CancellationToken token = default);

    Task<Result<TemplateInfo>> GetEventTemplate(long id, CancellationToken token = default);
    /// <summary>
    /// Takes the id of the template, not of an event.
    /// </summary>
    Task<Result<LevelFullData>> GetEventForEventTemplate(long templateId, CancellationToken token = default);
    Task<ArrayResult<TemplateInfo>> GetOnBoardingEventTemplates(int top, int skip, CancellationToken token = default);
    /// <summary>
    /// Has no top or skip, so a caller cannot page through it.
    /// </summary>
    Task<ArrayResult<TemplateInfo>> GetOnBoardingEventTemplatesRandomized(CancellationToken token = default);
    Task<Result<TemplateInfo>> RenameTemplate(long templateId, string newName);
}
