/*
 * Separates the outcomes of asking for the next release: a date, a successful answer without a
 * date, and no answer, as an error or cancelled.
 */
namespace Ravura.Results;

/// <summary>Answers when the next task comes out, if one is planned.</summary>
public sealed class NextTaskReleaseDateResult : Result
{
    private NextTaskReleaseDateResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private NextTaskReleaseDateResult(string? error) : base(error, null)
    {
    }

    /// <summary>
    /// Also false after an error or a cancelled request, so it means that nothing is planned only
    /// when IsSuccess is true.
    /// </summary>
    public bool HasUpcomingTask => DateTime is not null;

    public DateTime? DateTime { get; private init; }

    public static NextTaskReleaseDateResult Success(DateTime dateTime) => new(isRequestCanceled: false) { DateTime = dateTime };

    public static NextTaskReleaseDateResult DontHaveNextTaskReleaseDateResult() => new(isRequestCanceled: false);

    public static NextTaskReleaseDateResult Error(string? error) => new(error);

    public static NextTaskReleaseDateResult Cancelled() => new(isRequestCanceled: true);
}
