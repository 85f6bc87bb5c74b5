/*
 * Keeps a count of zero apart from an unknown one: Success(0) gives a Count of 0, while Error and
 * Cancelled leave the initial -1. Check the state before adding counts up.
 */
namespace Ravura.Results;

/// <summary>Answers with a number of things; -1 when it is not known.</summary>
public sealed class CountResult : Result
{
    private CountResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private CountResult(string? error, int? statusCode) : base(error, statusCode)
    {
    }

    public int Count { get; private init; } = -1;

    public static CountResult Success(int count) => new(isRequestCanceled: false) { Count = count };

    public static CountResult Error(string? error, int? statusCode = null) => new(error, statusCode);

    public static CountResult Cancelled() => new(isRequestCanceled: true);
}
