namespace Common;

/// <summary>Asks the store that the program came from for its review prompt. On a desktop there is no store to ask.</summary>
public static class InAppReviewService
{
    public static void RequestReview() => Log.Info("A review was requested, but this platform has no store.");
}
