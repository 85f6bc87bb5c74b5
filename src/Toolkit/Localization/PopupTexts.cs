/*
 * Names the texts of the level editor's popups and of the loading overlay as properties that hold
 * no text themselves. Each getter calls Text(), which takes the property's name from the compiler,
 * joins it to the class name without "Localization" and looks the resulting term up in
 * Terms.Current. The lookup runs on each read, so a merged table or a switched display mode shows
 * at the next read. Renaming a class or a property changes its term, so the text tables must
 * change with it.
 */
namespace UIManaging.Localization;

/// <summary>
/// The term starts with LEVEL_EDITOR_POPUP, so ExitPopupExitOption reads
/// LEVEL_EDITOR_POPUP_EXIT_POPUP_EXIT_OPTION. The prefix comes from the runtime type, so a derived
/// class would look for terms under its own name.
/// </summary>
public class LevelEditorPopupLocalization : LocalizedTexts
{
    public string CameraPermissionDeniedPopupTitle => Text();
    public string CameraPermissionDeniedPopupDescription => Text();
    public string MicrophonePermissionDeniedPopupTitle => Text();
    public string MicrophonePermissionDeniedPopupDescription => Text();
    public string PermissionDeniedPopupSettingsButton => Text();
    public string PermissionDeniedPopupCancelButton => Text();
    public string ExitPopupOptionsTitle => Text();
    public string ExitPopupDeleteStartOverOption => Text();
    public string ExitPopupExitSaveDraftOption => Text();
    public string ExitPopupExitOption => Text();
    public string ExitPopupEraseChangesAndGoBackOption => Text();
    public string DiscardRecordingsPopupDescription => Text();
    public string DiscardRecordingsPopupDiscardButton => Text();
    public string DiscardRecordingsPopupCancelButton => Text();
    public string DeleteClipPopupDescription => Text();
    public string DeleteClipConfirmButton => Text();
    public string DeleteClipCancelButton => Text();
}

/// <summary>What a loading overlay says is going on.</summary>
public class LoadingOverlayLocalization : LocalizedTexts
{
    public string SavingProgressMessage => Text();
    public string LoadingProgressMessage => Text();
    public string LevelEditorHeader => Text();
    public string TaskVideoSubmittingHeader => Text();
    public string WardrobeHeader => Text();
    public string VideoMessageHeader => Text();
    public string VideoPublishingHeader => Text();

    public string MessageSendingHeader => Text();
    public string CollectingClipsHeader => Text();
    public string SettingTheStageHeader => Text();
    public string RemixHeader => Text();
    public string GoingBackToClipEditorHeader => Text();
    public string GoingBackToRecordHeader => Text();
    public string RenderingFailed => Text();
}
