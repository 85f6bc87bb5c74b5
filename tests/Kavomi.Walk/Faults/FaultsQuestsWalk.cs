/*
 * Rewrites the onboarding quests in the content as 200 groups of one quest each, then plans two
 * deeds: opening the quest view and claiming a reward. The content and the server setting have to
 * be in place before robin's visit begins. PlanDeeds writes the bio that the quests ask for, so
 * that the groups can be claimed one after another.
 */
using Modules.QuestManaging;
using Newtonsoft.Json.Linq;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem.Popups.Quests;

namespace Kavomi.Walk;

/// <summary>Opens the quests from the feed, and claims their rewards, of which there are enough for a whole search.</summary>
internal sealed class FaultsQuestsWalk : FaultSearch
{
    private const int GROUPS = 200;
    private const int COINS = 20;

    private int _group;

    protected override bool Concerns(string kind) => kind.Contains("gamification") || kind.Contains("client/api/me");

    /// <summary>All that each quest asks for is a bio.</summary>
    protected override void Open(Action<User> visit)
    {
        var content = Path.Combine(DataFolder, "content");
        // Group, quest and reward share one number from 1 to 200: group 7 holds quest 7 and reward
        // 7, which pays 20 coins.
        ContentCopy.Change(content, "world/start-pack/progress.json", progress => progress["OnboardingQuests"] = new JArray(
            Enumerable.Range(1, GROUPS).Select(group => JObject.FromObject(new
            {
                Id = group, Title = "Say hello", Description = "",
                Quests = new[]
                {
                    new { Id = group, QuestType = QuestType.WRITE_BIO, Title = "Say who you are", Description = "", QuestParameter = 1 },
                },
                Rewards = new[] { new { Id = group, Title = "20 coins", SoftCurrency = COINS } },
            }))));
        SetServerSetting("ContentFolder", content);
        VisitAs("robin", visit, "--size", "270x480");
    }

    protected override Deed[] PlanDeeds(User user)
    {
        var (ravura, quests) = (user.Get<IRavura>(), user.Get<IQuestManager>());
        // All groups ask for WRITE_BIO, so a single update before the deeds serves for each of
        // them.
        Expect(user.Await(ravura.UpdateUserBio("Hello!")).IsSuccess, "a bio");
        return
        [
            new Deed("open the quests", () => user.Tap<QuestButton>(), () => user.Sees(Target.Of<QuestView>()))
            {
                Prepare = () =>
                {
                    new RandomUser(user).ReturnToFeed();
                    // The deed's check is that the view is seen, so a view left open has to be
                    // gone before the deed begins.
                    if (!user.Sees(Target.Of<QuestView>())) return;

                    user.PressEscape();
                    user.WaitUntilGone(Target.Of<QuestView>());
                },
            },
            new Deed("claim a quest's reward", () => user.Tap("Claim"), () => quests.CurrentQuestGroupNumber > _group)
            {
                Prepare = OpenQuests,
                Count = () => user.Coins,
                Growth = COINS,
            },
        ];

        void OpenQuests()
        {
            // The flow of the reward claimed before may still be running, so the view is looked
            // for only after it ends.
            user.WaitUntil(() => !Target.All<RewardFlowManager>().Any(flow => flow.IsRunning), "the end of the flow");
            if (!user.Sees(Target.Of<QuestView>()))
            {
                new RandomUser(user).ReturnToFeed();
                user.Tap<QuestButton>();
                user.WaitFor(Target.Of<QuestView>());
            }

            // Read last, right before the claim, whose check asks for a greater number: with 4
            // stored here, it passes at 5.
            _group = quests.CurrentQuestGroupNumber;
        }
    }
}
