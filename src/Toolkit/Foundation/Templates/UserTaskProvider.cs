using Ravura.Models.ClientServer.Tasks;
using Ravura.Results;

namespace Common;

/// <summary>Gives the full record of a task; each is asked for once while the app runs.</summary>
public interface IUserTaskProvider
{
    Task<Result<TaskFullInfo>> GetTaskFullInfoAsync(long taskId, CancellationToken token = default);
}

public class UserTaskProvider(ITasksRavura tasks) : IUserTaskProvider
{
    private readonly Dictionary<long, Result<TaskFullInfo>> _known = [];

    public async Task<Result<TaskFullInfo>> GetTaskFullInfoAsync(long taskId, CancellationToken token = default)
    {
        if (_known.TryGetValue(taskId, out var known)) return known;

        var result = await tasks.GetTaskFullInfoAsync(taskId, token);
        if (result.IsSuccess) _known[taskId] = result;
        return result;
    }
}
