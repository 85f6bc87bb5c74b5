/*
 * Offers three snackbar messages as properties, each looked up through Text() when read.
 */
namespace UIManaging.Localization;

public sealed class LevelEditorCameraSettingsLocalization : LocalizedTexts
{
    public string TimeLimitReachedSnackbarMessage => Text();
    public string NoMicrophoneSnackbarMessage => Text();
    public string VoiceMissingSnackbarMessage => Text();
}
