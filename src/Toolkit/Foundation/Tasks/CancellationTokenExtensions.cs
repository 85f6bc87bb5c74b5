/*
 * Ends a cancellation source, cancelling before disposing because a disposed source throws on
 * Cancel.
 */
namespace Extensions;

public static class CancellationTokenExtensions
{
    public static void CancelAndDispose(this CancellationTokenSource? tokenSource)
    {
        tokenSource?.Cancel();
        tokenSource?.Dispose();
    }
}
