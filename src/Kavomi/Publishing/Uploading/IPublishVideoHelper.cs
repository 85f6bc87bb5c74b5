using Models;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;

namespace UIManaging.Pages.PublishPage;

/// <summary>Carries a video from its upload until the server has published it.</summary>
public interface IPublishVideoHelper
{
    /// <summary>The file of a level's video has arrived; the server has yet to process it.</summary>
    event Action VideoUploaded;

    /// <summary>Raised right after the publication's own callback.</summary>
    event Action<Video> VideoPublished;

    bool IsPublishing { get; }

    /// <summary>Of the latest level video, as is <see cref="IsPublishedFromTask"/>.</summary>
    long? PublishedLevelId { get; }
    bool IsPublishedFromTask { get; }

    /// <summary>Tells the user itself when it fails; the level then stays a draft.</summary>
    void UploadLevelVideo(DeployLevelVideoReq request, Level level, bool isTaskVideo, Action<long>? onComplete);

    /// <summary>Ends with one of the first two callbacks.</summary>
    /// <param name="onUploaded">The server has the film, and goes on also without this program.</param>
    void UploadNonLevelVideo(DeployNonLevelVideoReq request, Action<long>? onComplete, Action? onFail, Action? onUploaded = null);

    /// <param name="templateName">Of the template that the video is to become, if any.</param>
    void ShowPublishSuccessPopup(Video video, string? templateName = null);
}
