/*
 * Adds the level-only choices to the post settings of the base panel. Init comes first, since the
 * other methods read _level; it fills the switches from earlier choices, and ToPublishInfo later
 * gathers them on top of the base's values. The template state is changed through SetTemplate
 * alone, which keeps the toggle, the edit button, the label and the attributes in step. Template
 * and audience depend on each other: confirming a name makes the video public, and a narrower
 * audience leads to a popup that may drop the template.
 */
using Common;
using Engine.Device;
using Extensions;
using Models;
using Navigation.Args;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>What only a level's video offers: being remixed, becoming a template, and copies for the gallery.</summary>
public sealed class LevelVideoPostSettingsPanel : PostVideoSettingsPanelBase
{
    /// <summary>The switch has come to rest before the popup covers it.</summary>
    private const int TEMPLATE_POPUP_DELAY_MS = 150;

    [Expected] private SceneObject _taggedMembersRow = null!;
    [Expected] private Label _taggedMembersCount = null!;
    [Expected] private SceneObject _allowRemixSetting = null!;
    [Expected] private Toggle _allowRemixToggle = null!;
    [Expected] private Toggle _saveToDeviceToggle = null!;
    [Expected] private SceneObject _landscapeSetting = null!;
    [Expected] private Toggle _landscapeToggle = null!;
    [Expected] private SceneObject _templateSetting = null!;
    [Expected] private Toggle _templateToggle = null!;
    [Expected] private Button _editTemplateButton = null!;
    [Expected] private Label _templateLabel = null!;

    [Inject] private INativeGalleryPermissionsHelper _galleryPermissions = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private Level _level = null!;
    private string? _initialTemplateName;

    public bool GenerateTemplate { get; private set; }

    public string? GenerateTemplateName { get; private set; }

    private bool OffersLandscapeMode => _saveToDeviceToggle.IsOn && !_level.IsVideoMessageBased();

    private bool IsVideoEligibleForTemplate => !_level.IsRemix() && !_level.UsesTemplateEvent() && !_level.IsVideoMessageBased();

    public void Init(Level level, VideoUploadingSettings settings, GroupInfo? originalCreator, TemplateInfo? initialTemplate)
    {
        (_level, _initialTemplateName) = (level, initialTemplate?.Title);
        PublishInfo? given = settings.PublishInfo;
        // Only settings marked as filled in restore the switches; others contribute just the
        // template, its popup and the audience, and the switches get their defaults.
        var earlier = given is { IsFilledIn: true } ? given : null;
        var taggedIds = level.GetTaggedMemberGroupIds(LocalUser.GroupId);

        _taggedMembersRow.SetActive(!level.IsVideoMessageBased() && taggedIds.Length > 0);
        InitSwitches(earlier);
        SetTemplate(given?.GenerateTemplate ?? false, given?.GenerateTemplateWithName);
        Attributes.OriginalCreator.Value = originalCreator?.Nickname;
        Attributes.RefreshTaggedGroupsInfo(level);
        _taggedMembersCount.Text = Attributes.TaggedUsersCount.Value.ToString();
        Init(taggedIds, earlier);
        if (earlier is null && given is not null) Access = given.Access;
        if (given is { ShowTemplatePopup: true }) OfferTemplateOnce(given);
    }

