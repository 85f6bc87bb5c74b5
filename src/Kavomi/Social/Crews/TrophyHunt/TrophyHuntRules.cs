using Ravura.Models.ClientServer.Crews;
using UIManaging.Common.Rewards;

namespace UIManaging.Pages.Crews.TrophyHunt;

/// <summary>A reward, and how much of its stretch of the progress bar is filled, from 0 to 1.</summary>
public sealed record CrewRewardWrapper(CrewReward Reward, RewardState State, float Fill);

public static class TrophyHuntRules
{
    private const int ROW_LENGTH = 5;
    private const int MEMBERLIST_COUNT = 4;

    public static List<CrewRewardWrapper> SortRewards(CrewCompetition hunt)
    {
        var rewards = (hunt.Rewards ?? []).OrderBy(reward => reward.RequiredTrophyScore).ToList();
        var progress = MeasureProgress(rewards.ConvertAll(reward => reward.RequiredTrophyScore), hunt.TrophyScore);
        return [.. rewards.Select((reward, index) => new CrewRewardWrapper(reward, StateOf(reward, hunt), Math.Clamp(progress - index, 0, 1)))];
    }

    /// <summary>In cells of the list; each milestone lies at the middle of its cell.</summary>
    public static float MeasureProgress(List<int> steps, int score)
    {
        if (steps.Count == 0) return 0;

        var reached = steps.FindLastIndex(step => step <= score);
        if (reached < 0) return 0.5f * score / steps[0];
        if (reached == steps.Count - 1) return reached + 0.5f;
        return reached + 0.5f + (float)(score - steps[reached]) / (steps[reached + 1] - steps[reached]);
    }

    /// <summary>The row begins at the first reward to claim, else at the next to reach.</summary>
    public static IEnumerable<CrewRewardWrapper> PickRow(List<CrewRewardWrapper> rewards)
    {
        var next = rewards.FindIndex(reward => reward.State != RewardState.Claimed);
        var lastStart = Math.Max(0, rewards.Count - ROW_LENGTH);
        return rewards.Skip(next < 0 ? lastStart : Math.Min(next, lastStart)).Take(ROW_LENGTH);
    }

    /// <summary>Where the list of all rewards opens: a row above the first to claim, else two above the next to reach.</summary>
    public static int FindStart(List<CrewRewardWrapper> rewards)
    {
        var claimable = rewards.FindIndex(reward => reward.State == RewardState.Available);
        return Math.Max(0, claimable >= 0 ? claimable - 1 : rewards.FindIndex(reward => reward.State == RewardState.Locked) - 2);
    }

    /// <summary>The places of the best members, from 0; the user is always among them.</summary>
    public static int[] PickPlaces(int memberCount, int ownPlace)
    {
        int[] places = [.. Enumerable.Range(0, Math.Min(memberCount, MEMBERLIST_COUNT))];
        if (ownPlace >= MEMBERLIST_COUNT) places[^1] = ownPlace;
        return places;
    }

    public static CrewMemberRowModel RankRow(CrewMember member, int place, long localUserId) => new(member.Group, "")
    {
        Place = place + 1,
        Trophies = member.Trophies,
        IsOnline = member.IsOnline,
        IsHighlighted = member.Group.Id == localUserId,
    };

    private static RewardState StateOf(CrewReward reward, CrewCompetition hunt)
    {
        if (hunt.ClaimedRewardIds?.Contains(reward.Id) == true) return RewardState.Claimed;
        return hunt.TrophyScore < reward.RequiredTrophyScore ? RewardState.Locked : RewardState.Available;
    }
}
