using Ravura.Models.ClientServer.Template;

namespace UIManaging.Common;

/// <summary>Pages through the templates that are picked for the user; with a filter, through those of that name.</summary>
public sealed class TemplatesLoader(IRavura ravura, IDictionary<string, string>? experimentHeaders, string nameFilter)
    : IPagedItems<TemplateInfo>
{
    private const int ITEMS_PER_PAGE = 18;

    private readonly List<TemplateInfo> _templates = [];

    public event Action? NewPageAppended;
    public event Action? LastPageLoaded;
    public event Action? LoadingFailed;
    public event Action NewPagePrepended { add { } remove { } }

    public IReadOnlyList<TemplateInfo> Items => _templates;

    public bool AwaitingData { get; private set; }

    public void DownloadFirstPage() => DownloadNextPage();

    public async void DownloadNextPage()
    {
        if (AwaitingData) return;

        AwaitingData = true;
        var result = await (string.IsNullOrWhiteSpace(nameFilter)
            ? ravura.GetPersonalEventTemplates(ITEMS_PER_PAGE, _templates.Count, experimentHeaders)
            : ravura.GetEventTemplates(ITEMS_PER_PAGE, _templates.Count, filter: nameFilter));
        AwaitingData = false;
        if (result.IsError) Log.Error("Failed to download templates. Reason: " + result.ErrorMessage);
        if (!result.IsSuccess)
        {
            LoadingFailed?.Invoke();
            return;
        }

        _templates.AddRange(result.Models);
        (result.Models.Length > 0 ? NewPageAppended : LastPageLoaded)?.Invoke();
    }
}
