/*
 * Keeps the strip, the panel around it and the checkmarks in the search rows in step with one
 * SelectionPanelModel. A tap on a row or on a strip entry only calls Toggle on the model. The
 * model's event then leads to ShowSelection, which spawns the strip anew and raises
 * SelectionChanged, on which the rows redraw their marks. Until Initialize has brought a model,
 * taps on the rows choose nobody.
 */
using Ravura.Services.UserProfile;
using UIManaging.Common.Portraits;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Common.SelectionPanel;

/// <summary>Lets the user choose people from a search. Those chosen stand in a strip, from which a tap takes them out again.</summary>
public sealed class UserPicker : Component
{
    [Expected] private ViewSpawner _selectedItems = null!;
    [Expected] private SceneObject _selectedPanel = null!;

    /// <summary>Whom the page lets the user choose from.</summary>
    [Expected] public SearchHandler SearchHandler { get; private set; } = null!;

    public SelectionPanelModel<Profile>? Model { get; private set; }

    public event Action? SelectionChanged;

    public void Initialize(SelectionPanelModel<Profile> model)
    {
        // The former model is let go first; otherwise its changes would still redraw the strip,
        // and OnDestroyed lets go only of the latest one.
        if (Model is not null) Model.ItemSelectionChanged -= OnItemSelectionChanged;
        Model = model;
        model.ItemSelectionChanged += OnItemSelectionChanged;
        ShowSelection();
    }

    protected override void OnDestroyed()
    {
        if (Model is not null) Model.ItemSelectionChanged -= OnItemSelectionChanged;
    }

    private void OnItemSelectionChanged(Profile user) => ShowSelection();

    private void ShowSelection()
    {
        _selectedPanel.SetActive(Model!.SelectedItems.Count > 0);
        foreach (var view in _selectedItems.Spawn<Profile, SelectedUserView>(Model.SelectedItems)) view.Deselected = Model.Toggle;
        SelectionChanged?.Invoke();
    }
}

/// <summary>A user in a list from which people are chosen.</summary>
public sealed class SearchUserSelectItemView : SearchUserBaseItemView
{
    [Expected] private Icon _checkmark = null!;
    [Expected] private Color _enabledColor;
    [Expected] private Color _disabledColor;

    private UserPicker _picker = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        // The row finds its picker by its place in the scene, so it has to stand somewhere beneath
        // one.
        _picker = GetComponentInParent<UserPicker>(includeInactive: true)!;
        // Lasts as long as the row, not as long as one user is shown; hence ShowState has to cope
        // with a row that has no user.
        _picker.SelectionChanged += ShowState;
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        ShowState();
    }

    protected override void OnProfileButtonClicked()
    {
        base.OnProfileButtonClicked();
        _picker.Model?.Toggle(ContextData!);
    }

    protected override void OnDestroyed()
    {
        _picker.SelectionChanged -= ShowState;
        base.OnDestroyed();
    }

    private void ShowState()
    {
        if (ContextData is not { } user || _picker.Model is not { } model) return;

        var isSelected = model.IsSelected(user);
        _checkmark.Symbol = isSelected ? "check-circle-fill" : "circle";
        // A locked user who is chosen keeps the filled symbol but gets the disabled colour, the
        // same as the empty circle of somebody not chosen.
        _checkmark.Color = isSelected && !model.IsLocked(user) ? _enabledColor : _disabledColor;
    }
}

/// <summary>One of those who were chosen.</summary>
public sealed class SelectedUserView : BaseContextDataView<Profile>
{
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private Label _name = null!;
    [Expected] private Button _deselectButton = null!;

    /// <summary>
    /// Assigned, not added to, so an entry that is used again calls only the latest model.
    /// </summary>
    public Action<Profile>? Deselected { get; set; }

    protected override void OnCreated() => _deselectButton.OnClick += () => Deselected?.Invoke(ContextData!);

    protected override void OnInitialized()
    {
        _name.Text = ContextData!.NickName;
        _portrait.CleanUp();
        _portrait.InitializeFromProfile(ContextData);
    }
}
