/*
 * Listens to the level manager and brings the focus panel, the edited character and the VFX
 * binding up to date when characters or the playing event change. Those events lead to
 * RefreshCharacters, while the three recording events only hide or offer the buttons that open the
 * character list. OnInitialized makes the subscriptions and BeforeCleanUp takes them back in
 * reverse, so an event added to one must be added to the other.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Keeps the character controls in step with the characters of the target event.</summary>
public sealed class CharactersControlPanel : BaseContextlessPanel
{
    [Expected] private Button[] _openCharactersListButton = [];
    [Expected] private CharacterFocusPanel _characterFocusPanel = null!;
    [Expected] private CharacterSwitch _characterSwitch = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private VfxBinder _vfxBinder = null!;
    [Inject] private ICharacterSelectionFeatureControl _characterSelectionFeatureControl = null!;

    public event Action? OpenCharactersViewButtonClicked;

    protected override void OnInitialized()
    {
        _levelManager.CharacterSpawned += OnCharacterSpawned;
        _levelManager.CharacterDestroyed += RefreshCharacters;
        _levelManager.EventStarted += RefreshCharacters;
        _levelManager.LevelPreviewCompleted += RefreshCharacters;
        _levelManager.PreviewCancelled += RefreshCharacters;
        _levelManager.TemplateApplyingCompleted += RefreshCharacters;
        _levelManager.RecordingStarted += HideAddButtons;
        _levelManager.RecordingEnded += OfferAddButtons;
        _levelManager.RecordingCancelled += OfferAddButtons;
        foreach (var button in _openCharactersListButton) button.OnClick += OnAddButtonClicked;
        // A tap on the switch only redraws the focus panel. The characters themselves are the
        // same, so the full RefreshCharacters is not needed.
        _characterSwitch.AnyButtonClicked += _characterFocusPanel.Refresh;
        // No recording event may have come yet, so the buttons get their first state here.
        OfferAddButtons();
        _characterFocusPanel.Initialize();
    }

    protected override void BeforeCleanUp()
    {
        if (_characterFocusPanel.IsInitialized) _characterFocusPanel.CleanUp();
        _characterSwitch.AnyButtonClicked -= _characterFocusPanel.Refresh;
        foreach (var button in _openCharactersListButton) button.OnClick -= OnAddButtonClicked;
        _levelManager.RecordingCancelled -= OfferAddButtons;
        _levelManager.RecordingEnded -= OfferAddButtons;
        _levelManager.RecordingStarted -= HideAddButtons;
        _levelManager.TemplateApplyingCompleted -= RefreshCharacters;
        _levelManager.PreviewCancelled -= RefreshCharacters;
        _levelManager.LevelPreviewCompleted -= RefreshCharacters;
        _levelManager.EventStarted -= RefreshCharacters;
        _levelManager.CharacterDestroyed -= RefreshCharacters;
        _levelManager.CharacterSpawned -= OnCharacterSpawned;
    }

    private void OnAddButtonClicked() => OpenCharactersViewButtonClicked?.Invoke();

    /// <summary>
    /// Asks for the feature again on each call, so a recording that ends cannot bring the buttons
    /// back while the feature is disabled.
    /// </summary>
    private void OfferAddButtons() => ShowAddButtons(_characterSelectionFeatureControl.IsFeatureEnabled);

    private void HideAddButtons() => ShowAddButtons(false);

    private void ShowAddButtons(bool isShown)
    {
        foreach (var button in _openCharactersListButton) button.SetActive(isShown);
    }

    private void OnCharacterSpawned(ICharacterAsset character) => RefreshCharacters();

    private void RefreshCharacters()
    {
        // Nothing is updated during a preview. The events for its completion and its cancelling
        // are subscribed too, and they catch up on what was skipped.
        if (_levelManager.CurrentPlayMode == PlayMode.Preview) return;

        _characterFocusPanel.UpdateCharactersReferencesAndThumbnails();
        // Stands between the two panel calls: the references are renewed first, and Refresh draws
        // only after the edited number may have changed.
        EditFocused();
        _characterFocusPanel.Refresh();
        if (_levelManager.TargetCharacterAsset is { } character && _levelManager.GetCurrentVfxAsset() is { } vfx)
            _vfxBinder.Setup(vfx, character);
    }

    /// <summary>Whoever is in focus is the one to dress and move.</summary>
    private void EditFocused()
    {
        // Zero is a valid character, so a focus on 0 or 2 is copied as it is. A negative number,
        // such as -1 for the group, leaves the edited character unchanged, since a group cannot be
        // dressed.
        if (_levelManager.TargetCharacterSequenceNumber is var focused and >= 0) _levelManager.EditingCharacterSequenceNumber = focused;
    }
}
