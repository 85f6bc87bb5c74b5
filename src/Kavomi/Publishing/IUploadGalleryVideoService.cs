namespace Navigation.Args;

/// <summary>Lets the user pick a video from his gallery, and checks that it may be published.</summary>
public interface IUploadGalleryVideoService
{
    bool IsVideoToFeedAllowed { get; }

    /// <summary>
    /// The question that leads to the gallery runs <paramref name="onFail"/>, then <paramref name="onClosed"/> whenever it closes, so that
    /// callers free their controls. A video picked after that still arrives.
    /// </summary>
    void TryToOpenVideoGallery(Action<NonLeveVideoData> videoSelected, Action? onClosed = null, Action? onFail = null);
}
