/*
 * A popup for a single character. It saves a new name through the character manager itself, and
 * passes select, edit and delete on to the callbacks of its configuration. OnConfigure fills the
 * controls; from then on the CharacterSelected event keeps the two main buttons in step while the
 * popup is enabled. A rename takes time, so the field is written afterwards only if the same
 * configuration is still showing.
 */
using Engine.Input;
using Modules.CharacterManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.AvatarPage;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

public sealed class EditCharacterPopupConfiguration() : PopupConfiguration(PopupType.EditCharacter, null, null)
{
    public required CharacterInfo Character { get; init; }

    /// <summary>
    /// This and the next two callbacks may be null, in which case the click does nothing.
    /// </summary>
    public Action<CharacterInfo>? OnSelect { get; init; }

    public Action<CharacterInfo>? OnDelete { get; init; }

    public Action<CharacterInfo>? OnEdit { get; init; }
}

/// <summary>One character, to rename here; all else that can be done with it is up to whoever opens the popup.</summary>
public sealed class EditCharacterPopup : BasePopup<EditCharacterPopupConfiguration>
{
    private const int TOUCHES_LIMIT = 1;

    [Expected] private TextField _characterNameInputField = null!;
    [Expected] private CharacterPicture _picture = null!;
    [Expected] private Button _setAsMainButton = null!;
    [Expected] private Button _usingButton = null!;
    [Expected] private Button _editButton = null!;
    [Expected] private Button _deleteButton = null!;
    [Expected] private Button _overlayButton = null!;

    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AvatarPageLocalization _localization = null!;

    protected override void OnCreated()
    {
        // Config is read inside the lambda, at the time of the click, because the handlers are
        // attached once while the popup can be configured again.
        _setAsMainButton.OnClick += () => Report(Config!.OnSelect);
        _editButton.OnClick += () => Report(Config!.OnEdit);
        _deleteButton.OnClick += () => Report(Config!.OnDelete);
        _usingButton.OnClick += () => _snackBarHelper.ShowInformationSnackBar(_localization.IsMain, SnackBarHelper.BRIEF_TIME);
        _overlayButton.OnClick += Hide;
        _characterNameInputField.OnEndEdit += OnEndEdit;
    }

    /// <summary>
    /// Paired with OnDisabled, so a closed popup is not called by the manager and does not pile up
    /// subscriptions when it is opened again.
    /// </summary>
    protected override void OnEnabled() => _characterManager.CharacterSelected += OnCharacterSelected;

    protected override void OnDisabled() => _characterManager.CharacterSelected -= OnCharacterSelected;

    protected override void OnConfigure(EditCharacterPopupConfiguration configuration)
    {
        _characterNameInputField.Text = configuration.Character.Name ?? "";
        _picture.Show(configuration.Character);
        RefreshSetAsMainButton();
    }

    private void OnCharacterSelected(CharacterInfo selected) => RefreshSetAsMainButton();

    private void RefreshSetAsMainButton()
    {
        // With no character selected the left side is null, which equals no id, so the button to
        // make it the main one is shown.
        var isInUse = _characterManager.SelectedCharacter?.Id == Config!.Character.Id;
        _usingButton.SceneObject.SetActive(isInUse);
        _setAsMainButton.SceneObject.SetActive(!isInUse);
    }

    /// <summary>A second finger on the screen means something else.</summary>
    private void Report(Action<CharacterInfo>? action)
    {
        // Zero touches pass as well, so a click made without touching the screen counts.
        if (InputQueue.Current.Touches.Count <= TOUCHES_LIMIT) action?.Invoke(Config!.Character);
    }

    /// <summary>Without success the old name comes back into the field.</summary>
    private async void OnEndEdit(EditEnd end)
    {
        // Held from before the await, since Config may be a different one afterwards; IsShowing is
        // asked about this one.
        var config = Config!;
        var character = config.Character;
        // A cancel, blank text or the unchanged name skips the save and goes straight to the last
        // line, which writes the current name back over what was typed.
        var isNewName = end.Reason != EditEndReason.KeyboardCancel && !string.IsNullOrWhiteSpace(end.Text) && end.Text != character.Name;
        if (isNewName && await _characterManager.SetNameForCharacter(character, end.Text) is { IsError: true })
            _snackBarHelper.ShowFailSnackBar(_localization.RenamingCharacterFailed);
        if (IsShowing(config)) _characterNameInputField.Text = character.Name ?? "";
    }
}
