using Common;
using Engine.Files;
using Modules.QuestManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups.Quests;

namespace Kavomi.Tests.Economy;

/// <summary>A claim without an answer has failed only when the server has not paid.</summary>
public class QuestTests
{
    private const string FAILURE = "Couldn't claim the reward. Try again.";

    private readonly UserCard _progress = new() { LikesReceivedThisSeason = 5 };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lost_answer_leads_to_the_next_quests_when_they_are_paid(bool isPaid)
    {
        using var program = new OpenedProgram(backend => AnswerUser(backend).On(nameof(IRavura.ClaimOnboardingReward), _ =>
        {
            // The payment is entered before the error goes back; otherwise a read that follows the
            // error could still find the reward unclaimed.
            if (isPaid) _progress.OnboardingRewardClaimed = [1];
            return Task.FromResult(ClaimRewardResult.Error("no answer"));
        }));
        program.LoadCatalogue(new MetadataStartPack { OnboardingQuests = [Group(1), Group(2)] });
        program.Get<PopupManager>().ShowPopup(new QuestPopupConfiguration());
        program.WaitForText("1/2");
        program.Rest(1);

        program.Tap("Claim");

        program.WaitForText(isPaid ? "2/2" : FAILURE);
        Assert.NotEqual(isPaid, program.Shows(FAILURE));
    }

    [Fact]
    public void Nothing_is_said_about_a_claim_that_a_logout_has_ended()
    {
        using var program = new OpenedProgram(backend => AnswerUser(backend)
            .On(nameof(IRavura.ClaimOnboardingReward), _ => Task.FromResult(ClaimRewardResult.NotAsked(new CanceledResult()))));
        program.LoadCatalogue(new MetadataStartPack { OnboardingQuests = [Group(1)] });

        program.Get<IQuestManager>().ClaimReward(1);

        program.Rest(1);
        Assert.False(program.Shows(FAILURE));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lost_answer_leaves_likes_to_claim_unless_they_are_paid(bool isPaid)
    {
        var season = new CurrentSeason
        {
            EndDate = DateTime.UtcNow.AddDays(1),
            Quests = [new() { Id = 1, Value = 5, Title = "", Rewards = [new() { Id = 9, SoftCurrency = 10 }] }],
        };
        using var program = new OpenedProgram(backend => AnswerUser(backend)
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.ClaimSeasonQuestReward), _ =>
            {
                // 9 is the id of the reward, not the id 1 of its quest.
                if (isPaid) _progress.RewardClaimed = [9];
                return Task.FromResult(ClaimRewardResult.Error("no answer"));
            }));
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Quests));
        program.WaitForText("Claim");

        program.Tap("Claim");

        // Both conditions must hold in the same moment: when paid, neither button nor message is
        // left; when unpaid, both are there.
        program.WaitUntil(() => program.Shows("Claim") != isPaid && program.Shows(FAILURE) != isPaid);
    }

    /// <summary>
    /// Group and reward share one id, so the claimed id 1 stands for group 1 and leaves group 2 as
    /// the next, shown as 2/2.
    /// </summary>
    private static OnboardingQuestGroup Group(long id) =>
        new() { Id = id, Title = "", Quests = [], Rewards = [new() { Id = id, SoftCurrency = 20 }] };

    private StandIn<IRavura> AnswerUser(StandIn<IRavura> backend) => backend
        .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
        .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile { LevelingProgress = _progress })));
}
