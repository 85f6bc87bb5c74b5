/*
 * Holds a published video with its owner, counters, songs and links, and with the viewer's
 * relation to it, such as likes and follows, so an instance filled for one user does not hold for
 * another. Nested objects and lists have no initial values and stay null until something fills
 * them. The extension method at the end tells video messages from other videos by their publishing
 * type.
 */
#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.VideoServer.Models;

namespace Ravura.Models.VideoServer;

/// <summary>A published video.</summary>
public class Video : IEntity
{
    public long Size { get; set; }
    public int Duration { get; set; }
    public DateTime CreatedTime { get; set; } // UTC
    public VideoKPI KPI { get; set; }
    public bool LikedByCurrentUser { get; set; }
    public int CharactersCount { get; set; }
    public long? RemixedFromVideoId { get; set; }
    public long? RemixedFromLevelId { get; set; }
    public int GroupCreatorScoreBadge { get; set; }
    public GroupInfo Owner { get; set; }
    public GroupInfo OriginalCreator { get; set; }
    public long TopListPosition { get; set; }
    public bool IsRemixable { get; set; }
    public bool IsDeleted { get; set; }
    public bool IsPinned { get; set; }
    /// <summary>
    /// Public is 0 in VideoAccess, so an instance on which this was never set reads as open to
    /// everyone.
    /// </summary>
    public VideoAccess Access { get; set; }
    public double QualityInitial { get; set; }
    public List<long> TemplateIds { get; set; }
    public long? GeneratedTemplateId { get; set; }
    public VideoTemplateInfo MainTemplate { get; set; }
    /// <summary>
    /// Not nullable, unlike LevelId, so a null check cannot show that there is no task; the value
    /// is 0 if it was never set.
    /// </summary>
    public long TaskId { get; set; }
    public string TaskName { get; set; }
    public bool IsVotingTask { get; set; }
    public VotingResult BattleResult { get; set; }
    public List<HashtagInfo> Hashtags { get; set; }
    public List<TaggedGroup> Mentions { get; set; }
    public List<TaggedGroup> TaggedGroups { get; set; }
    public List<TaggedGroup> NonCharacterTaggedGroups { get; set; } // others who may watch it, besides those tagged as characters
    public string SongName { get; set; }
    public string ArtistName { get; set; }
    public long? ExternalSongId { get; set; }
    public string Country { get; set; }
    public string Language { get; set; }
    public string ThumbnailUrl { get; set; }
    public string RedirectUrl { get; set; }
    public Dictionary<string, string> SignedCookies { get; set; } // to be sent with the request for the stream
    public Dictionary<string, string> Links { get; set; } // addresses by the lower-case name of their kind
    public string Key { get; set; } // asks for the page that follows this video
    public string Description { get; set; }
    public long Id { get; set; }
    public long? LevelId { get; set; }
    public long GroupId { get; set; }
    public string Version { get; set; }
    /// <summary>
    /// The ProtoNewField numbers run from 1 to 12 within this class without a repeat, so a further
    /// field needs a number of its own, the next being 13.
    /// </summary>
    [ProtoNewField(1)] public List<SongInfo> Songs { get; set; }
    [ProtoNewField(2)] public List<UserSoundInfo> UserSounds { get; set; }
    [ProtoNewField(3)] public long PublishTypeId { get; set; }
    [ProtoNewField(4)] public TemplateFromVideo TemplateFromVideo { get; set; }
    [ProtoNewField(5)] public long? LevelTypeId { get; set; }
    [ProtoNewField(6)] public bool AllowRemix { get; set; }
    [ProtoNewField(7)] public bool AllowComment { get; set; }
    [ProtoNewField(8)] public bool IsFriend { get; set; }
    [ProtoNewField(9)] public bool IsFollower { get; set; }
    [ProtoNewField(10)] public bool IsFollowed { get; set; }
    [ProtoNewField(11)] public bool IsFollowRecommended { get; set; }
    [ProtoNewField(12)] public RatingResult RatingResult { get; set; }
}

public enum VideoAccess
{
    Public = 0,
    ForFriends = 1,
    ForFollowers = 2,
    Private = 3,
    ForTaggedGroups = 4,
}

public static class Extensions
{
    /// <summary>
    /// Decides by PublishTypeId alone. A null video still reaches the body, because an extension
    /// method is a static call, and reading the property then throws a NullReferenceException.
    /// </summary>
    public static bool IsPublishedAsMessage(this Video video) =>
        video.PublishTypeId == ServerConstants.VideoPublishingType.VIDEO_MESSAGE;
}
