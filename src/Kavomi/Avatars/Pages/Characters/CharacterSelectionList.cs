/*
 * A carousel of recycled cells over the user's characters, with one more cell for adding. The list
 * is the cell source of its scroller: GetCellView binds a character or the add cell to the data of
 * the model, and clicks come back as events that hand the character to the owner. Snapping sets
 * the current index, from which the arrows, the position indicator and the two main buttons
 * follow. Without a model the add cell is all there is.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.AvatarPage;

public sealed record CharacterCarouselModel(CharacterInfo[] Characters, Func<long, bool> IsCharacterMain);

/// <summary>Shows one character at a time, and changes none of them itself. Its last cell adds another.</summary>
public sealed class CharacterSelectionList : BaseContextDataView<CharacterCarouselModel>, ICellSource
{
    [Expected] private float _cellSize;
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private ScrollRectRecyclingScrollerSnapping _snapping = null!;
    [Expected] private ListPositionIndicator _positionIndicator = null!;
    [Expected] private CharacterSelectionElement _characterCell = null!;
    [Expected] private AddCharacterCarouselItem _addCell = null!;
    [Expected] private Button _setAsMainButton = null!;
    [Expected] private SceneObject _disabledMainButton = null!;
    [Expected] private Button _previousButton = null!;
    [Expected] private Button _nextButton = null!;

    /// <summary>
    /// Runs from 0 to Characters.Length; the highest value is the add cell and must not be used to
    /// index Characters.
    /// </summary>
    private int _characterIndex;

    public event Action<CharacterInfo>? CharacterDeleteClicked;

    public event Action<CharacterInfo>? CharacterAsMainClicked;

    public event Action<CharacterInfo, string>? CharacterNameChanged;

    public event Action? CreateNewClicked;

    /// <summary>
    /// Has to be set before an edit button is clicked, as it is called without a null check. It
    /// returns a task so that the button can run the work.
    /// </summary>
    public Func<CharacterInfo, Task>? OnEditClick { get; set; }

    /// <summary>A name, which a reload would take away.</summary>
    public bool IsTyping => GetComponentsInChildren<CharacterSelectionElement>().Any(cell => cell.IsTyping);

    private CharacterInfo[] Characters => ContextData?.Characters ?? [];

    public void Show(int startIndex)
    {
        SceneObject.SetActive(true);
        // The source has to be in place before the reload, which needs the cell count and the
        // cells from it.
        _scroller.Source = this;
        _scroller.ReloadData();
        _snapping.SnapSilently(startIndex);
        // Called directly after the silent snap, so that the index, arrows and buttons match the
        // start cell at once.
        OnScrollerSnapped(startIndex);
    }

    public void Hide() => SceneObject.SetActive(false);

    /// <summary>A cell that was filled while a new one was on its way has the old one.</summary>
    public void RefreshNames()
    {
        foreach (var cell in GetComponentsInChildren<CharacterSelectionElement>().Where(cell => !cell.IsTyping)) cell.ShowName();
    }

    /// <summary>
    /// Three characters give four cells; index 3 finds no character in GetCellView and so becomes
    /// the add cell.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => Characters.Length + 1;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _cellSize;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (Characters.ElementAtOrDefault(dataIndex) is not { } character)
        {
            var add = scroller.GetCellView(_addCell);
            // Assigned rather than added, because a recycled cell would otherwise gather handlers
            // and report one click several times.
            add.OnClick = () => CreateNewClicked?.Invoke();
            return add;
        }

        var cell = scroller.GetCellView(_characterCell);
        cell.Initialize(character, () => CharacterDeleteClicked?.Invoke(character), () => OnEditClick!(character),
            name => CharacterNameChanged?.Invoke(character, name));
        return cell;
    }

    protected override void OnCreated()
    {
        _snapping.Snapping += OnScrollerSnapped;
        _setAsMainButton.OnClick += SetCharacterAsMain;
        // The index stays in range because OnScrollerSnapped disables this arrow on the first cell
        // and the next one on the last.
        _previousButton.OnClick += () => _snapping.Snap(_characterIndex - 1);
        _nextButton.OnClick += () => _snapping.Snap(_characterIndex + 1);
    }

    protected override void OnInitialized()
    {
        // The new model may be shorter. If the last of three characters, at index 2, is deleted,
        // the length becomes 2 and index 2 now is the add cell. A hidden list can skip this, since
        // Show reloads the cells.
        if (SceneObject.IsActiveInHierarchy) Show(Math.Min(_characterIndex, Characters.Length));
    }

    private void OnScrollerSnapped(int index)
    {
        _characterIndex = index;
        _positionIndicator.Refresh(Characters.Length + 1, index);
        (_previousButton.Interactable, _nextButton.Interactable) = (index > 0, index < Characters.Length);
        // Three outcomes: true shows the disabled main button, false the active one, and null, on
        // the add cell, hides both.
        var isMain = index < Characters.Length ? ContextData!.IsCharacterMain(Characters[index].Id) : (bool?)null;
        _disabledMainButton.SetActive(isMain == true);
        _setAsMainButton.SetActive(isMain == false);
    }

    private void SetCharacterAsMain()
    {
        // The index is a character's here, since the button is hidden on the add cell. The
        // handlers run before the next line, which then asks again who is the main one and swaps
        // the buttons.
        CharacterAsMainClicked?.Invoke(Characters[_characterIndex]);
        OnScrollerSnapped(_characterIndex);
    }
}

/// <summary>
/// A cell passes from one character to another. The control handlers are therefore attached once,
/// in OnCreated, and read the fields that Initialize replaces.
/// </summary>
public sealed class CharacterSelectionElement : CellView
{
    [Expected] private CharacterPicture _picture = null!;
    [Expected] private Button _editButton = null!;
    [Expected] private Button _deleteButton = null!;
    [Expected] private TextField _characterNameInputField = null!;

    private CharacterInfo? _character;
    private Action? _deleteAction;
    private Func<Task>? _editAction;
    private Action<string>? _nameChanged;
    /// <summary>
    /// The name last shown or reported: a rejected edit goes back to it, and new text is compared
    /// with it.
    /// </summary>
    private string _characterName = "";

    public bool IsTyping => _characterNameInputField.IsFocused;

    public void Initialize(CharacterInfo character, Action deleteAction, Func<Task> editAction, Action<string> nameChanged)
    {
        (_character, _deleteAction, _editAction, _nameChanged) = (character, deleteAction, editAction, nameChanged);
        ShowName();
        _picture.Show(character);
        // An edit started for the former character may still be running when the cell is bound
        // anew, and the button should not stay tied to it.
        _editButton.ForgetWork();
    }

    public void ShowName() => _characterNameInputField.Text = _characterName = _character?.Name ?? "";

    protected override void OnCreated()
    {
        _editButton.OnClick += () => _editButton.Run(_editAction!);
        _deleteButton.OnClick += () => _deleteAction?.Invoke();
        _characterNameInputField.OnEndEdit += OnEndEdit;
    }

    private void OnEndEdit(EditEnd end)
    {
        // With the name "Ann", a cancel or blank text puts "Ann" back, "Ann" itself does nothing,
        // and "Bea" is kept and reported. It is kept before any save has succeeded; after a
        // failure the owner fills the cells again.
        if (end.Reason == EditEndReason.KeyboardCancel || string.IsNullOrWhiteSpace(end.Text))
            _characterNameInputField.Text = _characterName;
        else if (end.Text != _characterName) _nameChanged?.Invoke(_characterName = end.Text);
    }
}

public sealed class AddCharacterCarouselItem : CellView
{
    [Expected] private Button _button = null!;

    public Action? OnClick { get; set; }

    protected override void OnCreated() => _button.OnClick += () => OnClick?.Invoke();
}
