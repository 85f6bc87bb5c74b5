/*
 * Keeps a growing list and appends a page to it with each download, using the count so far as the
 * number to skip. Pages come from PersonalTemplates when nothing is filtered, otherwise from a
 * search request. An answer raises the event for a new page, for the end or for a failure.
 */
using Common;
using Ravura.Models.ClientServer.Template;

namespace UIManaging.Common;

/// <summary>
/// Pages through the templates that are picked for the user; with a name or a number of characters, through those that fit.
/// </summary>
public sealed class TemplatesLoader(IEntitiesRavura ravura, PersonalTemplates personalTemplates, string nameFilter, int? charactersCount = null)
    : IPagedItems<TemplateInfo>
{
    private readonly List<TemplateInfo> _templates = [];

    public event Action? NewPageAppended;
    public event Action? LastPageLoaded;
    public event Action? LoadingFailed;

    public IReadOnlyList<TemplateInfo> Items => _templates;

    public bool AwaitingData { get; private set; }

    private bool IsForUser => string.IsNullOrWhiteSpace(nameFilter) && charactersCount is null;

    public void DownloadFirstPage() => DownloadNextPage();

    public async void DownloadNextPage()
    {
        // A second request during the wait would skip the same number and append the same
        // templates twice.
        if (AwaitingData) return;

        AwaitingData = true;
        var page = await (IsForUser ? personalTemplates.GetPersonalisedTemplates(_templates.Count, Constants.Templates.TEMPLATE_PAGE_SIZE) : Search());
        AwaitingData = false;
        // Null means failure. The list stays as it was, so another call asks for the same page
        // again.
        if (page is null)
        {
            LoadingFailed?.Invoke();
            return;
        }

        // Only an empty page marks the end; a short one still counts as new, and the next request
        // finds the end.
        _templates.AddRange(page);
        (page.Length > 0 ? NewPageAppended : LastPageLoaded)?.Invoke();
    }

    private async Task<TemplateInfo[]?> Search()
    {
        var result = await ravura.GetEventTemplates(
            Constants.Templates.TEMPLATE_PAGE_SIZE, _templates.Count, characterCount: charactersCount, filter: nameFilter);
        return result.ModelsOrNull("Failed to download templates. Reason: ");
    }
}
