/*
 * Shows a short list of tasks on the home page, with a button that leads to all of them. The list
 * and the button are both set up afresh each time the section is enabled.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Tasks;

namespace UIManaging.Pages.Home;

/// <summary>The style challenges that can be joined now.</summary>
public sealed class ChallengeSectionView : Component
{
    private const int DEFAULT_PAGE_SIZE = 5;

    [Expected] private Button _viewAllButton = null!;
    [Expected] private TaskListView _taskList = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated() => _viewAllButton.OnClick += ViewAll;

    protected override void OnEnabled()
    {
        // ViewAll switches the button off against double taps, so it has to be switched on again
        // here.
        _viewAllButton.Interactable = true;
        _taskList.Initialize(new TaskListModel(_ravura, _videoManager, _pageManager, DEFAULT_PAGE_SIZE));
    }

    private void ViewAll()
    {
        _viewAllButton.Interactable = false;
        _pageManager.MoveNext(new TasksPageArgs());
    }
}
