/*
 * Renames one of the user's own sounds. A button opens the settings by sending a navigation
 * command with the sound's record, and the view offers the current name as a placeholder. The save
 * button and a submit in the input field lead to the same save: it validates the text, asks the
 * server, copies the returned name into the record, posts an event with the updated sound and
 * closes the view.
 */
using Modules.ContentModeration;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

public sealed class SoundSettingsViewModel(UserSoundFullInfo userSoundFullInfo) : MusicViewModel
{
    public UserSoundFullInfo UserSoundFullInfo => userSoundFullInfo;
}

public sealed class OpenUserSoundSettingsButton : BaseContextDataButton<UserSoundFullInfo>
{
    [Inject] private MusicSelectionStateController _stateController = null!;

    protected override void OnInitialized() { }

    protected override void OnUIInteracted() =>
        _stateController.FireAsync(MusicNavigationCommand.OpenSoundsSettings, new SoundSettingsViewModel(ContextData!));
}

/// <summary>Gives one of the user's sounds a new name.</summary>
public sealed class SoundSettingsView : MusicViewBase<SoundSettingsViewModel>
{
    private const string NOT_UNIQUE_ERROR_CODE = "UserSoundNameNotUnique";

    [Expected] private InputField _inputField = null!;
    [Expected] private Button _saveButton = null!;

    [Inject] private IMusicRavura _ravura = null!;
    [Inject] private TextContentValidator _textContentValidator = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private SoundSettingsViewModel? _model;

    protected override string Title => Localization.UserSoundSettingsHeader;

    protected override void OnCreated()
    {
        _inputField.OnValueChanged += text => _saveButton.Interactable = text.Length > 0;
        _inputField.OnSubmit += _ => Save();
        _saveButton.OnClick += Save;
    }

    protected override void OnInitialized(SoundSettingsViewModel model)
    {
        _model = model;
        _inputField.SetTextWithoutNotify("");
        _inputField.PlaceholderText = model.UserSoundFullInfo.Name ?? "";
        _inputField.Select();
        // The text was cleared without notifying, so the handler that enables the button by text
        // length has not run.
        _saveButton.Interactable = false;
    }

    /// <summary>
    /// Without a model a new save does nothing, and one still waiting for an answer no longer
    /// closes the view.
    /// </summary>
    protected override void OnCleanUp() => _model = null;

    protected override void MoveBack() => StateController.Fire(MusicNavigationCommand.CloseSoundSettings);

    private void Save() => _saveButton.Run(CheckAndSave);

    private async Task CheckAndSave()
    {
        // Another sound may be open by the time the answers come.
        var (model, name) = (_model, _inputField.Text);
        // A submit in the input field comes here too, so the enabled state of the save button is
        // not relied on to rule out an empty name. The validator is asked last, only when there is
        // something to check.
        if (model is null || name.Length == 0 || !await _textContentValidator.ValidateTextContent(name)) return;

        var result = await _ravura.UpdateUserSoundNameAsync(model.UserSoundFullInfo.Id, name);
        if (result.IsRequestCanceled) return;
        if (!result.IsSuccess)
        {
            var isTaken = result.FailedWith(NOT_UNIQUE_ERROR_CODE);
            _snackBarHelper.ShowFailSnackBar(
                isTaken ? Localization.UserSoundSettingsNotUniqueErrorMessage : Localization.UserSoundSettingsErrorMessage);
            return;
        }

        // The selection and the cue screen hold the old record.
        model.UserSoundFullInfo.Name = result.Model.Name;
        EventBus<UserSoundUpdatedEvent>.Post(new UserSoundUpdatedEvent(result.Model));
        // The rename counts even if the view has since been closed or opened for another sound,
        // but then it must not be closed from here.
        if (model == _model) MoveBack();
    }
}
