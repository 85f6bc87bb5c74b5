using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>Opens the page that shows a video with its remixes.</summary>
public sealed class PreRemixPageArgs(Video video) : PageArgs
{
    public override PageId TargetPage => PageId.PreRemixPage;

    public Video Video => video;
}
