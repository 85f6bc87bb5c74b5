namespace UIManaging.Common;

/// <summary>The level for whose video the user has last rated others, and whether he has got to the end.</summary>
public sealed class VideoRatingStatusModel : IUserDataOwner
{
    public long? LevelId { get; set; }

    public bool IsCompleted { get; set; }

    public void ClearUserData() => (LevelId, IsCompleted) = (null, false);
}
