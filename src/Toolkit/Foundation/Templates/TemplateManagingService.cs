using Ravura.Models.ClientServer.Template;
using Ravura.Results;

namespace Common;

/// <summary>Renames templates and tells every list that shows them.</summary>
public interface ITemplateManagingService
{
    /// <summary>Carries the old and the new name.</summary>
    event Action<string, string> TemplateRenamed;

    Task<Result<TemplateInfo>> ChangeTemplateName(TemplateInfo template, string newName);
}

public class TemplateManagingService(ITemplateService templates) : ITemplateManagingService
{
    public event Action<string, string>? TemplateRenamed;

    public async Task<Result<TemplateInfo>> ChangeTemplateName(TemplateInfo template, string newName)
    {
        var result = await templates.RenameTemplate(template.Id, newName);
        if (result.IsSuccess) TemplateRenamed?.Invoke(template.Title, result.Model.Title);
        return result;
    }
}
