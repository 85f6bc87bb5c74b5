/*
 * Edits a crew one setting at a time. Each Edit method describes its setting as an Edit record,
 * made of a panel, a test for changes and a way to save, and ShowPanel swaps that panel with the
 * main one. Save runs the record through SaveChoice and closes the panel once the stored value is
 * still the chosen one. Photos go another way: the upload widget converts them, _newPhoto holds
 * the result while a setting is open, and ConfirmPhoto asks before SavePhoto sends it. _edit tells
 * these paths apart and is null while the rows are showing.
 */
using Modules.ContentModeration;
using Modules.Crew;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews;

/// <summary>One row for each setting, and one panel to change it. The rows show only what the server has accepted.</summary>
public sealed class EditCrewPopup : BasePopup<EditCrewPopupConfiguration>
{
    [Expected] private SceneObject _mainPanel = null!;
    [Expected] private ThumbnailLoader _cover = null!;
    [Expected] private SceneObject _converting = null!;
    [Expected] private FileUploadWidget _fileUploadWidget = null!;
    [Expected] private Label _crewName = null!;
    [Expected] private Label _crewDescription = null!;
    [Expected] private Label _crewPrivacy = null!;
    [Expected] private Label _crewLanguage = null!;
    [Expected] private InputField _nameInput = null!;
    [Expected] private InputField _descriptionInput = null!;
    [Expected] private SceneObject _namePanel = null!;
    [Expected] private SceneObject _descriptionPanel = null!;
    [Expected] private CrewPrivacyView _privacyPanel = null!;
    [Expected] private LanguageCloudView _languagePanel = null!;
    [Expected] private ProgressButton _doneButton = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private IConverterRavura _converter = null!;
    [Inject] private TextContentValidator _validator = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    /// <summary>
    /// The setting being changed, or null while the rows are showing. ShowPanel alone assigns it,
    /// which keeps it in step with the visible panel.
    /// </summary>
    private Edit? _edit;

    /// <summary>Converted while the user was changing something else, and waits for his answer.</summary>
    private PhotoFullInfo? _newPhoto;

    /// <summary>
    /// True from the start of a conversion until its success or error, or until the popup is
    /// configured again. Back uses it to ask before the photo is given up.
    /// </summary>
    private bool _isUploading;

    private string NewName => _nameInput.Text.Trim();

    public void EditName()
    {
        // The local holds the last accepted name and is captured by the lambdas below. A
        // successful save moves it forward, so later changes are measured against what the server
        // has now.
        var name = _nameInput.Text = _crewService.Model?.Name ?? "";
        // A name of nothing but spaces is trimmed to "" and counts as unchanged, so Save closes
        // the panel without sending it.
        ShowPanel(new Edit(
            _namePanel, () => NewName != "" && NewName != name,
            () => SaveText(() => NewName, _crewService.UpdateCrewNameAsync, saved => name = saved)));
    }

    public void EditDescription()
    {
        var description = _descriptionInput.Text = _crewService.Model?.Description ?? "";
        // Compared without trimming, and an empty text is a valid change, because a description
        // may be removed.
        ShowPanel(new Edit(
            _descriptionPanel, () => _descriptionInput.Text != description,
            () => SaveText(() => _descriptionInput.Text, _crewService.UpdateCrewDescription, saved => description = saved)));
    }

    public void EditPrivacy()
    {
        // Without a model the crew is treated as private.
        var isPublic = _crewService.Model?.IsPublic == true;
        _privacyPanel.Show(isPublic);
        ShowPanel(new Edit(_privacyPanel.SceneObject, () => _privacyPanel.IsPublic != isPublic,
            () => SaveChoice(
                () => _privacyPanel.IsPublic,
                chosen => _crewService.SaveChangesToCrewModel(isPublic: chosen),
                saved => isPublic = saved)));
    }

    public async void EditLanguage()
    {
        // Kept to recognize after the await whether the popup still serves the same opening.
        var configuration = Config!;
        var languages = await _crewService.GetCrewLanguages();
        if (!IsShowing(configuration) || _edit is not null) return; // he changes something else by now

        if (languages is null)
        {
            _snackBarHelper.ShowFailSnackBar(_texts.RequestFailedSnackbarMessage);
            return;
        }

        var current = _crewService.Model?.LanguageId;
        // The panel needs its languages and the current choice before ShowPanel makes it visible.
        _languagePanel.Initialize(new LanguageCloudModel(languages, current));
        ShowPanel(new Edit(_languagePanel.SceneObject, () => _languagePanel.Selected != current,
            () => SaveChoice(
                () => _languagePanel.Selected,
                chosen => _crewService.UpdateCrewLanguageAsync(chosen!.Value),
                saved => current = saved)));
    }

    public void Save()
    {
        // The edit is captured at the tap, so the work stays bound to this setting even if another
        // is opened while it runs.
        if (_edit is { } edit) _doneButton.Run(() => Save(edit));
    }

    public void Back()
    {
        // From the rows, a running upload asks before leaving, and otherwise the popup closes.
        // From a setting, changes that are not saved ask first, and otherwise the rows come back.
        if (_edit is null && _isUploading) _popupManagerHelper.ShowEraseChangesPopup(LeaveWithoutPhoto, null);
        else if (_edit is null) Hide();
        else if (_edit.IsChanged()) _popupManagerHelper.ShowEraseChangesPopup(() => ShowPanel(null), null);
        else ShowPanel(null);
    }

