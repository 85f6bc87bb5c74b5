namespace Navigation.Args;

/// <summary>Opens the page on which a video from the gallery is described and published.</summary>
public sealed class PublishGalleryVideoPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.PublishGalleryVideoPage;

    public override Action? WayBack => OnMoveBack;

    public NonLeveVideoData VideoData { get; set; }
    public PublishingType PublishingType { get; set; }
    public ShareDestination ShareDestination { get; set; }
    public Action? OnMoveBack { get; set; }
    public Action<VideoUploadingSettings>? OnMoveForward { get; set; }
}
