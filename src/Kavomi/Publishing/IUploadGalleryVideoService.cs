namespace Navigation.Args;

/// <summary>Lets the user pick a video from his gallery, and checks that it may be published.</summary>
public interface IUploadGalleryVideoService
{
    bool IsVideoToFeedAllowed { get; }

    /// <summary>Closing the gallery without a choice runs <paramref name="onFail"/>, then <paramref name="onClosed"/>.</summary>
    void TryToOpenVideoGallery(Action<NonLeveVideoData> videoSelected, Action? onClosed = null, Action? onFail = null);
}
