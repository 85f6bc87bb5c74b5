namespace Ravura.Models.ClientServer.Crews;

public static class CrewModelExtensions
{
    /// <summary>
    /// Each member counts once: a friend is neither among the followers nor among the followed. Those whom the user knows come first.
    /// </summary>
    public static CrewShortInfo ToCrewShortInfo(this CrewModel crewModel)
    {
        var members = crewModel.Members ?? [];
        return new CrewShortInfo
        {
            Id = crewModel.Id,
            Name = crewModel.Name,
            Description = crewModel.Description,
            Files = crewModel.Files,
            MembersCount = crewModel.MembersCount,
            TotalMembersCount = crewModel.TotalMembersCount,
            TrophyScore = crewModel.Competition?.TrophyScore ?? 0,
            IsPublic = crewModel.IsPublic,
            FriendsCount = members.Count(member => member.IsFriend),
            FollowingCount = members.Count(member => member is { IsFollowing: true, IsFriend: false }),
            FollowersCount = members.Count(member => member is { IsFollower: true, IsFriend: false }),
            Members = [.. members.OrderByDescending(member => member.IsFriend).ThenByDescending(member => member.IsFriendOrFollower)
                .Select(member => member.Group)],
        };
    }
}
