/*
 * Runs the part of publishing that posts and video messages have in common. At display it
 * initialises the form, and each change of type or destination refreshes texts, receivers and
 * chips. A press on the publish button runs CheckAndHandOver, which goes through the checks in
 * order and gives the collected settings to the subclass through HandOver. Since some checks wait
 * for the user or a service, the attempt is compared with the state of the page again before
 * anything is handed over. Subclasses that override the lifecycle methods must call the base.
 */
using Extensions;
using Modules.ContentModeration;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>Collects the user's choices for a post or a video message, checks them, and hands them to the flow.</summary>
public abstract class PublishPageBase<TPageArgs, TPostPanel> : GenericPage<TPageArgs>
    where TPageArgs : PageArgs
    where TPostPanel : PostVideoSettingsPanelBase
{
    [Inject] private TextContentValidator _textValidator = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private PublishPageLocalization _localization = null!;

    private readonly LatestAttempt _publishing = new();

    public override bool HoldsUnsavedWork => true;

    public PublishingType CurrentPublishingType => Form.TypeSelection.CurrentlySelected;

    [Expected] protected PublishForm Form { get; private set; } = null!;

    [Expected] protected TPostPanel PostSettingsPanel { get; private set; } = null!;

    [Expected] protected VideoMessageSettingsPanel VideoMessageSettingsPanel { get; private set; } = null!;

    [Inject] protected VideoPostAttributesModel VideoPostAttributesModel { get; private set; } = null!;

    protected virtual bool IsPublishingAllowed => true;

    private bool IsVideoMessage => CurrentPublishingType == PublishingType.VideoMessage;

    /// <summary>
    /// Follows the selected type at each access, so the same call can reach a different panel after
    /// a switch.
    /// </summary>
    private VideoSettingsPanelBase SettingsPanel => IsVideoMessage ? VideoMessageSettingsPanel : PostSettingsPanel;

    protected abstract void HandOver(VideoUploadingSettings settings);

    /// <summary>The last word, after all checks.</summary>
    protected virtual Task<bool> Confirm() => Task.FromResult(true);

    /// <summary>The twin of the display, also when the page goes with its scene and is never hidden.</summary>
    protected virtual void OnLeft()
    {
        Form.Attributes.CleanUp();
        Form.Description.CleanUp();
    }

    protected override void OnCreated()
    {
        Form.PublishButton.PublishVideoRequested += StartVideoPublishing;
        Form.SettingsButton.OnClick += ShowSettingsPanel;
        Form.TypeSelection.PublishTypeChanged += _ => ShowSettingsPanel();
        Form.Description.MentionSelected += PostSettingsPanel.OnMentionSelected;
        PostSettingsPanel.DestinationSelected += OnDestinationSelected;
        VideoMessageSettingsPanel.DestinationSelected += OnDestinationSelected;
    }

    protected override void OnDisplayStart(TPageArgs args)
    {
        Form.Description.Initialize();
        Form.Attributes.Initialize(VideoPostAttributesModel);
        RefreshPageSettings();
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // The description is initialised at display and cleaned up in OnLeft, so this flag tells
        // whether a display is still open. It keeps OnLeft from running for a page that was never
        // shown, or again at clean-up after hiding.
        if (Form.Description.IsInitialized) OnLeft();
        base.OnHidingBegin(onComplete);
    }

    protected override void OnCleanUp()
    {
        if (Form.Description.IsInitialized) OnLeft();
    }

    protected void StartVideoPublishing() => Form.PublishButton.Run(CheckAndHandOver);

    /// <summary>Whoever goes elsewhere while his text is still being checked no longer publishes.</summary>
    protected void Leave(Action? way)
    {
        // Cancelled before the way is taken, so a check that finishes later finds its attempt
        // withdrawn and hands nothing over.
        _publishing.Cancel();
        way?.Invoke();
    }

    protected VideoUploadingSettings ExtractVideoUploadingSettings()
    {
        var info = PostSettingsPanel.ToPublishInfo();
        info.DescriptionText = Form.Description.ParsedDescriptionText;

        // Destinations come from the panel of the selected type, but the message text is included
        // for a post too, so that it survives a switch of type or a return to the page.
        var destinations = SettingsPanel.ShareDestinationData;
        return new(CurrentPublishingType, info, new MessagePublishInfo
        {
            MessageText = VideoMessageSettingsPanel.Message,
            ShareDestination = new ShareDestination(destinations?.Chats, destinations?.Users),
        });
    }

    private async Task CheckAndHandOver()
    {
        // Both are taken before the first await, to be compared with the state of the page
        // afterwards.
        var (args, publishing) = (OpenPageArgs, _publishing.Begin());
        // The chain stops at the first refusal. Checks that need no waiting come first, and the
        // user is asked for receivers only once the text has passed.
        var isAccepted = RequireNoOtherPublication() && ValidateLength() && await ValidateText() && await ValidateDestination()
            && await Confirm();
        if (!isAccepted || publishing.IsCancellationRequested || !IsShowing(args) || !Form.PublishButton.Interactable) return;

        // Switched off before HandOver, so that a cancelled recording reported during that call
        // can still switch it on again. Otherwise it stays off until the button is next enabled.
        Form.PublishButton.Interactable = false;
        var settings = ExtractVideoUploadingSettings();
        // Only the settings handed over get the joined text. ExtractVideoUploadingSettings keeps
        // the message apart, because drafts and the way back need it without the description.
        if (IsVideoMessage) settings.MessagePublishInfo!.MessageText = GetTextForOthers();
        HandOver(settings);
    }

    private void ShowSettingsPanel()
    {
        SettingsPanel.Show();
        RefreshPageSettings();
    }

    private void OnDestinationSelected(ShareDestinationData destinations)
    {
        // A choice made on the post panel is copied to the message panel, so it is still there
        // after a switch to a message. A choice on the message panel does not reach the post
        // panel.
        VideoMessageSettingsPanel.ShareDestinationData = destinations;
        RefreshPageSettings();
    }

    private void RefreshPageSettings()
    {
        Form.ShowTexts(CurrentPublishingType);
        Form.Destinations.Show(SettingsPanel.ShareDestinationData);
        // Null marks a post for the chips; any other value makes the access chip give way to the
        // receivers.
        VideoPostAttributesModel.Receivers.Value = IsVideoMessage ? ShareDestinationPreview.NamesOf(SettingsPanel.ShareDestinationData) : null;
    }

    private bool RequireNoOtherPublication()
    {
        if (IsPublishingAllowed) return true;

        _popupManagerHelper.OpenVideoStillRenderingPopup();
        return false;
    }

    private bool ValidateLength()
    {
        // The character limit binds posts only; a message passes whatever its length.
        if (IsVideoMessage || !Form.Description.IsCharLimitExceeded) return true;

        _snackBarHelper.ShowInformationSnackBar(_localization.DescriptionCharacterLimitMessage, SnackBarHelper.BRIEF_TIME);
        return false;
    }

    /// <summary>The user can go on editing meanwhile, so the checked text must be the one that still stands there.</summary>
    private async Task<bool> ValidateText()
    {
        var text = GetTextForOthers();
        var refusal = IsVideoMessage
            ? _localization.MessageDescriptionModerationFailedSnackbarMessage
            : _localization.DescriptionModerationFailedSnackbarMessage;
        // The page is looked at only after the wait, and its text only if it is still displayed.
        // If the user turned "Hi" into "Hi all" meanwhile, the result is false and a new press is
        // needed.
        return await _textValidator.ValidateTextContent(text, refusal) && IsInitialized && IsDisplayed && text == GetTextForOthers();
    }

    /// <summary>A chat shows no description of a video, so that stands above the text of the message.</summary>
    private string GetTextForOthers()
    {
        var description = Form.Description.ParsedDescriptionText;
        if (!IsVideoMessage) return description;

        // Blank parts drop out along with their line break: "Sunset" and "Look" give two lines,
        // "Sunset" and a blank message give just "Sunset", and two blanks give an empty text.
        return string.Join('\n', new[] { description, VideoMessageSettingsPanel.Message }.Where(text => !string.IsNullOrWhiteSpace(text)));
    }

    private async Task<bool> ValidateDestination()
    {
        if (!IsVideoMessage) return true;

        // The selection opens only when nobody is chosen yet. Closing it without a choice leaves
        // HasDestinations false, which ends the attempt.
        if (!VideoMessageSettingsPanel.HasDestinations) await VideoMessageSettingsPanel.OpenSendDestinationSelection();
        return VideoMessageSettingsPanel.HasDestinations;
    }
}

/// <summary>The pages, panels and chips of the scene share one model.</summary>
public sealed class PublishPageInstaller : Installer
{
    public override void InstallBindings() => Container.Bind<VideoPostAttributesModel>();
}
