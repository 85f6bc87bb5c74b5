/*
 * Sends a complaint about a video and reads the reasons that a complaint can give. Both calls go
 * through the senders inherited from ServiceBase and repack the answer into a result type of this
 * module: the model on success, the error text and status otherwise. Nothing is kept between
 * calls, so neither needs the other first.
 */
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.VideoServer;

/// <summary>Answers with the case that a report has opened.</summary>
public sealed class VideoReportResult : Result
{
    public VideoReportResult(long incidentId) : base(false) => IncidentId = incidentId;

    /// <summary>
    /// IncidentId stays 0 here, so check for success before using it.
    /// </summary>
    public VideoReportResult(string? error, int? statusCode) : base(error, statusCode)
    {
    }

    public long IncidentId { get; }
}

/// <summary>Complaints about videos.</summary>
public interface IVideoReportService
{
    Task<VideoReportResult> Report(long videoId, ReportData reportData);
    Task<ArrayResult<VideoReportReason>> GetReportReasons();
}

public sealed class VideoReportService(string serverUrl, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(serverUrl, requestHelper, serializer), IVideoReportService
{
    public async Task<VideoReportResult> Report(long videoId, ReportData reportData)
    {
        var answer = await SendOnce<ReportVideoResponse>(ConcatUrl(Host, $"video/{videoId}/report"), reportData);
        return answer.IsSuccess
            ? new VideoReportResult(answer.Model.IncidentId)
            : new VideoReportResult(answer.ErrorMessage, answer.HttpStatusCode);
    }

    public async Task<ArrayResult<VideoReportReason>> GetReportReasons()
    {
        var url = ConcatUrl(Host, "video-report/moderation/reasons");
        // The default is an empty cancellation token: a caller cannot stop this request. The
        // reasons are asked for without protobuf.
        var answer = await SendRequestForSingleModel<VideoReportReason[]>(url, default, useProtobuf: false);
        return answer.IsSuccess
            ? new ArrayResult<VideoReportReason>(answer.Model)
            : new ArrayResult<VideoReportReason>(answer.ErrorMessage, answer.HttpStatusCode);
    }

    private sealed class ReportVideoResponse
    {
        public long IncidentId { get; set; }
    }
}
