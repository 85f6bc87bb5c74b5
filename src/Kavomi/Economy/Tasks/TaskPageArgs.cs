using Ravura.Models.ClientServer.Tasks;

namespace Navigation.Args;

public sealed class TaskDetailsPageArgs(TaskFullInfo taskFullInfo) : PageArgs
{
    public override PageId TargetPage => PageId.TaskDetails;

    public TaskFullInfo TaskFullInfo => taskFullInfo;

    /// <summary>The user has been here before, so the task may have changed.</summary>
    public bool Visited { get; set; }
}

public sealed class TaskVideosGridPageArgs(long taskId) : PageArgs
{
    public override PageId TargetPage => PageId.TaskVideoGrid;

    public long TaskId => taskId;
}
