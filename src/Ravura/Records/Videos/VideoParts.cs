#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.VideoServer;

/// <summary>A user as the video server shows them.</summary>
public class GroupInfo
{
    public long Id { get; set; }
    public string Nickname { get; set; }
    public long? MainCharacterId { get; set; }
    public List<FileInfo> MainCharacterFiles { get; set; }
}

/// <summary>A user tagged or mentioned in a video.</summary>
public class TaggedGroup
{
    public long GroupId { get; set; }
    public string GroupNickname { get; set; }
}

/// <summary>A hashtag and how much it is used.</summary>
public class HashtagInfo
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long ViewsCount { get; set; }
    public long UsageCount { get; set; }
}

/// <summary>The song of a video.</summary>
public class SongInfo
{
    public long Id { get; set; }
    public string Artist { get; set; }
    public string Title { get; set; }
    public bool IsExternal { get; set; } // a licensed track
    public string Isrc { get; set; }
}

/// <summary>The user's own sound of a video.</summary>
public class UserSoundInfo
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long EventId { get; set; }
}

/// <summary>The place and score of a video in a voting battle.</summary>
public class VotingResult
{
    public int Place { get; set; }
    public float Score { get; set; }
}

/// <summary>What others made of a video after it was published, and the reward for it.</summary>
public class RatingResult
{
    public int Rating { get; set; }
    public int SoftCurrency { get; set; }
    public bool IsCompleted { get; set; }
    public bool IsRewardAvailable { get; set; }
}

/// <summary>A video as it is shown outside the app.</summary>
public class VideoShareInfo
{
    public long VideoId { get; set; }
    public string GroupNickName { get; set; }
    public DateTime CreatedTime { get; set; }
    public string VideoFileUrl { get; set; }
    public long OwnerMainCharacterId { get; set; }
    public List<FileInfo> OwnerMainCharacterThumbnail { get; set; }
    public long Views { get; set; }
}

/// <summary>The link by which a video is shared, and how far the reward for sharing is.</summary>
public class VideoSharingInfo
{
    public string SharedPlayerUrl { get; set; }
    public int RewardedShareCount { get; set; }
    public int CurrentShareCount { get; set; }
    public int SoftCurrency { get; set; }
}
