/*
 * Holds the widgets that both kinds of publish page share and sets the texts that differ between a
 * post and a video message. Nothing here watches the type selection, so PublishPageBase calls
 * ShowTexts at each display and after each change of type.
 */
using Navigation.Args;
using UIManaging.Common.PageHeader;
using UIManaging.Localization;

namespace UIManaging.Pages.PublishPage;

/// <summary>What the publish pages of levels and of video files both show.</summary>
public sealed class PublishForm : Component
{
    [Inject] private PublishPageLocalization _localization = null!;

    [Expected] public PageHeaderView Header { get; private set; } = null!;

    [Expected] public PublishTypeSelectionPanel TypeSelection { get; private set; } = null!;

    [Expected] public VideoPostAttributesPanel Attributes { get; private set; } = null!;

    [Expected] public PostVideoDescriptionPanel Description { get; private set; } = null!;

    [Expected] public Button SettingsButton { get; private set; } = null!;

    [Expected] public ShareDestinationPreview Destinations { get; private set; } = null!;

    [Expected] public PublishVideoButton PublishButton { get; private set; } = null!;

    public void ShowTexts(PublishingType type)
    {
        Header.Header = _localization.GetPageHeader(type);
        Description.DescriptionPlaceholder = _localization.GetVideoDescriptionPlaceholder(type);
        // Hashtags are withheld from a video message only. The flag is set in both directions, so
        // switching back to a post offers them again.
        Description.OffersHashtags = type != PublishingType.VideoMessage;
        PublishButton.UpdateLabel(type);
    }
}
