using Models;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace Navigation.Args;

/// <summary>All that the user chose on a publish page.</summary>
public record struct VideoUploadingSettings(
    PublishingType PublishingType, PublishInfo PublishInfo, MessagePublishInfo? MessagePublishInfo)
{
    /// <summary>Who has chosen, once it is kept for a draft.</summary>
    public long UserId { get; init; }
}

public enum PublishingType
{
    Post = 0,
    VideoMessage = 1,
}

public sealed class PublishInfo
{
    public VideoAccess Access { get; set; }

    /// <summary>Those who may see a video that is for tagged users only.</summary>
    public List<long>? SelectedUsers { get; set; }
    public string? DescriptionText { get; set; }
    public bool SaveToDevice { get; set; }
    public bool IsLandscapeMode { get; set; }
    public bool IsUltraHDMode { get; set; }
    public bool GenerateTemplate { get; set; }
    public bool ShowTemplatePopup { get; set; }
    public string? GenerateTemplateWithName { get; set; }
    public ExternalLinkType ExternalLinkType { get; set; }
    public string? ExternalLink { get; set; }
    [JsonIgnore] public Action? OnClearPublishData { get; set; }
    public bool AllowRemix { get; set; }
    public bool AllowComment { get; set; }

    /// <summary>False for the record with which a flow begins: its "false" values are no choices.</summary>
    public bool IsFilledIn { get; init; }
}

public sealed class MessagePublishInfo
{
    public string? MessageText { get; set; }
    public ShareDestination ShareDestination { get; set; }
}

/// <summary>The chats and users that a video is sent to.</summary>
public record struct ShareDestination(ChatShortInfo[]? Chats, Profile[]? Users);

/// <summary>A video from the gallery, not made from a level.</summary>
public record struct NonLeveVideoData(string Path, int DurationSec, bool AllowComment);
