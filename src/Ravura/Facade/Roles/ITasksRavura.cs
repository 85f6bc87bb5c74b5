using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Results;

namespace Ravura;

/// <summary>Tasks: challenges that users answer with videos. A list begins with its target task.</summary>
public interface ITasksRavura
{
    Task<ArrayResult<TaskInfo>> GetTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, string? filter = null, TaskType? taskType = null, CancellationToken token = default);

    Task<ArrayResult<TaskInfo>> GetJoinedVotingTasks(long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);
    Task<CountResult> GetJoinedVotingTasksCount(CancellationToken token = default);
    Task<NextTaskReleaseDateResult> GetNextTaskReleaseDate(CancellationToken token = default);
    Task<ArrayResult<TaskInfo>> GetTrendingTasksAsync(long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);

    Task<ArrayResult<TaskInfo>> GetUserTasksAsync(
        long userGroupId, long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);

    Task<ArrayResult<TaskInfo>> GetCurrentUserTasksAsync(long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);
    Task<Result<TaskFullInfo>> GetTaskFullInfoAsync(long taskId, CancellationToken token = default);
    Task<Result<LevelFullData>> GetLevelForTaskAsync(long taskId, CancellationToken token = default);
}
