namespace Navigation.Args;

public sealed class CreatePostPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CreatePost;

    /// <summary>What the page remembers of its gallery for the way back.</summary>
    public object? GalleryState { get; set; }
}
