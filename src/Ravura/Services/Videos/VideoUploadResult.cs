using System.Net;
using Ravura.Results;

namespace Ravura.VideoServer;

/// <summary>Answers with the id of the new video, or tells why there is none.</summary>
public sealed class VideoUploadResult : Result
{
    public VideoUploadResult(long videoId) : base(false) => VideoId = videoId;

    public VideoUploadResult(HttpStatusCode errorCode, string? errorMessage) : this(new ErrorData(errorCode, errorMessage))
    {
    }

    public VideoUploadResult(ErrorData errorData) : base(errorData.ErrorMessage, (int)errorData.StatusCode) => ErrorData = errorData;

    public long VideoId { get; }

    /// <summary>Nobody answered the last step, so this is no failure for sure.</summary>
    public bool MayBePublished { get; init; }

    /// <summary>Only after a failure.</summary>
    public ErrorData? ErrorData { get; }
}

/// <summary>The answer with which the server refused; without a status when none came.</summary>
public record ErrorData(HttpStatusCode StatusCode, string? ErrorMessage);
