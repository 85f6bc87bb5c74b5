/*
 * Asks the server for tasks: pages of them from several lists, a single task with its details or
 * its level, the count of joined voting tasks and the time of the next release. The paged lists
 * share GetPage and differ in the path and, for GetTasksAsync, in extra filters. The other methods
 * build their own address and leave sending and reading to the helpers of ServiceBase, except
 * GetNextTaskReleaseDate, which looks at the status code itself.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Tasks;

/// <summary>The challenges that users make videos for.</summary>
public interface ITaskService
{
    Task<ArrayResult<TaskInfo>> GetTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, string? filter = null, TaskType? taskType = null,
        CancellationToken token = default);
    Task<ArrayResult<TaskInfo>> GetJoinedVotingTasks(long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);
    Task<CountResult> GetJoinedVotingTasksCount(CancellationToken token = default);
    Task<NextTaskReleaseDateResult> GetNextTaskReleaseDate(CancellationToken token = default);
    Task<ArrayResult<TaskInfo>> GetTrendingTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);
    Task<ArrayResult<TaskInfo>> GetUserTasksAsync(
        long userGroupId, long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default);
    Task<Result<TaskFullInfo>> GetTaskFullInfoAsync(long taskId, CancellationToken token = default);
    Task<Result<LevelFullData>> GetLevelForTaskAsync(long taskId, CancellationToken token = default);
}

public sealed class TaskService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), ITaskService
{
    /// <summary>
    /// The requests for the count and for the release time write "task" out in their paths, so a
    /// change here has to be made there as well.
    /// </summary>
    private const string END_POINT = "task";

    public Task<ArrayResult<TaskInfo>> GetTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, string? filter = null, TaskType? taskType = null,
        CancellationToken token = default)
    {
        // The text "cats & dogs" becomes cats%20%26%20dogs; unescaped, its & would end the
        // parameter early. Null or empty text sends no filter.
        var filters = string.IsNullOrEmpty(filter) ? "" : $"&filter={Uri.EscapeDataString(filter)}";
        // The enum travels as its number, so renumbering TaskType changes what the server is asked
        // for. Only null leaves the parameter out: a type with the number 0 is still sent.
        if (taskType is { } type) filters += $"&type={(int)type}";
        return GetPage(END_POINT, targetTaskId, takeNext, takePrevious, token, filters);
    }

    public Task<ArrayResult<TaskInfo>> GetJoinedVotingTasks(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        GetPage($"{END_POINT}/voting/my", targetTaskId, takeNext, takePrevious, token);

    public Task<CountResult> GetJoinedVotingTasksCount(CancellationToken token = default) =>
        SendRequestForCountModel(ConcatUrl(Host, "task/voting/my/count"), token);

    public async Task<NextTaskReleaseDateResult> GetNextTaskReleaseDate(CancellationToken token = default)
    {
        var response = await SendAsync(HttpMethod.Get, ConcatUrl(Host, "task/available/time"), token: token);
        // Here 404 is an ordinary answer, that there is no next release date. It has to be tested
        // before IsSuccess, or it would come back as an error.
        if (response.StatusCode == 404) return NextTaskReleaseDateResult.DontHaveNextTaskReleaseDateResult();

        return response.IsSuccess
            ? NextTaskReleaseDateResult.Success(DeserializeJson<DateTime>(response.DataAsText))
            : NextTaskReleaseDateResult.Error(response.DataAsText);
    }

    public Task<ArrayResult<TaskInfo>> GetTrendingTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        GetPage($"{END_POINT}/trending", targetTaskId, takeNext, takePrevious, token);

    public Task<ArrayResult<TaskInfo>> GetUserTasksAsync(
        long userGroupId, long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        GetPage($"{END_POINT}/by-group/{userGroupId}", targetTaskId, takeNext, takePrevious, token);

    public Task<Result<TaskFullInfo>> GetTaskFullInfoAsync(long taskId, CancellationToken token = default) =>
        SendRequestForSingleModel<TaskFullInfo>(ConcatUrl(Host, $"{END_POINT}/{taskId}"), token);

    public Task<Result<LevelFullData>> GetLevelForTaskAsync(long taskId, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelFullData>(ConcatUrl(Host, $"{END_POINT}/{taskId}/level"), token);

    /// <summary>
    /// The filters are put behind the other parameters as they stand, so they must be empty or
    /// begin with &amp;, and their values must be escaped already.
    /// </summary>
    private Task<ArrayResult<TaskInfo>> GetPage(
        string path, long? targetTaskId, int takeNext, int takePrevious, CancellationToken token, string filters = "")
    {
        // With 10 next, 0 previous and target 7 the query ends in
        // takeNext=10&takePrevious=0&target=7; with a null target the last parameter is left out
        // altogether.
        var target = targetTaskId is null ? "" : $"&target={targetTaskId}";
        return SendRequestForListModels<TaskInfo>(
            ConcatUrl(Host, $"{path}?&takeNext={takeNext}&takePrevious={takePrevious}{filters}{target}"), token);
    }
}