    public override PublishInfo ToPublishInfo()
    {
        var info = base.ToPublishInfo();
        info.AllowRemix = _allowRemixToggle.IsOn;
        info.SaveToDevice = _saveToDeviceToggle.IsOn;
        // The landscape toggle keeps its value while its row is hidden, so it counts only when a
        // copy is saved and the video is not message-based.
        info.IsLandscapeMode = OffersLandscapeMode && _landscapeToggle.IsOn;
        info.GenerateTemplate = GenerateTemplate;
        info.GenerateTemplateWithName = GenerateTemplateName;
        return info;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var toggle in new[] { _allowRemixToggle, _saveToDeviceToggle, _landscapeToggle }) toggle.OnValueChanged += _ => ReportChange();
        _saveToDeviceToggle.OnValueChanged += OnSaveToDeviceChanged;
        _templateToggle.OnValueChanged += OnTemplateToggleChanged;
        _editTemplateButton.OnClick += OpenTemplatePopup;
    }

    /// <summary>A template needs a public video. Only an explicit "no" widens the audience again.</summary>
    protected override void OnPrivacyValueChanged(VideoAccess access)
    {
        base.OnPrivacyValueChanged(access);
        if (access == VideoAccess.Public || !GenerateTemplate) return;

        _popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = Texts.TemplateVideoPrivacyPopupTitle,
            Description = Texts.TemplateVideoPrivacyPopupText,
            YesButtonText = Texts.TemplateVideoPrivacyPopupYesText,
            NoButtonText = Texts.TemplateVideoPrivacyPopupNoText,
            OnNo = () => Access = VideoAccess.Public,
            OnClose = _ =>
            {
                // Yes and a plain close arrive here with the audience still narrowed, and the
                // template goes. After No, which has to run first, the video is public and the
                // template stays. The popup can outlive the panel, hence the check for
                // IsDestroyed.
                if (!IsDestroyed && Access != VideoAccess.Public) DropTemplate();
            },
        });
    }

    private void InitSwitches(PublishInfo? earlier)
    {
        var isRemixForced = _level.IsVideoMessageBased() || _level.IsRemix();
        _allowRemixSetting.SetActive(!isRemixForced);
        // Where the user has no choice the value is fixed: false for a message, true for a remix,
        // and false if the level is both. Otherwise the earlier choice holds, or true without one.
        _allowRemixToggle.IsOn = isRemixForced ? !_level.IsVideoMessageBased() : earlier?.AllowRemix ?? true;
        _templateSetting.SetActive(!_level.IsVideoMessageBased());
        // Set silently, as the handler could ask for gallery permission while the panel opens. The
        // landscape row is therefore updated by hand below.
        _saveToDeviceToggle.SetIsOnWithoutNotify(earlier?.SaveToDevice ?? false);
        _landscapeToggle.IsOn = earlier?.IsLandscapeMode ?? false;
        _landscapeSetting.SetActive(OffersLandscapeMode);
    }

    private void OnSaveToDeviceChanged(bool isOn)
    {
        _landscapeSetting.SetActive(OffersLandscapeMode);
        if (!isOn || _galleryPermissions.IsPermissionGranted(GalleryPermission.Write, MediaKinds.Video)) return;

        // A refusal switches the toggle off, which calls this handler again; with isOn false it
        // hides the landscape row and asks nothing.
        _galleryPermissions.RequestPermission(GalleryPermission.Write, onSuccess: null, onFail: () => _saveToDeviceToggle.IsOn = false);
    }

    private void OfferTemplateOnce(PublishInfo info)
    {
        // The comparison with true also turns away a level without a first event. The flag stays
        // set then, as nothing was offered.
        if (!IsVideoEligibleForTemplate || _level.GetFirstEvent()?.HasMusic() != true) return;

        // Cleared in the caller's own object, so that the same settings do not bring the popup up
        // again.
        info.ShowTemplatePopup = false;
        OpenTemplatePopup();
    }

    private async void OnTemplateToggleChanged(bool isOn)
    {
        if (!isOn)
        {
            DropTemplate();
            return;
        }

        await Task.Delay(TEMPLATE_POPUP_DELAY_MS);
        if (!IsDestroyed && _templateToggle.IsOn) OpenTemplatePopup();
    }

    private void OpenTemplatePopup()
    {
        if (IsVideoEligibleForTemplate)
        {
            // DropTemplate serves as the way back, so closing the popup unsaved also gives up a
            // template confirmed earlier.
            _popupManager.ShowPopup(
                new EditTemplatePopupConfiguration(GenerateTemplateName, GenerateTemplateConfirmed, DropTemplate), onTop: true);
            return;
        }

        DropTemplate();
        if (_level.UsesTemplateEvent()) _snackBarHelper.ShowInformationSnackBar(Texts.TemplateLockedReasonTemplate);
        else if (_level.IsRemix()) _snackBarHelper.ShowInformationSnackBar(Texts.TemplateLockedReasonRemix);
    }

    private void GenerateTemplateConfirmed(bool generate, string name)
    {
        SetTemplate(generate, name);
        if (!generate) return;

        Access = VideoAccess.Public;
        _snackBarHelper.ShowInformationSnackBar(Texts.TemplateNameSavedMessage);
    }

    /// <summary>
    /// The name is kept, so that the popup offers it again next time.
    /// </summary>
    private void DropTemplate() => SetTemplate(generate: false, GenerateTemplateName);

    private void SetTemplate(bool generate, string? name)
    {
        (GenerateTemplate, GenerateTemplateName) = (generate, name);
        // Silent, or the toggle's handler would open the popup again or drop the template a second
        // time.
        _templateToggle.SetIsOnWithoutNotify(generate);
        _editTemplateButton.SceneObject.SetActive(generate);
        _templateLabel.Text = name ?? "";
        // Without a new template the attributes fall back to the title of the one given to Init.
        Attributes.TemplateName.Value = generate ? name : _initialTemplateName;
        ReportChange();
    }
}
