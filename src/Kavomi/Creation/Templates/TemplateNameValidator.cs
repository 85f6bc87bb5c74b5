using System.Globalization;
using System.Text.RegularExpressions;
using Common;
using UIManaging.Localization;

namespace UIManaging.Common;

/// <summary>Tells what is wrong with the name of a template: its length, or what the server thinks of it.</summary>
public sealed partial class TemplateNameValidator(IVideoRavura ravura, EditTemplateLocalization localization)
{
    private const int MIN_LENGTH = 4;
    private const int MAX_LENGTH = 25;

    /// <summary>For a template that comes from another one, since each name is there once: "Roof 2" after "Roof", then "Roof 3".</summary>
    public static string MakeNameLike(string title)
    {
        var number = Number().Match(title);
        var next = $" {(number.Success ? int.Parse(number.ValueSpan) + 1 : 2)}";
        var name = number.Success ? title[..number.Index] : title;
        var letters = StringInfo.ParseCombiningCharacters(name);
        var longest = MAX_LENGTH - next.Length;
        return (letters.Length > longest ? name[..letters[longest]] : name).TrimEnd() + next;
    }

    /// <summary>Null for a name that can be used.</summary>
    public async Task<string?> FindProblem(string name) => CheckLength(name) ?? await CheckWithServer(name);

    [GeneratedRegex("(?<= )[1-9][0-9]?$")]
    private static partial Regex Number();

    private string? CheckLength(string name) => new StringInfo(name).LengthInTextElements switch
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
