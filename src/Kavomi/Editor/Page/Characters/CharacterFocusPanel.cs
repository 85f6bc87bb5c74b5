/*
 * Links the focus buttons to the level's target and to the camera.
 * UpdateCharactersReferencesAndThumbnails hands the event's characters to the buttons; Refresh
 * counts the active buttons, so after a change of the cast it belongs second. A click and Refresh
 * both pass through UpdateSelectedCharacterButton, which marks the button, sets the target, aims
 * the camera and saves the start frame. Unfolding registers a back button entry and opens a page
 * state, and Fold takes both back.
 */
using Engine.Input;
using Extensions;
using Modules.Amplitude;
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Chooses whom the camera frames: one character or the group. It folds into a button that shows the choice.</summary>
public sealed class CharacterFocusPanel : BaseContextlessPanel
{
    [Expected] private FocusPanelToggleButton _toggleButton = null!;
    [Expected] private RectTransform _focusButtonsContainer = null!;
    [Expected] private CharacterFocusGroupButton _targetGroupButton = null!;
    [Expected] private CharacterFocusButton[] _characterButtons = [];

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICameraTemplatesManager _templatesManager = null!;
    [Inject] private LevelEditorPageModel _levelEditorPageModel = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    /// <summary>
    /// The group stands last, so that the fallback in Refresh reaches a character first.
    /// </summary>
    private CharacterFocusButtonBase[] Buttons => [.. _characterButtons, _targetGroupButton];

    private bool IsCollapsed => !_focusButtonsContainer.SceneObject.IsActive;

    /// <summary>Settles which button is chosen. With a single character there is nothing to choose, and the panel hides.</summary>
    public void Refresh()
    {
        // CharacterFocusButton.Show has switched these buttons on or off: two characters make a
        // group, one or none doesn't.
        var isGroup = _characterButtons.Count(button => button.IsActiveSelf()) > 1;
        _targetGroupButton.SetActive(isGroup);
        _targetGroupButton.UpdateTargetGroups();

        // Read after the group button was switched, so two characters give three entries and one
        // character gives one.
        var shown = Buttons.Where(button => button.IsActiveSelf()).ToArray();
        // If the group is being edited (-1) but its button has just been hidden, nothing matches,
        // and the first character is taken instead.
        var edited = shown.FirstOrDefault(button => button.TargetSequenceNumber == _levelManager.EditingCharacterSequenceNumber);
        UpdateSelectedCharacterButton(edited ?? shown.FirstOrDefault());

        // Hidden while it is unfolded, it would leave the page in its state, without any other control.
        if (!isGroup && !IsCollapsed) Fold();
        SceneObject.SetActive(isGroup);
    }

    public void UpdateCharactersReferencesAndThumbnails()
    {
        var controllers = _levelManager.GetRequiredTargetEvent().CharacterController.ToArray();
        // Buttons beyond the number of controllers get null and hide; controllers beyond the
        // number of buttons are not shown.
        for (var i = 0; i < _characterButtons.Length; i++) _characterButtons[i].Show(controllers.ElementAtOrDefault(i)?.Character);
    }

    protected override void OnInitialized()
    {
        foreach (var button in Buttons)
        {
            button.SetSelected(false);
            button.Clicked += OnFocusClicked;
        }

        // Folds the view only: nothing has been registered yet that Fold would have to take back.
        Expand(false);
        _toggleButton.SetListener(OnToggleClicked);
        _levelManager.AssetUpdateCompleted += OnAssetUpdateCompleted;
        _levelManager.CharacterReplaced += OnCharacterReplaced;
        _levelManager.CharactersPositionsSwapped += Refresh;
        _levelManager.EventLoadingCompleted += _targetGroupButton.UpdateGroupTargetRotation;
    }

    protected override void BeforeCleanUp()
    {
        _levelManager.EventLoadingCompleted -= _targetGroupButton.UpdateGroupTargetRotation;
        _levelManager.CharactersPositionsSwapped -= Refresh;
        _levelManager.CharacterReplaced -= OnCharacterReplaced;
        _levelManager.AssetUpdateCompleted -= OnAssetUpdateCompleted;
        foreach (var button in Buttons) button.Clicked -= OnFocusClicked;
    }

    protected override void OnUpdate()
    {
        // Looks at the first touch alone, and only when it has ended.
        if (IsCollapsed || InputQueue.Current.Touches is not [{ Phase: TouchPhase.Ended } touch, ..]) return;

        // The toggle button counts as inside. If the touch folded the panel here, the button's own
        // click could then find it folded and open it again.
        var isInside = _focusButtonsContainer.GetWorldRect().Contains(touch.Position)
            || _toggleButton.SceneObject.Rect!.GetWorldRect().Contains(touch.Position);
        if (!isInside) Fold();
    }

    /// <summary>
    /// Leaves the back button entry and the page state alone. Whoever hides an unfolded panel calls
    /// Fold first, as Refresh does.
    /// </summary>
    protected override void OnDisabled() => Expand(false);

    private void OnToggleClicked()
    {
        if (!IsCollapsed)
        {
            Fold();
            return;
        }

        Expand(true);
        _backButtonEventHandler.AddButton(_focusButtonsContainer.SceneObject, Fold);
        _levelEditorPageModel.OpenPanel(this, LevelEditorState.FocusCharacterSelection);
    }

    private void Fold()
    {
        _backButtonEventHandler.RemoveButton(_focusButtonsContainer.SceneObject);
        Expand(false);
        _levelEditorPageModel.ClosePanel(this);
    }

    private void Expand(bool expand)
    {
        _focusButtonsContainer.SetActive(expand);
        _toggleButton.SetBackground(isCollapsed: !expand);
    }

    private void OnFocusClicked(CharacterFocusButtonBase button)
    {
        // A tap on the button already chosen has an effect too: the update below returns at once,
        // but the camera is still forced to the target and the start frame saved.
        _levelManager.TargetCharacterSequenceNumber = button.TargetSequenceNumber;
        _amplitudeManager.LogCharacterFocusChanged(button.TargetSequenceNumber);
        UpdateSelectedCharacterButton(button);
        _cameraSystem.FocusOnTargetForce();
        _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
        // Comes after the selection, because FrameGroup does nothing unless the group button is
        // selected.
        _targetGroupButton.FrameGroup();
    }

    private void UpdateSelectedCharacterButton(CharacterFocusButtonBase? chosen)
    {
        // Keeps Refresh from moving the camera while the choice stays the same. A button that was
        // given another character has lost its mark in Show, so it gets past this check and the
        // camera is aimed anew.
        if (chosen is null or { IsSelected: true }) return;

        foreach (var button in Buttons) button.SetSelected(button == chosen);
        // For the group button the cast gives null, so no character is passed on.
        _toggleButton.UpdateThumbnail((chosen as CharacterFocusButton)?.Character);
        _levelManager.TargetCharacterSequenceNumber = chosen.TargetSequenceNumber;
        chosen.FocusOnTarget();
        _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void OnCharacterReplaced(ICharacterAsset character)
    {
        UpdateCharactersReferencesAndThumbnails();
        _targetGroupButton.UpdateTargetGroups();
    }

    private void OnAssetUpdateCompleted(DbModelType type)
    {
        // The group's rotation is read from the spawn position within the set location, so other
        // kinds of assets don't concern it.
        if (type is DbModelType.SetLocation or DbModelType.CharacterSpawnPosition) _targetGroupButton.UpdateGroupTargetRotation();
    }
}
