using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>Turns the current level into video files.</summary>
public interface IPublishVideoController
{
    event Action RecordingCancelled;

    bool IsSavingInProgress { get; }

    /// <summary>None until the portrait video is ready.</summary>
    string? PortraitVideoFilePath { get; }
    IVideoRenderingState CurrentVideoRenderingState { get; }

    /// <summary>Renders the portrait video, then in landscape mode a second one that only goes to the gallery.</summary>
    void RenderVideo(bool saveToGallery, bool isLandscapeMode, bool isUltraHD, Action? onCompleted);
    void Cancel();
}
