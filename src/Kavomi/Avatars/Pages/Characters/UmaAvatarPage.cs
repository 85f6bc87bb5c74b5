/*
 * Runs the page of the user's characters. Refresh is its centre: it filters the manager's
 * characters by the wanted genders and gives the same array to the grid and the carousel, so an
 * index into it holds for both. The views raise events, wired once in OnInit, and the page answers
 * them through the character manager, the scenarios and the popups. Saves and renames end in their
 * own time, so a refresh after a save waits until nobody is typing and no rename is pending.
 */
using System.Collections;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.AvatarPage;

/// <summary>The user's characters: a grid of all, and a carousel in which one is renamed, edited, deleted or made the main one.</summary>
public sealed class UmaAvatarPage : GenericPage<UmaAvatarArgs>
{
    [Expected] private UmaAvatarPanel _avatarPanel = null!;
    [Expected] private CharacterSelectionList _characterSelectionList = null!;
    [Expected] private Label _headerText = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _createNewCharacterButton = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private UsersManager _usersManager = null!;
    [Inject] private LocalUserDataHolder _dataHolder = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private AvatarPageLocalization _localization = null!;

    /// <summary>
    /// Spans the loading of a character for the editor. It is cancelled when the page begins to
    /// hide, so that a late answer does not open the editor over another page.
    /// </summary>
    private readonly LatestAttempt _openingEditor = new();
    /// <summary>
    /// The characters both views show at present. Refresh replaces the array as a whole.
    /// </summary>
    private CharacterInfo[] _characters = [];

