using Common;
using UIManaging.Localization;

namespace UIManaging.Common;

/// <summary>Tells what is wrong with the name of a template: its length, or what the server thinks of it.</summary>
public sealed class TemplateNameValidator(IVideoRavura ravura, EditTemplateLocalization localization)
{
    private const int MIN_LENGTH = 4;
    private const int MAX_LENGTH = 25;
    private const string SECOND = " 2";

    /// <summary>For a template that comes from another one: each name is there once.</summary>
    public static string MakeNameLike(string title) => title[..Math.Min(title.Length, MAX_LENGTH - SECOND.Length)].TrimEnd() + SECOND;

    /// <summary>Null for a name that can be used.</summary>
    public async Task<string?> FindProblem(string name) => CheckLength(name) ?? await CheckWithServer(name);

    private string? CheckLength(string name) => name.Length switch
    {
        < MIN_LENGTH => string.Format(localization.TemplateNameMinLengthMessage, MIN_LENGTH),
        > MAX_LENGTH => string.Format(localization.TemplateNameMaxLengthMessage, MAX_LENGTH),
        _ => null,
    };

    private async Task<string?> CheckWithServer(string name)
    {
        var result = await ravura.CheckTemplateName(name);
        if (result.IsSuccess) return null;

        return ServerError.ReadCode(result.ErrorMessage) switch
        {
            null => result.IsLost ? Terms.Current.Get("REQUEST_NOT_ANSWERED") : localization.TemplateNameNotChecked,
            Constants.ErrorMessage.TEMPLATE_MODERATION_FAILED_ERROR_CODE => localization.TemplateNameErrorMessage,
            Constants.ErrorMessage.TEMPLATE_NAME_TAKEN_ERROR_CODE => localization.TemplateNameTaken,
            var code => code,
        };
    }
}
