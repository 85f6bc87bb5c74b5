using Ravura.Models.ClientServer.Tasks;

namespace Navigation.Args;

public sealed class TasksPageArgs(TaskFullInfo? openedWithTask = null, int tabIndex = 0) : PageArgs
{
    public override PageId TargetPage => PageId.TasksPage;

    /// <summary>The task that the user has just finished.</summary>
    public TaskFullInfo? OpenedWithTask { get; set; } = openedWithTask;

    /// <summary>The pages of the task's flow, through which nobody wants to go back, are the latest in the history.</summary>
    public bool EndsFlow { get; } = openedWithTask is not null;

    public int TabIndex { get; set; } = tabIndex;
}
