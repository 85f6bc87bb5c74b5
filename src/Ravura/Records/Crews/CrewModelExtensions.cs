namespace Ravura.Models.ClientServer.Crews;

public static class CrewModelExtensions
{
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
            FollowingCount = members.Count(member => member.IsFollowing),
            FollowersCount = members.Count(member => member.IsFollower),
            Members = [.. members.Select(member => member.Group)],
        };
    }
}
