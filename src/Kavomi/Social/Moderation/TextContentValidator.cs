using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.ContentModeration;

/// <summary>Has a text checked before others get to read it, and tells the user when it cannot be used.</summary>
public sealed class TextContentValidator(
    IContentModerationRavura ravura, SnackBarHelper snackBarHelper, ErrorMessageLocalization localization)
{
    /// <summary>False also when the server could not be asked.</summary>
    public async Task<bool> ValidateTextContent(string? input, string? overrideInappropriateTextResultMessage = null)
    {
        if (string.IsNullOrEmpty(input)) return true;

        var result = await ravura.ModerateTextContent(input.Replace('\n', ' ').Replace('\t', ' '));
        if (result is { IsSuccess: true, PassedModeration: true }) return true;
        if (result.IsRequestCanceled) return false;

        var message = result.IsSuccess
            ? overrideInappropriateTextResultMessage ?? localization.TextModerationFailedSnackbarMessage
            : localization.ModerationRequestFailedSnackbarMessage;
        snackBarHelper.ShowInformationSnackBar(message, SnackBarHelper.BRIEF_TIME);
        return false;
    }
}

internal sealed class ModerationServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<TextContentValidator>();
}