    public override PageId Id => PageId.AvatarPage;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += pageManager.MoveBack;
        _createNewCharacterButton.OnClick += CreateNewCharacter;
        _avatarPanel.AddCharacterClicked += CreateNewCharacter;
        // The index is found because the grid was set up from this same array, and it is also the
        // cell index in the carousel.
        _avatarPanel.CharacterClicked += character => _characterSelectionList.Show(Array.IndexOf(_characters, character));
        _characterSelectionList.CreateNewClicked += CreateNewCharacter;
        _characterSelectionList.OnEditClick = EditCharacter;
        _characterSelectionList.CharacterDeleteClicked += AskToDelete;
        _characterSelectionList.CharacterAsMainClicked += OnCharacterSetAsMain;
        _characterSelectionList.CharacterNameChanged += Rename;
        // These two stay attached while the page is hidden, so OnCharacterSaved checks for itself
        // whether the page is displayed, and OnDestroyed has to detach them.
        _characterManager.CharacterAdded += OnCharacterSaved;
        _characterManager.CharacterUpdated += OnCharacterSaved;
    }

    protected override void OnDestroyed()
    {
        _characterManager.CharacterUpdated -= OnCharacterSaved;
        _characterManager.CharacterAdded -= OnCharacterSaved;
        base.OnDestroyed();
    }

    protected override void OnDisplayStart(UmaAvatarArgs args)
    {
        base.OnDisplayStart(args);
        // The page opens on the grid. Hiding the carousel before the refresh also lets it take the
        // new model without reloading its cells.
        _characterSelectionList.Hide();
        Refresh();
        // The refresh above may still have read the old name, so a second one follows when the
        // rename is done.
        if (_characterManager.IsRenaming) StartRoutine(RefreshOnceNamed());
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _openingEditor.Cancel();
        base.OnHidingBegin(onComplete);
    }

    /// <summary>
    /// Null or an empty array lets every gender through. With [1, 3], gender 3 is wanted and gender
    /// 2 is not.
    /// </summary>
    private bool IsWanted(long genderId) => OpenPageArgs.TargetGenders is not { Length: > 0 } wanted || wanted.Contains(genderId);

    /// <summary>On a slow line a save ends after the user has come back here.</summary>
    private void OnCharacterSaved(CharacterInfo character)
    {
        // A hidden page needs no refresh, as OnDisplayStart makes one.
        if (IsDisplayed) StartRoutine(RefreshOnceNamed());
    }

    private IEnumerator RefreshOnceNamed()
    {
        // Both must hold at the same moment: reloading during typing would lose the text, and
        // reloading during a rename could bring the old name back.
        yield return Wait.Until(() => !_characterSelectionList.IsTyping && !_characterManager.IsRenaming);
        Refresh();
    }

    private void Refresh()
    {
        // Some callers get here after an await, when the page may already be gone.
        if (IsDestroyed) return;

        // UserCharacters may be null, which is treated as having none: the grid is empty and the
        // carousel has just its add cell.
        _characters = Array.FindAll(_characterManager.UserCharacters ?? [], character => IsWanted(character.GenderId));
        _headerText.Text = $"{_localization.AvatarPageHeader} {_characters.Length}/{_characterManager.MaxCharactersCount}";
        _avatarPanel.SetupGrid(_characters, _characterManager.IsMainCharacter);
        _characterSelectionList.Initialize(new CharacterCarouselModel(_characters, _characterManager.IsMainCharacter));
    }

    private void OnCharacterSetAsMain(CharacterInfo character)
    {
        var universe = _metadataProvider.MetadataStartPack!.GetUniverseByGenderId(character.GenderId)!;
        // Comes before SetupGrid, which asks IsMainCharacter anew to place the marker. The
        // carousel does the same for its buttons once this handler has returned.
        _characterManager.SelectCharacter(character);
        _usersManager.UpdateMainCharacterIdForLocalUserOnServer(character.Id, universe.Id);
        _dataHolder.SetMainCharacter(character);
        _avatarPanel.SetupGrid(_characters, _characterManager.IsMainCharacter);
        _snackBarHelper.ShowSuccessSnackBar(_localization.MainCharacterUpdatedSnackbarMsg, SnackBarHelper.BRIEF_TIME);
    }

    private void AskToDelete(CharacterInfo character)
    {
        // The main character is turned down before the question is asked, so the user does not
        // confirm something that cannot be done.
        if (_characterManager.IsMainCharacter(character.Id))
        {
            _popupHelper.ShowAlertPopup(_localization.UnableToDeleteMainCharacterPopupDesc,
                _localization.UnableToDeleteMainCharacterPopupTitle);
            return;
        }

        _popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDarkV3,
            Title = _localization.DeleteCharacterPopupTitle,
            Description = _localization.DeleteCharacterPopupDesc,
            YesButtonText = _localization.DeleteCharacterPopupConfirmButton,
            YesButtonSetTextColorRed = true,
            NoButtonText = _localization.DeleteCharacterPopupCancelButton,
            OnYes = () => Delete(character),
        }, onTop: true);
    }

    private async void Delete(CharacterInfo character)
    {
        var result = await _popupManager.ShowLoadingWhile(
            _localization.DeletingCharacterLoadingTitle, _ => _characterManager.DeleteCharacter(character));
        // The two tests are separate, so a result that is neither a success nor an error brings no
        // message. The refresh below follows in every case.
        if (result.IsSuccess) _snackBarHelper.ShowInformationSnackBar(_localization.CharacterDeletedSnackbarMsg, SnackBarHelper.BRIEF_TIME);
        if (result.IsError) _snackBarHelper.ShowFailSnackBar(_localization.DeletingCharacterFailed);
        Refresh();
    }

    /// <summary>Without success the old name comes back into the field. Else it stays as it is: the user may be typing again.</summary>
    private async void Rename(CharacterInfo character, string name)
    {
        var result = await _characterManager.SetNameForCharacter(character, name);
        if (result.IsError) _snackBarHelper.ShowFailSnackBar(_localization.RenamingCharacterFailed);
        // Anything short of success rebuilds both views from the manager's data.
        if (!result.IsSuccess) Refresh();
        else if (!IsDestroyed)
        {
            // The grid alone is set up again here. Initializing the carousel would reload its
            // cells, and with them a field in use.
            _avatarPanel.SetupGrid(_characters, _characterManager.IsMainCharacter);
            // While another rename is pending the cells could be given a name about to change, so
            // the update is left to a rename that ends with none pending.
            if (!_characterManager.IsRenaming) _characterSelectionList.RefreshNames();
        }
    }

    private async Task EditCharacter(CharacterInfo character)
    {
        var token = _openingEditor.Begin();
        var full = await _characterManager.GetCharacterAsync(character.Id, token);
        // Stands before the null check, so that a load given up on purpose does not bring the
        // message about a failed one.
        if (token.IsCancellationRequested) return;

        if (full is null) _snackBarHelper.ShowCharacterLoadingFailedSnackBar();
        else _scenarioManager.ExecuteCharacterEditing(full);
    }

    private void CreateNewCharacter()
    {
        var startPack = _metadataProvider.MetadataStartPack!;
        // With a single active universe its first race is taken, whatever genders are wanted.
        // Otherwise it is the first race with a wanted gender: if [4] is wanted and the races have
        // genders 1, 2 and 3, 4, the second is chosen. At least one race has to match, as First
        // throws on none.
        var raceId = startPack.GetActiveUniverses().ToArray() is [var only]
            ? only.Races.First().RaceId
            : startPack.GetRaces().First(race => race.Genders.Any(gender => IsWanted(gender.Id))).Id;
        // The limit is asked for a race, which is why the race is settled first.
        if (!_characterManager.MaxCountReached(raceId)) _scenarioManager.ExecuteNewCharacterCreation(raceId);
        else _snackBarHelper.ShowInformationSnackBar(_localization.MaxCharacterCountReachedSnackbarMsg, SnackBarHelper.BRIEF_TIME);
    }
}

public sealed class AvatarPageLocalization : LocalizedTexts
{
    public string AvatarPageHeader => Text();
    public string IsMain => Text();
    public string Unnamed => Text();
    public string DeleteCharacterPopupTitle => Text();
    public string DeleteCharacterPopupDesc => Text();
    public string DeleteCharacterPopupConfirmButton => Text();
    public string DeleteCharacterPopupCancelButton => Text();
    public string DeletingCharacterLoadingTitle => Text();
    public string DeletingCharacterFailed => Text();
    public string RenamingCharacterFailed => Text();
    public string CharacterDeletedSnackbarMsg => Text();
    public string MainCharacterUpdatedSnackbarMsg => Text();
    public string MaxCharacterCountReachedSnackbarMsg => Text();
    public string UnableToDeleteMainCharacterPopupTitle => Text();
    public string UnableToDeleteMainCharacterPopupDesc => Text();
}
