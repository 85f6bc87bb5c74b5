/*
 * Finds crews by a text and shows them in a scrolling list that loads page by page. A text from
 * the search field, or one passed to Show, goes to Search, which clears the old list, starts a new
 * loader and raises QueryChanged. From its creation to its end the panel also listens to
 * CrewService, to keep the member count of the user's own crew up to date in the list.
 */
using Modules.Amplitude;
using Modules.Crew;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using Ravura.Services.Crews;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.Crews;

public sealed class CrewsLoader(ICrewsService ravura, AmplitudeManager amplitude, string filter) : GenericPaginationLoader<CrewShortInfo>
{
    protected override int DefaultPageSize => 10;

    protected override async Task<CrewShortInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        var headers = amplitude.MlExperimentVariantsHeader?.ToDictionary();
        // The position comes from the number of models loaded, less one and never below zero: 0
        // models give 0, 10 give 9. The target id and takePrevious play no part.
        var result = await ravura.GetCrewsList(filter, takeNext, Math.Max(0, Models.Count - 1), headers, token);
        return result.ModelsOrNull("Error loading crews: ");
    }
}

public sealed class CrewsListView : BaseRecyclingScrollerView<CrewItemView, CrewShortInfo>;

/// <summary>The crews whose names match a search field.</summary>
public sealed class CrewsPanel : Component
{
    [Expected] private CrewsListView _crewsList = null!;
    [Expected] private SearchPanelView _searchPanelView = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private CrewService _crewService = null!;

    public event Action<string>? QueryChanged;

    /// <inheritdoc cref="BaseRecyclingScrollerView{V,M}.Place" />
    public float Place { get => _crewsList.Place; set => _crewsList.Place = value; }

    /// <summary>Who comes back finds the list as he left it.</summary>
    public void Show(string text, bool isBacked)
    {
        SceneObject.SetActive(true);
        // Set without notice, because the next line decides whether a search is needed at all.
        _searchPanelView.SetTextWithoutNotify(text);
        if (!isBacked || !_crewsList.IsInitialized) Search(text);
    }

    /// <summary>Lets the user type at once.</summary>
    public void Select() => _searchPanelView.Select();

    public void Hide() => SceneObject.SetActive(false);

    protected override void OnCreated()
    {
        _searchPanelView.InputCompleted += Follow;
        _searchPanelView.InputCleared += () => Follow("");
        _crewService.CrewModelUpdated += OnOwnCrewUpdated;
    }

    protected override void OnDestroyed() => _crewService.CrewModelUpdated -= OnOwnCrewUpdated;

    /// <summary>The field can serve other lists while the panel is hidden.</summary>
    private void Follow(string text)
    {
        if (SceneObject.IsActive) Search(text);
    }

    private void Search(string text)
    {
        // A loader keeps the filter it was made with, so each text needs a new loader and a list
        // without the old rows.
        _crewsList.CleanUp();
        _crewsList.Initialize(new CrewsLoader(_ravura, _amplitudeManager, text));
        QueryChanged?.Invoke(text);
    }

    /// <summary>The user may have joined it since the list came.</summary>
    private void OnOwnCrewUpdated(CrewModel own)
    {
        // Without a loaded list, or when the crew is not in it, there is nothing to correct.
        if (_crewsList.ContextData?.Items.FirstOrDefault(crew => crew.Id == own.Id) is not { } listed) return;

        // The model has to change first, because the rows read their count from it.
        listed.MembersCount = own.MembersCount;
        foreach (var row in _crewsList.GetComponentsInChildren<CrewItemView>(true)) row.ShowMembersCount();
    }
}
