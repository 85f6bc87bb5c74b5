/*
 * Uploads a finished video and turns the server's answer into callbacks. Both uploads await their
 * request and then go through Report, which takes a VideoId of 0 for a failure and any other for a
 * success. A level video's file is deleted after success, and its failure is handed on as the raw
 * result. A gallery video's failure is first put into words by ExplainFailure, which may show the
 * refusal itself and then pass on null.
 */
using Common;
using Modules.Amplitude;
using Ravura.VideoServer;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>Hands a finished file to the video server. Each upload ends with one of its callbacks.</summary>
public interface IVideoUploader
{
    /// <summary>
    /// Raised with the video's id after the onSuccess of the upload in question has run; not raised
    /// for a failure.
    /// </summary>
    event Action<long> OnVideoUploadedEvent;

    /// <summary>Deletes the file once it has arrived.</summary>
    void UploadLevelVideo(DeployLevelVideoReq deployData, Action<long>? onSuccess, Action<VideoUploadResult>? onFail);

    /// <summary>Tells the user when the server refuses what the video holds. Of any other failure the callback gets what to tell.</summary>
    void UploadNonLevelVideo(DeployNonLevelVideoReq deployData, Action<long>? onSuccess, Action<string?> onFail);
}

public sealed class VideoUploader(IRavura ravura, SnackBarHelper snackBars, AmplitudeManager amplitude, PublishingLocalization texts)
    : IVideoUploader
{
    private const float REFUSAL_SECONDS = 5;

    public event Action<long>? OnVideoUploadedEvent;

    /// <summary>
    /// Being async void it cannot be awaited, so callers learn the outcome from the callbacks
    /// alone.
    /// </summary>
    public async void UploadLevelVideo(DeployLevelVideoReq deployData, Action<long>? onSuccess, Action<VideoUploadResult>? onFail)
    {
        var result = await ravura.UploadLevelVideoAsync(deployData);

        if (result.IsError) Log.Error($"Failed to upload video (Level ID: {deployData.LevelId}). Reason: {result.ErrorMessage}");
        // After a failure the file stays, so that the same path can be uploaded again. It is
        // deleted before the callbacks run, which therefore cannot count on it.
        if (result.IsSuccess && File.Exists(deployData.LocalPath)) File.Delete(deployData.LocalPath);
        Report(result, onSuccess, onFail: () => onFail?.Invoke(result));
    }

    public async void UploadNonLevelVideo(DeployNonLevelVideoReq deployData, Action<long>? onSuccess, Action<string?> onFail)
    {
        var result = await ravura.UploadNonLevelVideoAsync(deployData);
        var isCopyrighted = result.FailedWith(Constants.ErrorMessage.COPYRIGHT_ERROR_IDENTIFIER);
        amplitude.LogEventWithEventProperties(
            "get_copyright_notice", new Dictionary<string, object> { ["Copyright Match"] = isCopyrighted, ["Media Type"] = "Video" });
        // The explanation sits inside the lambda, so its snack bar and log entry come only if
        // Report finds a failure.
        Report(result, onSuccess, onFail: () => onFail(ExplainFailure(result, deployData.PublishTypeId, isCopyrighted)));
    }

    /// <summary>Null when the user has been told.</summary>
    private string? ExplainFailure(VideoUploadResult result, long publishTypeId, bool isCopyrighted)
    {
        var isInappropriate = result.FailedWith(Constants.ErrorMessage.MODERATION_FAILED_ERROR_CODE);
        if (isCopyrighted || isInappropriate)
        {
            snackBars.ShowInformationSnackBar(
                Terms.Current.Get(isCopyrighted ? "UPLOAD_COPYRIGHT" : "UPLOAD_INAPPROPRIATE"), REFUSAL_SECONDS);
            return null;
        }

        if (result.IsError) Log.Error($"Failed to upload video. Reason: {result.ErrorMessage}");
        // An upload that may have gone through must not be called failed: a post then gets
        // UploadUnanswered and a message MessageNotSent.
        return result.MayBePublished ? texts.GetUnansweredText(publishTypeId) : texts.UploadFailed;
    }

    private void Report(VideoUploadResult result, Action<long>? onSuccess, Action? onFail)
    {
        // The id decides here, not IsSuccess, because both success callbacks need an id to pass
        // on.
        if (result.VideoId == 0)
        {
            onFail?.Invoke();
            return;
        }

        // The caller's callback comes before the event, so its work is begun when the other
        // listeners hear of the video.
        onSuccess?.Invoke(result.VideoId);
        OnVideoUploadedEvent?.Invoke(result.VideoId);
    }
}
