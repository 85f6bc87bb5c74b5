using System.Runtime.CompilerServices;

namespace Extensions;

public static class TaskExtensions
{
    /// <summary>Waits, and ends quietly when the token is cancelled first.</summary>
    public static async Task DelayWithoutThrowingCancellingException(int delayMs, CancellationToken token)
    {
        try
        {
            await Task.Delay(delayMs, token);
        }
        catch (OperationCanceledException)
        {
            // Whoever waits looks at the token itself.
        }
    }

    /// <summary>Waits for somebody else's work until it has ended in any way, or the token is cancelled. Neither throws here.</summary>
    public static ConfiguredTaskAwaitable WaitWithoutThrowing(this Task task, CancellationToken token) =>
        task.WaitAsync(token).ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
}
