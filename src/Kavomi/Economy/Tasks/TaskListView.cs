/*
 * Shows tasks in a recycling scroller and, where the optional label exists, rewrites the time
 * until new tasks each second.
 */
using System.Collections;
using Common.TimeManaging;
using UIManaging.Common;

namespace UIManaging.Pages.Tasks;

/// <summary>A list of tasks. An empty one tells when others will come.</summary>
public class TaskListView : BaseRecyclingScrollerView<TaskViewBase, TaskModel>
{
    private const double TIMER_UPDATE_PERIOD = 1;

    [Optional] private Label? _noTasksTimeText;

    protected override void OnEnabled()
    {
        if (_noTasksTimeText != null) StartRoutine(RefreshTimer(_noTasksTimeText));
    }

    private IEnumerator RefreshTimer(Label text)
    {
        while (true)
        {
            // ContextData is read at each tick, so a new model is picked up within a second.
            // Without one, or without a time, dashes appear.
            text.Text = (ContextData as ITaskListModel)?.TimeToNewTasks?.ToHoursMinutesString() ?? "---";
            yield return Wait.RealSeconds(TIMER_UPDATE_PERIOD);
        }
    }
}
