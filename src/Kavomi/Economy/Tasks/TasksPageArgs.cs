using Ravura.Models.ClientServer.Tasks;

namespace Navigation.Args;

public sealed class TasksPageArgs(TaskFullInfo? openedWithTask = null, int tabIndex = 0) : PageArgs
{
    public override PageId TargetPage => PageId.TasksPage;

    /// <summary>The task that the user has just finished.</summary>
    public TaskFullInfo? OpenedWithTask { get; set; } = openedWithTask;
    public int TabIndex { get; set; } = tabIndex;
}
