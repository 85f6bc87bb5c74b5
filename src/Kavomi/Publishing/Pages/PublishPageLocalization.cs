/*
 * Supplies the texts of the publish pages, each property fetching its own through Text() at every
 * access. The three methods at the end choose between the wording of a post and of a video message
 * for PublishForm and PublishVideoButton. They test for VideoMessage alone, so a further
 * PublishingType would get the wording of a post.
 */
using Navigation.Args;

namespace UIManaging.Localization;

public sealed class PublishPageLocalization : LocalizedTexts
{
    public string PageHeaderPublish => Text();

    public string PageHeaderMessage => Text();

    public string PublishVideoButtonText => Text();

    public string SendMessageButtonText => Text();

    public string VideoPostDescriptionPlaceholder => Text();

    public string VideoMessageDescriptionPlaceholder => Text();

    /// <summary>
    /// Shown for posts only, since messages skip the length check.
    /// </summary>
    public string DescriptionCharacterLimitMessage => Text();

    public string MentionsLimitReachedSnackbarMessage => Text();

    public string DescriptionModerationFailedSnackbarMessage => Text();

    /// <summary>
    /// Refuses the description and the message together, because both are checked as one joined
    /// text.
    /// </summary>
    public string MessageDescriptionModerationFailedSnackbarMessage => Text();

    public string LinkAddedText => Text();

    public string TemplateNameSavedMessage => Text();

    public string TemplateLockedReasonTemplate => Text();

    public string TemplateLockedReasonRemix => Text();

    public string TemplateVideoPrivacyPopupTitle => Text();

    public string TemplateVideoPrivacyPopupText => Text();

    public string TemplateVideoPrivacyPopupYesText => Text();

    public string TemplateVideoPrivacyPopupNoText => Text();

    public string GetPageHeader(PublishingType type) => type == PublishingType.VideoMessage ? PageHeaderMessage : PageHeaderPublish;

    public string GetButtonLabel(PublishingType type) =>
        type == PublishingType.VideoMessage ? SendMessageButtonText : PublishVideoButtonText;

    public string GetVideoDescriptionPlaceholder(PublishingType type) =>
        type == PublishingType.VideoMessage ? VideoMessageDescriptionPlaceholder : VideoPostDescriptionPlaceholder;
}
