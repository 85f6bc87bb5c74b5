using Ravura.Models.Common;

namespace LocalServer.Catalogue;

/// <summary>The move and the song that go with an emotion.</summary>
public class EmotionPlan : IEntity
{
    public long Id { get; set; }
    public long BodyAnimationId { get; set; }
    public long SongId { get; set; }
}
