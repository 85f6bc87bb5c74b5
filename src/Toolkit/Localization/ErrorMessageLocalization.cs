/*
 * Holds the snackbar texts for failed moderation, fetched at each read.
 */
namespace UIManaging.Localization;

public sealed class ErrorMessageLocalization : LocalizedTexts
{
    public string ModerationRequestFailedSnackbarMessage => Text();
    public string TextModerationFailedSnackbarMessage => Text();
}
