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
}
