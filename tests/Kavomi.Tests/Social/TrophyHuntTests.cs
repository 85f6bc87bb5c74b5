/*
 * Pins down the arithmetic of the trophy hunt with small examples: the progress bar, the row of
 * next rewards, the place where the list opens, and the ranking. TrophyHuntRules is called
 * directly, and rewards go through SortRewards before a row or a start is picked.
 */
using Ravura.Models.ClientServer.Crews;
using UIManaging.Pages.Crews.TrophyHunt;

namespace Kavomi.Tests.Social;

public sealed class TrophyHuntTests
{
    /// <summary>
    /// A milestone sits in the middle of its cell, so 200, the second one, gives 1.5. A score of
    /// 250 is halfway to 2.5 and gives 2, and a score beyond the last milestone stays at 2.5.
    /// </summary>
    [Theory]
    [InlineData(0, 0f)]
    [InlineData(200, 1.5f)]
    [InlineData(250, 2f)]
    [InlineData(999, 2.5f)]
    public void The_bar_grows_from_milestone_to_milestone(int score, float cells) =>
        Assert.Equal(cells, TrophyHuntRules.MeasureProgress([100, 200, 300], score));

    /// <summary>
    /// With 17 of 20 claimed, only three rewards are left, so the row moves back to 16 to keep its
    /// five. Three rewards in total give a row of three.
    /// </summary>
    [Theory]
    [InlineData(20, 2, 3, 5)]
    [InlineData(20, 17, 16, 5)]
    [InlineData(20, 20, 16, 5)]
    [InlineData(3, 2, 1, 3)]
    public void The_row_begins_at_the_next_reward_and_stays_full(int rewards, int claimed, long first, int length)
    {
        // The rewards are listed backwards on purpose, so the test fails if they are not sorted.
        var hunt = new CrewCompetition
        {
            TrophyScore = 1000,
            Rewards = [.. Enumerable.Range(1, rewards).Reverse().Select(id => new CrewReward { Id = id, RequiredTrophyScore = id * 10 })],
            ClaimedRewardIds = [.. Enumerable.Range(1, claimed).Select(id => (long)id)],
        };

        var row = TrophyHuntRules.PickRow(TrophyHuntRules.SortRewards(hunt)).ToList();

        Assert.Equal((first, length), (row[0].Reward.Id, row.Count));
    }

    /// <summary>
    /// With four claimed and the fifth claimable, the list opens one before it, at index 3. If the
    /// fifth is still out of reach, it opens two before it, at 2. The start never falls below 0.
    /// </summary>
    [Theory]
    [InlineData(1000, 0, 0)]
    [InlineData(1000, 4, 3)]
    [InlineData(40, 4, 2)]
    [InlineData(10, 1, 0)]
    public void The_list_opens_at_what_can_be_claimed_or_comes_next(int score, int claimed, int start)
    {
        var hunt = new CrewCompetition
        {
            TrophyScore = score,
            Rewards = [.. Enumerable.Range(1, 8).Select(id => new CrewReward { Id = id, RequiredTrophyScore = id * 10 })],
            ClaimedRewardIds = [.. Enumerable.Range(1, claimed).Select(id => (long)id)],
        };

        Assert.Equal(start, TrophyHuntRules.FindStart(TrophyHuntRules.SortRewards(hunt)));
    }

    /// <summary>
    /// Places count from 0. A user at 6 takes the fourth line after the top three; -1 means no
    /// place, so the first four are shown.
    /// </summary>
    [Theory]
    [InlineData(9, 6, new[] { 0, 1, 2, 6 })]
    [InlineData(9, -1, new[] { 0, 1, 2, 3 })]
    [InlineData(2, 1, new[] { 0, 1 })]
    public void The_ranking_always_has_the_user(int members, int ownPlace, int[] places) =>
        Assert.Equal(places, TrophyHuntRules.PickPlaces(members, ownPlace));
}
