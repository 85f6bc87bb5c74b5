/*
 * Joins a search field, a list of found people and a strip of chosen ones around one
 * UserSelectionPanelModel. On initialisation the model goes to the list and the strip, then Search
 * resets the field and passes the model's target and filter to the search handler. Cleanup takes
 * the handlers off, cleans both views and clears the model last, so the chosen people have to be
 * read before it.
 */
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common.SelectionPanel;

/// <summary>Lets the user choose people from a search. Those chosen stand in a strip, from which a tap takes them out again.</summary>
public sealed class UserSelectionWidget : BaseContextDataView<UserSelectionPanelModel>
{
    [Expected] private SearchHandler _searchHandler = null!;
    [Expected] private SearchPanelView _searchPanelView = null!;
    [Expected] private UserSelectionSearchListView _searchListView = null!;
    [Expected] private UserSelectionPanelView _userSelectionPanelView = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private UserSelectionLocalization _localization = null!;

    public IReadOnlyList<UserSelectionItemModel> SelectedUsers => ContextData?.SelectedItems ?? [];

    protected override void OnInitialized()
    {
        var model = ContextData!;
        foreach (var item in model.Items) item.SelectionChangeLocked += OnSelectionChangeLocked;
        // Has to precede Search, because a row shown without a selection gets no item for its
        // checkmark.
        _searchListView.Selection = model;
        _userSelectionPanelView.Initialize(model);
        // A widget that is still hidden leaves the search to OnEnabled.
        if (IsActiveAndEnabled) Search();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } model) return;

        // People found by the search may have joined Items since; taking off a handler that was
        // never put on does nothing.
        foreach (var item in model.Items) item.SelectionChangeLocked -= OnSelectionChangeLocked;
        _searchListView.CleanUp();
        _userSelectionPanelView.CleanUp();
        model.Clear();
    }

    /// <summary>Popups get their model before they are shown, and a hidden search lists nobody.</summary>
    protected override void OnEnabled()
    {
        if (IsInitialized) Search();
    }

    private void Search()
    {
        // Without notice, so that emptying the field raises no InputCleared in the middle of the
        // setup.
        _searchPanelView.ClearWithoutNotify();
        _searchHandler.FilterGroupIds = [.. ContextData!.FilterGroupIds ?? []];
        if (ContextData.TargetProfileId is { } target) _searchHandler.SetTargetProfile(target);
        else _searchHandler.SetTargetProfileToLocalUser();
        _searchHandler.SetUsersFilter(ContextData.Filter, silent: true);
    }

    private void OnSelectionChangeLocked() => _snackBarHelper.ShowInformationDarkSnackBar(_localization.LockedUserMessage);
}

public sealed class UserSelectionLocalization : LocalizedTexts
{
    public string TitleFormat => Text();
    public string LockedUserMessage => Text();
}
