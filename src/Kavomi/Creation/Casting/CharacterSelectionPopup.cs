/*
 * Runs the choice of characters for a set of roles. Show empties the search and the slots and
 * loads the list; searches replace the list but leave the chosen characters in their slots. Next
 * hands the finished pairs to the configuration, which may later report a refused character, and
 * that one then leaves its slot.
 */
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Feed.Remix;

/// <summary>Lets the user choose who plays whom. After Next it stays, until the flow has the next page.</summary>
public sealed class CharacterSelectionPopup : ConfigurableBasePopup<CharacterSelectionPopupConfiguration>
{
    [Expected] private Label _titleText = null!;
    [Expected] private Label _titleDescriptionText = null!;
    [Expected] private Label _reasonText = null!;
    [Expected] private SearchPanelView _searchPanelView = null!;
    [Expected] private CharacterSelectionButtonList _list = null!;
    [Expected] private Button _nextButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    [Expected] public SelectedCharacters SelectedCharacterManager { get; private set; } = null!;

    public void Cancel() => Answer(Config!.OnCancelled);

    public override void Show()
    {
        base.Show();
        // Clearing with notice would raise InputCleared and load the list a second time.
        _searchPanelView.ClearWithoutNotify();
        // Comes before the list is loaded, since the cells read their slot numbers from this row.
        // It also raises SelectionChanged, which sets the Next button for the new roles.
        SelectedCharacterManager.Initialize(Config!.UniqueIds);
        ShowCharacters(filter: null);
        _amplitudeManager.LogEvent("remix_character_selection");
    }

    protected override void OnCreated()
    {
        _searchPanelView.InputCompleted += ShowCharacters;
        _searchPanelView.InputCleared += () => ShowCharacters(filter: null);
        SelectedCharacterManager.SelectionChanged += () => _nextButton.Interactable = SelectedCharacterManager.IsComplete;
        // Passes a dictionary from the id of each replaced character to the chosen one.
        _nextButton.OnClick += () => Config!.SelectionDone(SelectedCharacterManager.GetOrderedCharacters());
    }

    protected override void OnConfigure(CharacterSelectionPopupConfiguration configuration)
    {
        _titleText.SetTextOrTerm(configuration.Header);
        _titleDescriptionText.Text = configuration.HeaderDescription ?? "";
        _titleDescriptionText.SceneObject.SetActive(!string.IsNullOrEmpty(configuration.HeaderDescription));
        _reasonText.Text = configuration.ReasonText ?? "";
        configuration.CharacterRefused += Refuse;
    }

    protected override void OnHidden() => _list.CleanUp();

    private void Refuse(CharacterInfo character)
    {
        // Set before the toggle, whose SelectionChanged makes the cells redraw from this value.
        // The character is expected to be in a slot, as toggling one that is not would add it.
        character.Access = CharacterAccess.Private;
        SelectedCharacterManager.TryToggle(character);
    }

    /// <summary>
    /// A new loader for each search starts from the first page and keeps no characters of the
    /// former one.
    /// </summary>
    private void ShowCharacters(string? filter) => _list.Initialize(new PaginatedCharactersLoader(_ravura, Config!.UniverseId, filter));
}
