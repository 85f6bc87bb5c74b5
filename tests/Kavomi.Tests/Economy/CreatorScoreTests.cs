using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using UIManaging.Pages.CreatorScore;

namespace Kavomi.Tests.Economy;

public class CreatorScoreTests
{
    /// <summary>Of a badge that pays coins and gems.</summary>
    [Theory]
    [InlineData(null, null, true)]
    [InlineData("RewardNotAvailable", null, true)]
    [InlineData("RewardNotAvailable", "RewardNotAvailable", false)]
    [InlineData(null, "no answer", false)]
    public void A_badge_is_paid_when_the_last_of_its_rewards_is(string? coinsError, string? gemsError, bool isPaid) =>
        Assert.Equal(isPaid, CreatorScorePage.IsPaid([Answer(coinsError), Answer(gemsError)]));

    private static ClaimRewardResult Answer(string? error) =>
        error is null ? ClaimRewardResult.Success(new ClaimRewardResultDto()) : ClaimRewardResult.Error(error);
}
