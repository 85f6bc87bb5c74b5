/*
 * Hands the prepared args to the task header and shows the featured mark if the task was open and
 * still paid when its model was made.
 */
using UIManaging.Common;

namespace UIManaging.Pages.Tasks;

/// <summary>The head of a task's own page.</summary>
public sealed class TaskVideosGridHeaderView : BaseContextDataView<TaskVideosGridHeaderViewArgs?>
{
    [Expected] private TaskDetailsHeader _header = null!;
    [Expected] private SceneObject _featuredObj = null!;

    protected override void OnInitialized()
    {
        _header.Initialize(ContextData!.Value.TaskDetailsHeaderArgs);
        _featuredObj.SetActive(ContextData.Value.TaskActive);
    }
}
