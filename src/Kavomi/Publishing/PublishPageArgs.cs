using Models;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>Opens the page on which a saved level is described and published.</summary>
public sealed class PublishPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.PublishPage;

    public override Action? WayBack => OnMoveBackRequested;

    public Level LevelData { get; set; } = null!;
    public PublishingType PublishingType { get; set; }
    public ShareDestination ShareDestination { get; set; }

    /// <summary>What the user chose on an earlier visit.</summary>
    public VideoUploadingSettings VideoUploadingSettings { get; set; }
    public TemplateInfo? InitialTemplate { get; set; }

    /// <summary>Who made the video that this one remixes.</summary>
    public GroupInfo? OriginalCreator { get; set; }

    /// <summary>Asked last; false when the user would rather not.</summary>
    public Func<Task<bool>>? ConfirmPublishing { get; set; }
    public Action? OnMoveBackRequested { get; set; }
    public Action<VideoUploadingSettings>? OnPublishRequested { get; set; }
    public Action<Level, VideoUploadingSettings>? OnPreviewRequested { get; set; }
    public Action? OnSaveToDraftsRequested { get; set; }
}
