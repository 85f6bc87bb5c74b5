namespace UIManaging.PopupSystem.Configurations;

/// <summary>The upload of a level's video, which does not block the user.</summary>
public sealed class VideoUploadingCountdownPopupConfiguration(float initialProgressValue)
    : PopupConfiguration(PopupType.VideoUploadingCountdown, null, "")
{
    public float InitialProgressValue => initialProgressValue;
}

/// <summary>The upload of a gallery video.</summary>
public sealed class VideoUploadingPopupConfiguration() : PopupConfiguration(PopupType.VideoUploading, null, "");
