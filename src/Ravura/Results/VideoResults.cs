/*
 * Carries either a video's address or a video's id. VideoUrlResult is built through its factories,
 * VideoIdResult through public constructors, with a sealed subclass for its cancelled form.
 */
namespace Ravura.Results;

/// <summary>Answers with the address of a video's file or page.</summary>
public sealed class VideoUrlResult : Result
{
    private VideoUrlResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private VideoUrlResult(string? errorMessage, int? statusCode) : base(errorMessage, statusCode)
    {
    }

    /// <summary>
    /// Null after an error or a cancelled request, though its type doesn't show it.
    /// </summary>
    public string Url { get; private init; } = null!;

    public static VideoUrlResult Success(string url) => new(isRequestCanceled: false) { Url = url };

    public static VideoUrlResult Error(string? errorMessage, int? statusCode = null) => new(errorMessage, statusCode);

    public static VideoUrlResult Canceled() => new(isRequestCanceled: true);
}

/// <summary>Answers with the newest video of a feed.</summary>
public class VideoIdResult : Result
{
    public VideoIdResult(long videoId) : base(false) => VideoId = videoId;

    public VideoIdResult(string? error) : base(error)
    {
    }

    private protected VideoIdResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    /// <summary>
    /// Is 0 after an error or a cancelled request, so check IsSuccess before using it as an id.
    /// </summary>
    public long VideoId { get; }
}

public sealed class CanceledVideoIdResult() : VideoIdResult(isRequestCanceled: true);