    protected override void OnCreated()
    {
        _fileUploadWidget.MediaConversionStarted += () => ShowUploading(true);
        _fileUploadWidget.OnPhotoConversionSuccess += photo =>
        {
            // Ends the upload first, which also closes a question about leaving without the photo
            // before the new question can open.
            EndUpload();
            _newPhoto = photo;
            // With a setting open the photo waits in _newPhoto, and ShowPanel(null) asks about it
            // on the way back to the rows.
            if (_edit is null) ConfirmPhoto();
        };
        _fileUploadWidget.OnMediaConversionError += problem =>
        {
            EndUpload();
            _snackBarHelper.ShowInformationSnackBar(problem);
        };
    }

    protected override void OnConfigure(EditCrewPopupConfiguration configuration)
    {
        _fileUploadWidget.Cancel();
        ShowUploading(false);
        // Cleared before ShowPanel(null), which would otherwise ask about a photo from the
        // previous opening.
        _newPhoto = null;
        ShowPanel(null);
    }

    /// <summary>False also when the user has gone on typing or choosing, so that he can save that too.</summary>
    private static async Task<bool> SaveChoice<T>(Func<T> read, Func<T, Task<bool>> save, Action<T> onSaved)
    {
        // Read once, so that the value sent and the value recorded are the same. If "Ab" is being
        // saved while the user types on to "Abc", "Ab" becomes the accepted value, the result is
        // false, and the panel stays open with "Abc" as a change to save.
        var choice = read();
        if (!await save(choice)) return false;

        onSaved(choice);
        return Equals(choice, read());
    }

    private async Task Save(Edit edit)
    {
        // An unchanged setting counts as done without a request, so the button then simply closes
        // the panel.
        var isDone = !edit.IsChanged() || await edit.Save();
        if (IsDestroyed) return;

        // The rows were drawn on going back, perhaps before this save was accepted, so they are
        // drawn again. If another setting has been opened instead, it is left alone.
        if (_edit is null) ShowCrew(); // the user has gone back without waiting
        else if (!ReferenceEquals(_edit, edit)) return;
        else if (isDone) ShowPanel(null);
        else edit.Panel.GetComponentInChildren<InputField>()?.Select(); // to type something else
    }

    /// <summary>
    /// The text is checked first, and one that is turned down is not sent. Both failures give
    /// false, which keeps the panel open and the accepted value as it was.
    /// </summary>
    private Task<bool> SaveText(Func<string> read, Func<string, Task<bool>> save, Action<string> onSaved) =>
        SaveChoice(read, async text => await _validator.ValidateTextContent(text) && await save(text), onSaved);

    private void ShowPanel(Edit? edit)
    {
        // The old panel is hidden before _edit changes, since afterwards nothing here would refer
        // to it.
        _edit?.Panel.SetActive(false);
        _edit = edit;
        _edit?.Panel.SetActive(true);
        _mainPanel.SetActive(edit is null);
        _doneButton.SceneObject.SetActive(edit is not null);
        // Only the way back to the rows goes on from here: it shows what has been accepted and
        // asks about a photo that was waiting.
        if (edit is not null) return;

        ShowCrew();
        ConfirmPhoto();
    }

    private async void ShowCrew()
    {
        // Without a model the rows keep what they show.
        if (_crewService.Model is not { } crew) return;

        _cover.Initialize(crew);
        _crewName.Text = crew.Name;
        _crewDescription.Text = crew.Description;
        _crewPrivacy.Text = crew.IsPublic ? _texts.PublicCrew : _texts.PrivateCrew;
        var language = await _crewService.GetLanguageName(crew.LanguageId);
        if (!IsDestroyed) _crewLanguage.Text = language ?? _texts.NotSet;
    }

    private void ShowUploading(bool isUploading)
    {
        _isUploading = isUploading;
        _converting.SetActive(isUploading);
    }

    private void EndUpload()
    {
        ShowUploading(false);
        // Skipped while a setting is open, because the question on the screen may then be about
        // losing that setting's changes.
        if (_edit is null) _popupManager.ClosePopupByType(PopupType.DialogDarkV3Vertical); // asks whether to leave without the photo
    }

    private void LeaveWithoutPhoto()
    {
        _fileUploadWidget.Cancel();
        Hide();
    }

    private void ConfirmPhoto()
    {
        if (_newPhoto is not { } photo) return;

        // Taken out before the question is shown, or the next return to the rows would ask about
        // the same photo again.
        _newPhoto = null;
        _popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.ConfirmCrewBackgroundChange,
            Title = _texts.UpdatePhotoPopupTitle,
            Description = _texts.UpdatePhotoPopupDescription,
            YesButtonText = _texts.UpdatePhotoPopupConfirmButton,
            NoButtonText = _texts.UpdatePhotoPopupCancelButton,
            OnYes = () => SavePhoto(photo),
            OnNo = () => _ = _converter.CleanCacheFromConvertedFilesAsync(),
        }, onTop: true);
    }

    private async void SavePhoto(PhotoFullInfo photo)
    {
        _converting.SetActive(true);
        // The converted files are needed until this has finished, so the cache is cleaned after it
        // and not before.
        await _crewService.UpdateCrewCoverImages(photo.Files);
        _ = _converter.CleanCacheFromConvertedFilesAsync();
        if (IsDestroyed) return;

        // Another photo may have begun converting during the save, so the sign follows
        // _isUploading instead of simply going off.
        _converting.SetActive(_isUploading);
        ShowCrew();
    }

    /// <summary>
    /// IsChanged compares with the last accepted value. Save returns true when the panel may close,
    /// and false when it failed or the input has changed since.
    /// </summary>
    private sealed record Edit(SceneObject Panel, Func<bool> IsChanged, Func<Task<bool>> Save);
}
