/*
 * Carries the data for publishing a video in steps: a deploy request names the local file, an
 * upload request gives the address it goes to, and a completion request describes the uploaded
 * file. Videos from a level and videos from the gallery have separate deploy and completion
 * classes. The audience is given both as IsPublic and as an optional Access, and only one
 * constructor ties the two together.
 */
#nullable disable
using Ravura.Models.VideoServer;

namespace Ravura.VideoServer;

/// <summary>
/// Numbering starts at 1, so a field never set holds 0, which is neither name. The enum of the same
/// name in Ravura.Models.ClientServer.StartPack.Metadata is a separate type, and passing a value
/// between them takes a cast.
/// </summary>
public enum VideoOrientation
{
    Portrait = 1,
    Landscape = 2,
}

/// <summary>A video rendered from a saved level, to be published.</summary>
public sealed class DeployLevelVideoReq
{
    public string LocalPath { get; set; }
    public long LevelId { get; set; }
    public int DurationSec { get; set; }
    public bool IsPublic { get; set; }
    public VideoAccess? Access { get; set; }
    public string VideoDescription { get; set; }
    public VideoOrientation VideoOrientation { get; set; }
    public bool GenerateTemplate { get; set; }
    public string GenerateTemplateWithName { get; set; }
    public long PublishTypeId { get; set; }
    public long[] TaggedFriendIds { get; set; }
    public Dictionary<string, string> Links { get; set; } // addresses by the name of their kind
    public bool AllowRemix { get; set; }
    public bool AllowComment { get; set; }
    public StyleTransformRequest StyleTransformRequest { get; set; }
}

/// <summary>A video from the gallery, to be published.</summary>
public sealed class DeployNonLevelVideoReq
{
    public readonly string LocalPath;
    public readonly int DurationSec;
    public readonly bool IsPublic;
    public readonly VideoAccess? Access;
    public readonly string Description;
    public readonly long[] TaggedFriendIds;
    public readonly Dictionary<string, string> Links;
    public readonly long PublishTypeId;

    public DeployNonLevelVideoReq(
        string localPath, int durationSec, bool isPublic, long publishTypeId, string description, long[] taggedFriendIds,
        Dictionary<string, string> links)
    {
        // Only the path is checked: null throws, an empty string passes. Called directly, this
        // constructor leaves Access null, and IsPublic alone tells who may watch.
        LocalPath = localPath ?? throw new ArgumentNullException(nameof(localPath));
        DurationSec = durationSec;
        IsPublic = isPublic;
        PublishTypeId = publishTypeId;
        Description = description;
        TaggedFriendIds = taggedFriendIds;
        Links = links;
    }

    /// <summary>
    /// Derives IsPublic from access, then stores access once the other constructor has run. Public
    /// gives IsPublic true; ForFriends gives false, and only Access still shows that friends may
    /// watch.
    /// </summary>
    public DeployNonLevelVideoReq(
        string localPath, int durationSec, VideoAccess access, long publishTypeId, string description, long[] taggedFriendIds,
        Dictionary<string, string> links)
        : this(localPath, durationSec, access == VideoAccess.Public, publishTypeId, description, taggedFriendIds, links) => Access = access;

    public bool AllowComment { get; set; }

    /// <summary>There is no level that others could take over.</summary>
    public bool AllowRemix => false;
}

/// <summary>Where the file of a new video goes.</summary>
public sealed class VideoUploadReq
{
    public string UploadUrl { get; set; }
    public string UploadId { get; set; }
}

/// <summary>Makes a video of an uploaded file and its level.</summary>
public class CompleteLevelVideoUploadingRequest
{
    public long LevelId { get; set; }
    public long Size { get; set; }
    public int DurationSec { get; set; }
    public bool IsPublic { get; set; }
    /// <summary>
    /// Starts as true while AllowRemix starts as false, so a sender that means to forbid remixing
    /// must set this one too.
    /// </summary>
    public bool IsRemixable { get; set; } = true; // older servers know no AllowRemix
    public string Description { get; set; }
    public VideoOrientation VideoOrientation { get; set; }
    public VideoAccess? Access { get; set; }
    public long[] TaggedFriendIds { get; set; }
    public Dictionary<string, string> Links { get; set; }
    public bool CreateTemplate { get; set; }
    public string CreateTemplateWithName { get; set; }
    public long PublishTypeId { get; set; }
    public bool IsVideoMessage { get; set; } // older servers know no PublishTypeId
    public bool AllowRemix { get; set; }
    public bool AllowComment { get; set; }
    public StyleTransformRequest StyleTransformRequest { get; set; }
}

/// <summary>Makes a video of an uploaded file alone.</summary>
public sealed class CompleteNonLevelVideoUploadingRequest
{
    public string Description { get; set; }
    public int DurationSec { get; set; }
    public long Size { get; set; }
    public bool IsPublic { get; set; }
    /// <summary>
    /// Null leaves only IsPublic to go by, which cannot tell friends, followers, tagged groups and
    /// private apart.
    /// </summary>
    public VideoAccess? Access { get; set; }
    public bool IsVideoMessage { get; set; }
    public long PublishTypeId { get; set; }
    public long[] TaggedFriendIds { get; set; }
    public Dictionary<string, string> Links { get; set; }
    public bool AllowRemix { get; set; }
    public bool AllowComment { get; set; }
}
