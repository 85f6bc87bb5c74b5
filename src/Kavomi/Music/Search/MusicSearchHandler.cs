/*
 * Drives the search of the music page from its field, tabs and leave button. Focus creates the
 * list models through Initialize, the input events lead to OnSubmitSearch, and the view shows the
 * list model of the current tab. CleanUp ends the search and returns to the state before
 * Initialize, so the next focus starts anew. Whether _listModels is null tells the handlers if a
 * search is open.
 */
using Modules.Amplitude;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Opens the search when its field gets the focus, and searches when the user pauses or changes the tab.</summary>
public sealed class MusicSearchHandler : Component, IInitializable
{
    [Expected] private MusicSearchPanelView _searchPanel = null!;
    [Expected] private MusicSearchView _searchView = null!;
    [Expected] private Button _leaveButton = null!;

    [Inject] private IMusicRavura _musicServiceRavura = null!;
    [Inject] private MusicLicenseManager _musicLicenseManager = null!;
    [Inject] private SignalBus _signalBus = null!;

    private MusicSearchListModelsProvider? _listModels;
    /// <summary>
    /// Set by the first search that really starts and reset by CleanUp; until then a change of tab
    /// requests nothing.
    /// </summary>
    private bool _searchPerformedAtLeastOnce;

    public bool IsInitialized => _listModels is not null;

    public void Initialize()
    {
        // The field can get the focus repeatedly during one search, and the results must survive
        // that.
        if (IsInitialized) return;

        _listModels = new MusicSearchListModelsProvider(_musicServiceRavura);
        _searchView.Initialize(_listModels);
        _searchView.Show();
        _leaveButton.SceneObject.SetActive(true);
    }

    public void CleanUp()
    {
        if (_listModels is null) return;

        // Disposed and set to null before the field is cleared, so that a text handler called from
        // there would return at its null check.
        _listModels.Dispose();
        (_listModels, _searchPerformedAtLeastOnce) = (null, false);
        _searchPanel.ClearWithoutNotify();
        _searchPanel.Deselect();
        _leaveButton.SceneObject.SetActive(false);
        _searchView.Hide();
        _searchView.CleanUp();
    }

    protected override void OnCreated()
    {
        _searchPanel.OnSelect += _ => Initialize();
        // Several events can submit the same text; OnSubmitSearch recognises the repeat and just
        // shows the results.
        _searchPanel.InputCompleted += OnSubmitSearch;
        _searchPanel.InputCleared += ForgetResults;
        _searchPanel.InputOnSubmit += OnSubmitSearch;
        _searchPanel.SearchRequested += OnSubmitSearch;
        _searchPanel.ClearInputButtonClicked += _ => CleanUp();
        _leaveButton.OnClick += CleanUp;
        _searchView.TabSelectionChanged += OnSearchTabChanged;
        _musicLicenseManager.MusicLicenseChanged += _ => CleanUp();
    }

    protected override void OnDestroyed() => _listModels?.Dispose();

    private void ForgetResults()
    {
        if (_listModels is null) return;

        _listModels.Forget();
        _searchView.ShowResults();
    }

    private void OnSearchTabChanged()
    {
        if (_searchPerformedAtLeastOnce) OnSubmitSearch(_searchPanel.Text);
    }

    private async void OnSubmitSearch(string searchQuery)
    {
        if (string.IsNullOrEmpty(searchQuery) || _listModels is null) return;

        var type = _searchView.SearchType;
        var listModel = _listModels.GetListModel(type);
        // The text is compared with the last query of this tab's list model, ignoring case: "jazz"
        // after "Jazz" only shows the results again. After a failure the same text is searched
        // once more.
        if (!listModel.HasFailed && searchQuery.Equals(listModel.SearchQuery, StringComparison.InvariantCultureIgnoreCase))
        {
            _searchView.ShowResults();
            return;
        }

        _searchPerformedAtLeastOnce = true;
        // Reached only when a search really starts, so repeats are not reported.
        if (type == MusicSearchType.Music) _signalBus.Fire(new AmplitudeEventSignal(new SearchForExternalTrackEvent(searchQuery)));

        var search = listModel.SearchAsync(type == MusicSearchType.Moods ? searchQuery.ToLowerInvariant() : searchQuery);
        // Shown between start and await, so the view appears while the search is still running.
        _searchView.ShowResults();
        await search;
    }
}

/// <summary>A search field with a button that shows while there is a text.</summary>
public sealed class MusicSearchPanelView : SearchPanelView
{
    [Expected] private Button _requestSearchButton = null!;

    public event Action<string>? SearchRequested;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Passes on the text as it stands at the click.
        _requestSearchButton.OnClick += () => SearchRequested?.Invoke(Text);
        ControlsVisibilityChanged += hasText => _requestSearchButton.SceneObject.SetActive(hasText);
    }
}
