#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer;

/// <summary>An emoji offered for video messages.</summary>
public class Emotion : IFilesAttachedEntity
{
    public long Id { get; set; }
    public string EmojiCode { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>What choosing an emotion puts into a video message.</summary>
public class EmotionAssetsSetup
{
    public BodyAnimationInfo BodyAnimation { get; set; }
    public SongInfo Song { get; set; }
}
