namespace UIManaging.Pages.Tasks;

/// <summary>What stands above the videos of a task.</summary>
public abstract class TaskDetailsBase : Component
{
    public abstract void Initialize(TaskDetailsHeaderArgs args);
}
