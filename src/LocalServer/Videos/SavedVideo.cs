using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>A video as it is kept; its counters have columns of their own.</summary>
public class SavedVideo
{
    public long Id { get; set; }
    public long OwnerId { get; set; }
    public string Description { get; set; } = "";
    public VideoAccess Access { get; set; }
    public DateTime CreatedAt { get; set; }

    /// <summary>Names the video in the links that people send each other.</summary>
    public string ShareKey { get; set; } = "";

    /// <summary>Sent in chats only, and in no list.</summary>
    public bool IsMessage { get; set; }
    public long? LevelId { get; set; }
    public long? LevelTypeId { get; set; }
    public long? TaskId { get; set; }
    public long? TemplateId { get; set; }
    public long? GeneratedTemplateId { get; set; }
    public long? RemixedFromId { get; set; }
    public long? RemixedFromLevelId { get; set; }
    public int CharactersCount { get; set; }
    public int Duration { get; set; }
    public long Size { get; set; }
    public bool AllowRemix { get; set; } = true;
    public bool AllowComment { get; set; } = true;
    public Dictionary<string, string> Links { get; set; } = [];

    /// <summary>The video of the sample world whose film this one shows.</summary>
    public long? FilmId { get; set; }

    /// <summary>Absent for videos of the sample world.</summary>
    public string? UploadId { get; set; }

    /// <summary>Versions of the whole video and of the short clip that stands for it in lists; absent for the sample world.</summary>
    public string? VideoFile { get; set; }
    public string? ClipFile { get; set; }
}
