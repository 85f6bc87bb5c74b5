/*
 * Tests the claiming of creator score rewards: first the rule by which a badge counts as paid,
 * then the notices on the page. By that rule the last reward's answer decides, so an error on the
 * coins does not matter once the gems are paid. For the page, OpenWithReward sets up a user who
 * can claim one badge, and each test supplies the backend's answer to the claim.
 */
using Navigation.Args;
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using Ravura.Services.UserProfile;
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

    [Theory]
    [InlineData(1, "Reward claimed")]
    [InlineData(0, "Couldn't claim the reward")]
    public void A_claim_without_an_answer_has_failed_only_when_the_level_is_as_before(int levelAfter, string notice)
    {
        // The same object is returned with the profile, so a change made during the claim shows
        // when the profile is read again.
        var progress = new UserCard { CreatorScore = 10 };
        using var program = OpenWithReward(progress, () =>
        {
            // Imitates a server that handled the claim although its answer was lost. Badge level 1
            // afterwards proves that the reward was paid; 0, the level from before, means that it
            // was not.
            progress.CreatorScoreBadge = levelAfter;
            return Task.FromResult(ClaimRewardResult.Error("no answer"));
        });

        program.Tap("Claim");

        program.WaitForText(notice);
    }

    [Fact]
    public void Whoever_has_gone_on_hears_that_a_claim_was_refused()
    {
        var answer = new TaskCompletionSource<ClaimRewardResult>();
        using var program = OpenWithReward(new UserCard { CreatorScore = 10 }, () => answer.Task);
        program.Tap("Claim");

        // Leaves the score page while the claim is open, so the notice must not depend on that
        // page.
        program.Open(new VerificationCodeArgs());
        // With status 400 the server has answered and refused, unlike the error without a status
        // in the test above.
        answer.SetResult(ClaimRewardResult.Error("refused", 400));

        program.WaitForText("Couldn't claim the reward");
    }

    /// <summary>The page offers one reward, which the score has reached.</summary>
    private static OpenedProgram OpenWithReward(UserCard progress, Func<Task<ClaimRewardResult>> claim)
    {
        // The user's badge level starts at 0, which makes this badge of level 1 the next to claim.
        var badge = new CreatorBadge { Level = 1, Rewards = [new CreatorBadgeReward { Id = 1, SoftCurrency = 20 }] };
        // Passes to the caller, who has to dispose it.
        var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo),
                _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile { LevelingProgress = progress })))
            .On(nameof(IRavura.ClaimCreatorScoreReward), _ => claim()));
        // Loaded before the page is opened, so that the badge is there when the page is built.
        program.LoadCatalogue(new MetadataStartPack { CreatorBadges = [badge] });
        program.Open(new CreatorScorePageArgs { ShowHintsOnDisplay = false });
        return program;
    }

    /// <summary>
    /// Null stands for a reward that was paid; other texts become an error without a status.
    /// </summary>
    private static ClaimRewardResult Answer(string? error) =>
        error is null ? ClaimRewardResult.Success(new ClaimRewardResultDto()) : ClaimRewardResult.Error(error);
}
