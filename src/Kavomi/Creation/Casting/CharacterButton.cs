/*
 * Draws the cells of the character picker and passes their taps on to the row of slots. A cell
 * finds the row through the popup above it and redraws its mark, number and opacity whenever the
 * row reports a change. A tap toggles the character in the row, or explains why it cannot be
 * taken.
 */
using Common.Hyperlinks;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Remix;

/// <summary>The characters to choose from. The first of a category carries the category's name above it.</summary>
public sealed class CharacterSelectionButtonList : BaseRecyclingScrollerView<CharacterButton, CharacterButtonModel>
{
    [Expected] private float _headerHeight;

    /// <summary>
    /// Must agree with OnInitialized, which shows the header for the same HasHeader value;
    /// otherwise the name would overlap the cell or leave a gap.
    /// </summary>
    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        base.GetCellViewSize(scroller, dataIndex) + (ContextData!.Items[dataIndex].HasHeader ? _headerHeight : 0);
}

/// <summary>A character in the picker, with the number of its slot while it has one.</summary>
public sealed class CharacterButton : BaseContextDataButton<CharacterButtonModel>
{
    private const float REFUSED_ALPHA = 0.5f;

    [Expected] private Label _header = null!;
    [Expected] private ThumbnailLoader _thumbnail = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private SceneObject _selectedMark = null!;
    [Expected] private Label _countText = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private FeedLocalization _localization = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    private SelectedCharacters? _slots;

    protected override void OnInitialized()
    {
        var (character, category, hasHeader) = ContextData!;
        _header.SceneObject.SetActive(hasHeader);
        _header.Text = category switch
        {
            CharacterCollectionType.MyCharacters => _localization.CharacterSelectorCategoryMyKavomis,
            CharacterCollectionType.Friends => _localization.CharacterSelectorCategoryFriends,
            _ => _localization.CharacterSelectorCategoryStarCreator,
        };
        // The user's own character without a name is shown under the user's nickname; one of
        // another category gets an empty text.
        var isUnnamed = category == CharacterCollectionType.MyCharacters && string.IsNullOrEmpty(character.Name);
        _nameText.Text = (isUnnamed ? _localUser.NickName : character.Name) ?? "";
        _thumbnail.Initialize(character);
        // The cell has to sit below a CharacterSelectionPopup. Inactive parents are searched as
        // well, because cells may be filled while the popup is not active.
        _slots = GetComponentInParent<CharacterSelectionPopup>(includeInactive: true)!.SelectedCharacterManager;
        _slots.SelectionChanged += ShowState;
        ShowState();
    }

    /// <summary>
    /// Pairs with the subscription in OnInitialized; without it a reused cell would answer the
    /// event more than once.
    /// </summary>
    protected override void BeforeCleanup() => _slots?.SelectionChanged -= ShowState;

    protected override void OnUIInteracted()
    {
        var character = ContextData!.Character;
        if (!ContextData.IsRefused)
        {
            // TryToggle returns false only for a new character when the slots are full; a chosen
            // one can still be taken out.
            if (!_slots!.TryToggle(character)) _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("CASTING_COMPLETE"));
            return;
        }

        // Tags in a name would otherwise style the message around it.
        var name = RichTextTags.Remove(character.Name ?? "");
        _snackBarHelper.ShowInformationSnackBar(string.Format(Terms.Current.Get("CHARACTER_REFUSED_FORMAT"), name));
    }

    private void ShowState()
    {
        // Read anew at each change, because the popup can turn a character private while its cell
        // is on screen.
        _canvasGroup.Alpha = ContextData!.IsRefused ? REFUSED_ALPHA : 1;
        var number = _slots!.GetSlotNumber(ContextData.Character);
        // Number 0 means that the character has no slot, so the mark is hidden.
        _selectedMark.SetActive(number > 0);
        _countText.Text = number.ToString();
    }
}
