/*
 * Lists challenges page by page, either the trending ones or those that match a filter. Show gives
 * the list a new loader for its filter; the loader fetches each page and wraps every task in a
 * model.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Pages.Tasks;

namespace UIManaging.Pages.Discovery;

/// <summary>Pages through the challenges that many join now; with a filter, through those of that name.</summary>
public sealed class ChallengesLoader(IRavura ravura, VideoManager videoManager, PageManager pageManager, string filter)
    : TaskListModelBase(ITEMS_PER_PAGE)
{
    private const int ITEMS_PER_PAGE = 5;

    protected override TaskModel CreateModel(TaskInfo task) => new(videoManager, pageManager, ravura, task);

    /// <summary>
    /// An empty or null filter picks the trending request. Both requests get 0 for the previous
    /// items, so takePrevious has no effect and pages are only read onward from targetId.
    /// </summary>
    protected override Task<TaskInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(string.IsNullOrEmpty(filter)
            ? ravura.GetTrendingTasksAsync(targetId, takeNext, 0, token)
            : ravura.GetTasksAsync(targetId, takeNext, 0, filter, null, token));
}

/// <summary>Challenges below each other. No tab of the search shows them.</summary>
public sealed class ChallengesListView : TaskListView
{
    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private VideoManager _videoManager = null!;

    public void Show(string filter)
    {
        SceneObject.SetActive(true);
        // A loader keeps its filter for life, so a new filter needs a new loader.
        Initialize(new ChallengesLoader(_ravura, _videoManager, _pageManager, filter));
    }

    public void Hide()
    {
        // Releases the loader's data before hiding, so Show can start afresh.
        CleanUp();
        SceneObject.SetActive(false);
    }
}
