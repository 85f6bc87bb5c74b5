/*
 * Extends the task service with the current user's own tasks, fetched as a window around an
 * optional target task.
 */
using Ravura.ClientServer.Tasks;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Results;

namespace Ravura;

/// <summary>Tasks: challenges that users answer with videos.</summary>
public interface ITasksRavura : ITaskService
{
    Task<ArrayResult<TaskInfo>> GetCurrentUserTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);
}
