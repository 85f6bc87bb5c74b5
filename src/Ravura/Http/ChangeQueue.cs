namespace Ravura.Http;

/// <summary>
/// Sends changes that undo each other, such as a heart and its removal, one after the other: the first may have to be sent again, and
/// the server would keep what came last.
/// </summary>
internal sealed class ChangeQueue
{
    private readonly Lock _access = new();
    private readonly Dictionary<string, Task> _latest = [];

    /// <param name="target">What both of them change.</param>
    public async Task<T> Send<T>(string target, Func<Task<T>> send)
    {
        var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Task? former;
        lock (_access)
        {
            _latest.TryGetValue(target, out former);
            _latest[target] = ended.Task;
        }

        if (former is not null) await former;
        try
        {
            return await send();
        }
        finally
        {
            lock (_access)
            {
                if (_latest[target] == ended.Task) _latest.Remove(target);
            }

            ended.SetResult();
        }
    }
}
