/*
 * Shows a reduced publish page for a level and passes the user's choices on as upload settings.
 * OnDisplayStart fills the preview, the tagged member count, the cart and, on a first visit, the
 * description and access. The publish button and the cart's buy button both end in
 * StartVideoPublishing, which checks the length, logs the press and calls OnMoveNextRequested. The
 * arguments class carries these callbacks, and its two factory methods fix the access and the row
 * of tagged members.
 */
using Models;
using Modules.Amplitude;
using Modules.InputHandling;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.LevelEditor.Cart;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>Publishes a newcomer's first level: always as a post, with a description and an audience only.</summary>
public sealed class OnboardingPublishPage : GenericPage<OnboardingPublishPageArgs>
{
    [Expected] private DescriptionPanel _descriptionPanel = null!;
    [Expected] private LevelVideoPostPreviewPanel _previewPanel = null!;
    [Expected] private PrivacyButton _privacyButton = null!;
    [Expected] private SceneObject _taggedMembersRow = null!;
    [Expected] private Label _taggedMembersCount = null!;
    [Expected] private PublishVideoButton _publishButton = null!;
    [Expected] private ShoppingCartPublishManager _shoppingCart = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private IInputManager _inputManager = null!;

    public override PageId Id => PageId.OnboardingPublishPage;

    /// <summary>
    /// Subscribed once for the life of the page and not on each display, or one press would publish
    /// several times after a return.
    /// </summary>
    protected override void OnCreated()
    {
        _publishButton.PublishVideoRequested += StartVideoPublishing;
        _shoppingCart.BuyButtonClicked += StartVideoPublishing;
    }

    protected override void OnDisplayStart(OnboardingPublishPageArgs args)
    {
        var level = args.LevelData;
        _inputManager.Enable(false);
        // The preview callback gets the level that is on display, and a page without
        // OnPreviewRequested ignores the tap.
        _previewPanel.Initialize(new LevelVideoPostPreviewPanelModel(() => args.OnPreviewRequested?.Invoke(level), level));
        _taggedMembersRow.SetActive(args.ShowTaggedMembersCount);
        // Counted from the level with the local user's group id passed in. It is filled even when
        // the row is hidden.
        _taggedMembersCount.Text = level.GetTaggedMemberGroupIds(_localUser.GroupId).Length.ToString();
        _shoppingCart.Init(level);
        _publishButton.UpdateLabel(PublishingType.Post);

        // Back from picking friends, the page keeps what has been chosen.
        if (!args.Backed) (_descriptionPanel.RawText, _privacyButton.Access) = (args.Description, args.DefaultVideoAccess);
        base.OnDisplayStart(args);
    }

    private void StartVideoPublishing()
    {
        // Checked before anything is logged or switched off, so the user can shorten the text and
        // press again. The description panel already marks the surplus letters.
        if (_descriptionPanel.IsCharLimitExceeded)
        {
            _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("POST_LENGTH_LIMIT"), SnackBarHelper.BRIEF_TIME);
            return;
        }

        // Off before the settings are handed on, so a second press cannot send the same level
        // twice.
        _publishButton.Interactable = false;

        var properties = new Dictionary<string, object> { ["LevelId"] = OpenPageArgs.LevelData.Id };
        _amplitudeManager.LogEventWithEventProperties("publish_button_pressed", properties);

        // Reads the controls at the moment of the press. The description is the parsed text, in
        // which mentions carry user ids, not the raw text that drafts use.
        var info = new PublishInfo
        {
            Access = _privacyButton.Access,
            SelectedUsers = [.. _privacyButton.SelectedUsers.Select(user => user.Id)],
            DescriptionText = _descriptionPanel.GetParsedText(),
            ExternalLinkType = ExternalLinkType.Invalid,
        };
        // The type is fixed to Post, matching the label set in OnDisplayStart, and no message part
        // is given.
        OpenPageArgs.OnMoveNextRequested?.Invoke(new VideoUploadingSettings(PublishingType.Post, info, null));
    }
}

public sealed class OnboardingPublishPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.OnboardingPublishPage;

    public required Level LevelData { get; init; }

    /// <summary>
    /// Raw text, as it is assigned to the panel's RawText. Ignored when the page is shown again
    /// with Backed set.
    /// </summary>
    public string Description { get; init; } = "";

    /// <summary>
    /// Only a starting value: the privacy button holds the choice from then on, and publishing
    /// reads it there.
    /// </summary>
    public VideoAccess DefaultVideoAccess { get; init; }

    public bool ShowTaggedMembersCount { get; init; }

    public Action<VideoUploadingSettings>? OnMoveNextRequested { get; init; }

    public Action<Level>? OnPreviewRequested { get; init; }

    /// <summary>
    /// Starts with private access and leaves ShowTaggedMembersCount at false, so the row stays
    /// hidden. The user can still change the access on the page.
    /// </summary>
    public static OnboardingPublishPageArgs PrivacySettingsOnly(
        Level level, string description, Action<VideoUploadingSettings> onMoveNext, Action<Level> onPreview) => new()
    {
        LevelData = level, Description = description, OnMoveNextRequested = onMoveNext, OnPreviewRequested = onPreview,
        DefaultVideoAccess = VideoAccess.Private,
    };

    /// <summary>
    /// Starts with access for friends and shows how many members are tagged. Otherwise it fills the
    /// arguments just as PrivacySettingsOnly does.
    /// </summary>
    public static OnboardingPublishPageArgs WithTaggedMembers(
        Level level, string description, Action<VideoUploadingSettings> onMoveNext, Action<Level> onPreview) => new()
    {
        LevelData = level, Description = description, OnMoveNextRequested = onMoveNext, OnPreviewRequested = onPreview,
        DefaultVideoAccess = VideoAccess.ForFriends, ShowTaggedMembersCount = true,
    };
}
