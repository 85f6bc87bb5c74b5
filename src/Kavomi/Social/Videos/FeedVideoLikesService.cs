namespace Modules.VideoStreaming.Feed;

/// <summary>How many videos of each creator the user has liked in this session.</summary>
public sealed class FeedVideoLikesService : IUserDataOwner
{
    private readonly Dictionary<long, int> _likesByCreator = [];

    public int GetLocalGivenLikesCount(long groupId) => _likesByCreator.GetValueOrDefault(groupId);

    public int AddLocalGivenLikesCount(long groupId, bool isLiked) =>
        _likesByCreator[groupId] = GetLocalGivenLikesCount(groupId) + (isLiked ? 1 : -1);

    public void ClearUserData() => _likesByCreator.Clear();
}
