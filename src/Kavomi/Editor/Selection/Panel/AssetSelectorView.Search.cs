/*
 * Filters the shown selector by the text of the search field. Finished input is stored under the
 * selector's display name and given to the model as its filter, then the list is reloaded;
 * clearing goes the same way with null. A missing dictionary entry means that no search is on,
 * which the paging code reads through SearchText.
 */
using System.Collections;

namespace UIManaging.Pages.LevelEditor.Selection;

// The search field. Each selector keeps its text while the editor is open.
public sealed partial class AssetSelectorView
{
    private const double SEARCH_REPORT_DELAY = 0.1;

    private readonly Dictionary<string, string> _searchQueryCache = [];
    private long? _searchSelectedItemId;

    private string? SearchText => _searchQueryCache.GetValueOrDefault(Model.DisplayName);

    private void RestoreSearch()
    {
        _animator.SearchPanelEnabled = Model.IsSearchable();
        _searchPanel.SetTextWithoutNotify(SearchText ?? "");
        SetSearch(SearchText);
    }

    private void OnSearchChanged(string text)
    {
        // Must come before SetSearch, since no position is remembered once a search text is
        // stored.
        RememberScrollPosition();
        // "  Cat " becomes "cat", and blank input counts as no search.
        SetSearch(string.IsNullOrWhiteSpace(text) ? null : text.Trim().ToLowerInvariant());
        Reload(force: false);
    }

    private void OnSearchCleared()
    {
        SetSearch(null);
        Reload(force: false);
    }

    private void SetSearch(string? text)
    {
        if (text is null) _searchQueryCache.Remove(Model.DisplayName);
        else _searchQueryCache[Model.DisplayName] = text;
        _animator.PlayCategoryTabState(text is null);
        Model.SetFilter(text);
    }

    private void OnSearchFocused(string text) => Expand();

    private void OnSearchUnfocused(string text)
    {
        if (_searchPanel.HasInput && IsActiveAndEnabled) StartRoutine(ReportSearchSoon(_searchPanel.Text));
    }

    private void OnClearSearchClicked(string text)
    {
        if (!IsExpandedOrExpanding()) ReportSearch(text);
    }

    /// <summary>The tap that took the focus away may be about to select an entry.</summary>
    private IEnumerator ReportSearchSoon(string text)
    {
        yield return Wait.RealSeconds(SEARCH_REPORT_DELAY);
        // The panel may have closed during the delay, and the report reads the model.
        if (IsInitialized) ReportSearch(text);
    }

    private void ReportSearch(string text)
    {
        _amplitudeManager.LogEventWithEventProperties("asset_search", new Dictionary<string, object>
        {
            ["Asset Type"] = Model.AssetType.ToString(),
            ["Displayed Assets ID"] = string.Join(",", ShownItems.Select(item => item.ItemId)),
            ["Selected Asset ID"] = _searchSelectedItemId!,
            ["Search Query"] = text,
        });
        // A selected entry is reported with one search only.
        _searchSelectedItemId = null;
    }
}
